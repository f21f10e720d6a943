import type { CartGoods } from '@/api/shoppingMall'
import { type OrderedService, timesOf } from '@/domain/shop/checkoutLine'
import type { GoodsRecord, OfferedService, Spec as SpecRecord } from '@/domain/shop/goods'
import type { CheckedLine, StockAnswer } from '@/domain/shop/stockAnswer'
import { toYuan } from '@/utils/money'
import { type Ask, type Backend, defineArea, refuse } from '../area'
import { type Goods, type Make, type Spec, goodsOf, specOf, stockFor } from '../core/goods'
import { ownSheet } from '../core/sheets'
import { goodsSamples } from '../samples/goods'

export interface CartLine {
  cartId: number
  clinicId: string
  specId: number
  num: number
  makes: { id: number; num: number }[]
}

declare module '../area' {
  interface State {
    cartLines: CartLine[]
    /** What clinics wait for. */
    stockWishes: { clinicId: string; productId: number; specId: number | null; num: number; remark: string }[]
  }
  interface Lab {
    sellOut(productId: number): void
    takeOffShelf(productId: number): void
  }
}

const find = ({ state }: Backend, id: number) =>
  state.goods.find(({ productId }) => productId === id) ?? refuse('商品不存在')

const limits = ({ stock, maxOrderNum }: Spec, usableStock = stock) => ({
  ...{ usableStock, isRestriction: Boolean(maxOrderNum), maxOrderNum: maxOrderNum ?? 0 },
})

const serviceOf = ({ name, price, perPiece, doorsill }: Make) => ({
  ...{ makeName: name, amount: toYuan(price), chargeType: perPiece ? 0 : 1, doorsill: doorsill ?? 0 },
})

const offered = (make: Make): OfferedService => ({ id: make.id, ...serviceOf(make), isActive: Boolean(make.required) })

/** The chosen services of a line, as often as each is charged. */
export function ordered({ makes }: Spec, ids: number[], num: number): OrderedService[] {
  return makes
    .filter(({ id }) => ids.includes(id))
    .map((make) => ({ makeId: make.id, ...serviceOf(make), num: timesOf(serviceOf(make), num) }))
}

/** What a page shows of goods; paths are split, prices in yuan. */
function recordOf(backend: Backend, { name, tag, image, content, specs, matches = [] }: Goods): GoodsRecord {
  const images = image.split(';').filter(Boolean)
  const others = matches.map((id) => find(backend, id)).filter(({ onShelf }) => onShelf)
  const recommended = others.map((other) => ({
    ...{ matchId: other.productId, productId: other.productId, productName: other.name },
    ...{ image: other.image.split(';')[0], memberPrice: toYuan(other.specs[0].price) },
    marketPrice: other.specs[0].marketPrice && toYuan(other.specs[0].marketPrice),
  }))
  return {
    ...{ productName: name, images, videos: [], tags: tag.split(',').filter(Boolean), content },
    specProperty: specs.map((spec) => ({
      specId: spec.id,
      specPropertyVOList: [{ parameterName: '单位', parameterType: '0', parameterValue: spec.unit }],
    })),
    productMatchs: recommended,
    productSpecs: specs.map((spec): SpecRecord => ({
      ...{ id: spec.id, specCode: spec.name, images: [], videos: [], memberPrice: toYuan(spec.price) },
      marketPrice: spec.marketPrice && toYuan(spec.marketPrice),
      ...limits(spec, stockFor(backend, spec, undefined)),
      productMakes: spec.makes.map(offered),
      productMatchs: recommended.map((match, at) => {
        const [first] = others[at].specs
        const { id: specId, name: specCode } = first
        return { ...match, specId, specCode, ...limits(first, stockFor(backend, first, undefined)) }
      }),
    })),
  }
}

interface AskedLine {
  cartId?: number
  specId: number
  num: number
  makeParams?: { makeId: number }[]
}

/** The lines of a request, each with the goods that it names. */
export function askedLines({ state, body }: Pick<Ask, 'state' | 'body'>) {
  if (!Array.isArray(body) || !body.length) refuse('请选择商品')
  return (body as AskedLine[]).map((line) => {
    const product = goodsOf(state, line.specId) ?? refuse('商品不存在')
    const num = Number(line.num)
    if (!Number.isInteger(num) || num < 1) refuse('商品数量有误')
    const makes = (line.makeParams ?? []).map(({ makeId }) => Number(makeId))
    return { line, product, spec: specOf(state, line.specId)!, num, makes }
  })
}

/** Sorts what is about to be ordered: as it is, short of stock, not at all. */
export function checkStock(ask: Pick<Ask, 'backend' | 'state' | 'body'>): Record<keyof StockAnswer, CheckedLine[]> {
  const answer = { useDetails: [], details: [], doorsillDetails: [] } as Record<keyof StockAnswer, CheckedLine[]>
  const lines = askedLines(ask)
  for (const { line, product, spec, num, makes } of lines) {
    const others = lines.filter((other) => other.spec === spec && other.line !== line)
    const elsewhere = others.reduce((sum, other) => sum + other.num, 0)
    const left = Math.min(stockFor(ask.backend, spec, undefined), spec.maxOrderNum || Infinity)
    const usableStock = Math.max(0, left - elsewhere)
    const services = ordered(spec, makes, num)
    const missing = spec.makes.filter(({ id, required }) => required && !makes.includes(id))
    const isBarred = !product.onShelf || missing.length || services.some(({ doorsill }) => (doorsill ?? 0) > num)
    answer[isBarred ? 'doorsillDetails' : num > usableStock ? 'details' : 'useDetails'].push({
      ...{ ...line, productId: product.productId, productName: product.name, specCode: spec.name, num },
      ...{ price: toYuan(spec.price), image: product.image.split(';')[0], unit: spec.unit },
      ...{ usableStock, shelfStatus: product.onShelf, productPayMakes: services },
      ...{ noProductPayMakes: [], requiredProductPayMakes: missing.map(serviceOf) },
    })
  }
  return answer
}

const ownLines = ({ state, clinic }: Ask) => state.cartLines.filter(({ clinicId }) => clinicId === clinic.clinicId)

export const goods = defineArea({
  seed({ newId }) {
    const list = goodsSamples.map(({ name, tag, kind, picture, specs, orderTypes = [], text }): Goods => {
      const made = specs.map(([specName, unit, price, more]): Spec => ({
        ...{ id: newId(), name: specName, unit, price, stock: 50, maxOrderNum: 10, makes: [] },
        ...more,
      }))
      const content = text && `<p>${text}</p>`
      return {
        ...{ productId: newId(), name, tag, kind, image: `static/goods/${picture}.png`, orderTypes, content },
        ...{ onShelf: true, specs: made },
      }
    })
    goodsSamples.forEach(({ matches }, at) => {
      list[at].matches = matches?.map((place) => list[place].productId)
    })
    const cart = [list[2], list[0], list[3]].map(({ specs }, at) => ({
      ...{ cartId: newId(), clinicId: 'c4', specId: specs[0].id, num: at + 1, makes: [] },
    }))
    return { goods: list, cartLines: cart, stockWishes: [] }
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

    'GET /tayuline-api/product/open/find-detail/{productId}': ({ backend, params }) =>
      recordOf(backend, find(backend, Number(params.productId))),

    'GET /tayuline-api/product/app/find-shelf-status/{productId}': ({ state, params }) =>
      state.goods.some(({ productId, onShelf }) => productId === Number(params.productId) && onShelf),

    'POST /tayuline-api/cart/app/list': (ask) => {
      const rows = ownLines(ask).map(({ cartId, specId, num, makes }) => {
        const product = goodsOf(ask.state, specId)!
        const spec = specOf(ask.state, specId)!
        const row: CartGoods = {
          ...{ cartId, productId: product.productId, specId, productName: product.name, specCode: spec.name },
          ...{ image: product.image.split(';')[0], memberPrice: toYuan(spec.price), num },
          usableStock: stockFor(ask.backend, spec, undefined),
          productCartMakes: ordered(
            spec,
            makes.map(({ id }) => id),
            num,
          ),
        }
        return { row, onShelf: product.onShelf }
      })
      const having = (wanted: boolean) => rows.filter(({ onShelf }) => onShelf === wanted).map(({ row }) => row)
      return { inShelfProducts: having(true), outShelfProducts: having(false) }
    },

    'POST /tayuline-api/cart/app/create': (ask) => {
      const { clinicId } = ask.clinic
      return askedLines(ask).map(({ product, spec, num, makes }) => {
        if (!product.onShelf) refuse('商品已下架')
        const chosen = ordered(spec, makes, num).map((make) => ({ id: Number(make.makeId), num: make.num }))
        const ids = (one: { id: number }[]) => one.map(({ id }) => id).join()
        const known = ownLines(ask).find((line) => line.specId === spec.id && ids(line.makes) === ids(chosen))
        if (known) {
          known.num += num
          return known.cartId
        }
        const cartId = ask.backend.newId()
        ask.state.cartLines.unshift({ cartId, clinicId, specId: spec.id, num, makes: chosen })
        return cartId
      })
    },

    'POST /tayuline-api/cart/app/increase-decrease': (ask) => {
      const line = ownLines(ask).find(({ cartId }) => cartId === Number(ask.body.id)) ?? refuse('商品不存在')
      const num = Number(ask.body.num)
      if (!Number.isInteger(num) || num < 1) refuse('商品数量有误')
      line.num = num
      return null
    },

    'POST /tayuline-api/cart/app/delete-cart': (ask) => {
      const gone = new Set(((ask.body.cartIds ?? []) as unknown[]).map(Number))
      const own = new Set(ownLines(ask))
      ask.state.cartLines = ask.state.cartLines.filter((line) => !own.has(line) || !gone.has(line.cartId))
      return null
    },

    'POST /tayuline-api/product/app/order/check-stock': checkStock,

    'POST /tayuline-api/stock-register/app/register': ({ backend, state, clinic, body }) => {
      const { productId, specs } = find(backend, Number(body.productId))
      const specId = body.specId === null ? null : Number(body.specId)
      if (specId !== null && !specs.some(({ id }) => id === specId)) refuse('商品不存在')
      const num = Number(body.expectNum)
      if (!Number.isInteger(num) || num < 1) refuse('请输入期望数量')
      state.stockWishes.push({ clinicId: clinic.clinicId, productId, specId, num, remark: String(body.remark ?? '') })
      return null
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
