import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { BRACES_TITLES, type BracesField } from '@/domain/bracesOptions'
import { type Pieces, piecesTotal } from '@/domain/pieces'
import type { BracesProduct } from '@/domain/records/brand'
import { jsonList } from '@/utils/jsonList'
import { toCents } from '@/utils/money'

/** Braces or retainers of one kind. */
export interface OrderedPieces {
  /** What they are like. */
  details?: LabelRow[]
  /** Path below the image host. */
  picture?: string
  pieces?: Pieces
  /** Of one piece, in yuan. */
  price?: number
}

/** The braces of an order, from their JSON text. */
export const orderedBraces = (produceRequirement?: string): OrderedPieces[] =>
  jsonList<BracesProduct & { number?: Pieces }>(produceRequirement).map((row) => ({
    details: Object.entries(BRACES_TITLES).map(([field, title]) => ({
      label: `${title}：`,
      text: row[field as BracesField],
    })),
    picture: row.colorPic || row.standardPic,
    pieces: row.number,
    price: row.price,
  }))

const timesText = (count: number) => (count ? `x${count}` : '')

/** How many are made for each jaw and, where wanted, what that costs. */
export function pieceRows({ pieces = 0, price }: OrderedPieces, showTotal?: boolean): LabelRow[] {
  const { upSteps = 0, downSteps = 0 } = typeof pieces === 'number' ? { upSteps: pieces } : pieces
  const jaws = [
    { label: '上颌数量：', text: timesText(upSteps) },
    { label: '下颌数量：', text: timesText(downSteps) },
  ]
  if (!showTotal) return jaws
  return [
    ...jaws,
    { label: '数量：', text: upSteps + downSteps },
    { label: '单价/个：', amount: toCents(price) },
    { label: '总价：', amount: piecesTotal(price, pieces) },
  ]
}
