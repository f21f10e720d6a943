import type { BracesQuestion } from '@/domain/bracesOptions'
import { type OrderType, PRODUCT } from '@/domain/products'

interface Kind {
  orderType: OrderType
  name: string
  /** Retainers have questions of their own. */
  questions?: readonly BracesQuestion[]
  /** Made for the upper jaw alone. */
  upperOnly?: boolean
}

const thickness: BracesQuestion = { title: '厚度', field: 'thickness' }

/** What is ordered by the piece, as payments name it. */
export const piecesKinds = {
  sportsBraces: {
    orderType: PRODUCT.sportsBraces,
    name: '运动牙套',
    upperOnly: true,
    questions: [{ title: '制作要求', field: 'requirement' }, thickness, { title: '型号/颜色', field: 'standard' }],
  },
  whiteBraces: {
    orderType: PRODUCT.whiteBraces,
    name: '美白牙套',
    questions: [
      { title: '美白方式', field: 'requirement', tip: '其他制作要求请在补充说明中填写' },
      thickness,
      { title: '颜色', field: 'color' },
    ],
  },
  retainer: { orderType: PRODUCT.retainer, name: '保持器' },
} satisfies Record<string, Kind>

export type PiecesKind = keyof typeof piecesKinds

export const piecesKind: Readonly<Record<PiecesKind, Kind>> = piecesKinds
