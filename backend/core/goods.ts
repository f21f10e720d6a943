import type { Backend, State } from '../area'
import type { Sheet } from './sheets'

/** Prices in cents. */
export interface Goods {
  productId: number
  name: string
  /** Joined by ",". */
  tag: string
  /** Paths joined by ";". */
  image: string
  /** Types of the orders that they are offered with. */
  orderTypes: number[]
  onShelf: boolean
  specs: Spec[]
  /** The tag of the shop's wall under which they stand. */
  kind?: number
  /** HTML. */
  content?: string
  /** Other goods that are recommended with them. */
  matches?: number[]
}

export interface Spec {
  id: number
  name: string
  /** What one piece is. */
  unit: string
  price: number
  /** What others pay. */
  marketPrice?: number
  stock: number
  maxOrderNum?: number
  /** Services that can be ordered with it. */
  makes: Make[]
}

export interface Make {
  id: number
  name: string
  price: number
  /** Charged for each piece, else once. */
  perPiece?: boolean
  /** The fewest pieces that it can be ordered with. */
  doorsill?: number
  required?: boolean
}

declare module '../area' {
  interface State {
    goods: Goods[]
  }
}

/** How long an unpaid order keeps its goods. */
const keepTime = 24 * 3600_000

export const specOf = ({ goods }: State, specId: unknown): Spec | undefined =>
  goods.flatMap(({ specs }) => specs).find(({ id }) => id === Number(specId))

export const goodsOf = ({ goods }: State, specId: unknown): Goods | undefined =>
  goods.find(({ specs }) => specs.some(({ id }) => id === Number(specId)))

/** Until when the goods of a pay sheet are kept for it. */
export const keptUntil = ({ choice, savedTime }: Sheet): number =>
  choice.productData?.length && savedTime ? savedTime + keepTime : 0

/** What can be ordered with a payment: not what others keep. */
export function stockFor({ state, clock }: Backend, { id, stock }: Spec, payInfoId: unknown): number {
  return state.sheets
    .filter((sheet) => !sheet.paid && sheet.payInfoId !== Number(payInfoId) && keptUntil(sheet) > clock.now())
    .flatMap(({ choice }) => choice.productData ?? [])
    .reduce((left, line) => (Number(line.specId) === id ? left - line.num : left), stock)
}
