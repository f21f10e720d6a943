import { toYuan } from '@/utils/money'
import type { Backend } from '../app'
import { type State, defineArea, refuse } from '../area'
import { type Sheet, ownSheet } from '../sheets'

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

const find = ({ state }: Backend, id: number) =>
  state.goods.find(({ productId }) => productId === id) ?? refuse('商品不存在')

export const goods = defineArea({
  seed({ newId }) {
    const spec = (name: string, unit: string, price: number): Spec => ({
      ...{ id: newId(), name, unit, price, stock: 50, maxOrderNum: 10, makes: [] },
    })
    const product = (name: string, tag: string, orderTypes: number[], specs: Spec[]): Goods => ({
      ...{ productId: newId(), name, tag, image: '', orderTypes, onShelf: true, specs },
    })
    return {
      goods: [
        product(
          '硅橡胶印模材料',
          '精细,速凝',
          [2, 3, 4, 5, 6, 7, 8, 9],
          [spec('轻体 50ml', '支', 6000), spec('重体 300ml', '盒', 26_000)],
        ),
        product('咬胶', '辅助贴合', [1, 5], [spec('10条装', '袋', 1500)]),
      ],
      cartLines: [],
    }
  },

  handlers: {
    'GET /tayuline-api/product/listProduct/{orderType}[/{payInfoId}]': ({ backend, state, params }) =>
      state.goods
        .filter(({ onShelf, orderTypes }) => onShelf && orderTypes.includes(Number(params.orderType)))
        .map(({ productId, name, tag, image, specs }) => ({
          ...{ id: productId, productName: name, tag, image },
          specList: specs.map((spec) => ({
            ...{ id: spec.id, specName: spec.name, unit: spec.unit, maxOrderNum: spec.maxOrderNum ?? 0 },
            memberPrice: toYuan(spec.price),
            stock: stockFor(backend, spec, params.payInfoId),
          })),
        })),

    'GET /tayuline-api/product/payProductInfo[/{payInfoId}]': (ask) => {
      const { backend, state, params } = ask
      if (!params.payInfoId) return []
      return (ownSheet(ask, params.payInfoId).choice.productData ?? []).map((line) => {
        const { name, image } = goodsOf(state, line.specId)!
        const spec = specOf(state, line.specId)!
        return { ...line, productName: name, image, spec: spec.name, stock: stockFor(backend, spec, params.payInfoId) }
      })
    },
  },

  lab: (backend) => ({
    sellOut(productId) {
      for (const spec of find(backend, productId).specs) spec.stock = 0
    },
    takeOffShelf(productId) {
      find(backend, productId).onShelf = false
    },
  }),

  desk: ({ state }) =>
    state.goods
      .filter(({ onShelf }) => onShelf)
      .map(({ productId, name, specs }) => ({
        title: name,
        text: specs.map((spec) => `${spec.name}：库存${spec.stock}`).join('，'),
        buttons: [
          { label: '售罄', action: 'sellOut', args: [productId] },
          { label: '下架', action: 'takeOffShelf', args: [productId] },
        ],
      })),
})
