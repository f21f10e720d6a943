import { BRACES_TITLES, type BracesField } from '@/domain/bracesOptions'
import { type OrderType, PRODUCT } from '@/domain/products'

interface BracesQuestion {
  field: BracesField
  title: string
  tip?: string
}

interface Kind {
  orderType: OrderType
  name: string
  /** In this order. Retainers have questions of their own. */
  questions?: readonly BracesQuestion[]
  /** Made for the upper jaw alone. */
  upperOnly?: boolean
}

const ask = (field: BracesField): BracesQuestion => ({ field, title: BRACES_TITLES[field] })

/** What is ordered by the piece, as payments name it. */
export const piecesKinds = {
  sportsBraces: {
    orderType: PRODUCT.sportsBraces,
    name: '运动牙套',
    upperOnly: true,
    questions: [ask('requirement'), ask('thickness'), ask('standard')],
  },
  whiteBraces: {
    orderType: PRODUCT.whiteBraces,
    name: '美白牙套',
    questions: [
      { field: 'requirement', title: '美白方式', tip: '其他制作要求请在补充说明中填写' },
      ask('thickness'),
      ask('color'),
    ],
  },
  retainer: { orderType: PRODUCT.retainer, name: '保持器' },
} satisfies Record<string, Kind>

export type PiecesKind = keyof typeof piecesKinds

export const piecesKind: Readonly<Record<PiecesKind, Kind>> = piecesKinds
