import type { GoodsLine } from '@/domain/pay/records'
import { toCents, toYuan } from '@/utils/money'
import type { Backend } from '../app'
import { Refusal, type State, defineArea, refuse } from '../area'
import { type Sheet, ownSheet } from '../sheets'

/** Prices in cents. */
export interface Goods {
  productId: number
  name: string
  /** Joined by ",". */
  tag: string
  /** Paths joined by ";". */
  image: string
  /** Types of the orders that they can be bought with. */
  orderTypes: number[]
  onShelf: boolean
  specs: Spec[]
}

export interface Spec {
  id: number
  name: string
  /** What one piece is. */
  unit: string
  price: number
  stock: number
  maxOrderNum?: number
  /** Services that can be ordered with it, each with its price. */
  makes: { id: number; name: string; price: number }[]
}

export interface CartLine {
  cartId: number
  clinicId: string
  specId: number
  num: number
  makes: { id: number; num: number }[]
}

declare module '../area' {
  interface State {
    goods: Goods[]
    cartLines: CartLine[]
  }
  interface Lab {
    sellOut(productId: number): void
    takeOffShelf(productId: number): void
  }
}

/** How long an unpaid order keeps its goods. */
const keepTime = 24 * 3600_000

export const specOf = ({ goods }: State, specId: unknown): Spec | undefined =>
  goods.flatMap(({ specs }) => specs).find(({ id }) => id === Number(specId))

/** Until when the goods of a pay sheet are kept for it. */
export const keptUntil = ({ choice, savedTime }: Sheet): number =>
  choice.productData?.length && savedTime ? savedTime + keepTime : 0

/** What can still be ordered with a payment: not what others keep. */
function stockFor({ state, clock }: Backend, { id, stock }: Spec, payInfoId: unknown): number {
  const kept = state.sheets
    .filter((sheet) => !sheet.paid && sheet.payInfoId !== Number(payInfoId) && keptUntil(sheet) > clock.now())
    .flatMap(({ choice }) => choice.productData ?? [])
    .filter(({ specId }) => Number(specId) === id)
  return kept.reduce((left, { num }) => left - num, stock)
}

/** Ends the request where a line cannot be had any more: the app reads which ones. */
export function checkGoods(backend: Backend, lines: GoodsLine[], payInfoId: unknown) {
  const { goods } = backend.state
  const rows = lines.map(({ specId, num, price }) => {
    if (!Number.isInteger(num) || num < 1) refuse('商品数量错误')
    const product = goods.find(({ specs }) => specs.some(({ id }) => id === Number(specId))) ?? refuse('商品不存在')
    return { product, spec: specOf(backend.state, specId)!, num, price: toCents(price) }
  })
  const refuseFor = (found: typeof rows, code: number, message: string) => {
    const msg = found.map(({ product, spec }) => `${spec.id},${product.name}`).join(';')
    if (msg) throw new Refusal({ code, data: null, message, msg, extra: {} })
  }
  refuseFor(
    rows.filter(({ product }) => !product.onShelf),
    3001,
    '存在已下架商品',
  )
  refuseFor(
    rows.filter(({ spec, num }) => stockFor(backend, spec, payInfoId) < num),
    3002,
    '存在库存不足商品',
  )
  return rows.every(({ spec, price }) => spec.price === price)
}

const find = ({ state }: Backend, id: number) =>
  state.goods.find(({ productId }) => productId === id) ?? refuse('商品不存在')

/** Offered with orders. */
const samples: [name: string, tag: string, image: string, orderTypes: number[], specs: [string, string, number][]][] = [
  ['硅橡胶印模材料', '取模,速凝', 'goods_0.png', [2, 3, 4, 5, 6, 7, 8, 9], [['轻体 50ml', '支', 6000], ['重体 300ml', '盒', 26_000]]],
  ['咬胶', '隐形矫治', 'goods_1.png', [1], [['10条装', '袋', 1500]]],
]
