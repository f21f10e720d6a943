import type { ShopOrderLine, ShopOrderRecord, ShopParcel } from '@/api/shopOrder'
import type { ShopOrderCounts } from '@/api/shoppingMall'
import { PAY } from '@/domain/pay/payTypes'
import { toCents, toYuan } from '@/utils/money'
import { type Ask, type Backend, type State, defineArea, page, refuse, reply } from '../area'
import { timeOf } from '../clock'
import { type Address, checkAddress } from '../core/addresses'
import { clinicNameOf } from '../core/clinics'
import { couponOf, isUsable } from '../core/coupons'
import { goodsOf, specOf } from '../core/goods'
import { dropSheet, pay } from '../core/payments'
import { type Sheet, draftSheet, newSheet, sumsOf } from '../core/sheets'
import { sampleShopOrders } from '../samples/shopOrders'
import { type CartLine, askedLines, checkStock, ordered } from './goods'

export interface ShopOrder {
  orderId: number
  orderNo: string
  clinicId: string
  lines: Omit<CartLine, 'cartId' | 'clinicId'>[]
  address: Partial<Address>
  createTime: string
  /** What the buyer has written, and pictures for the services: paths joined by ",". */
  message?: string
  image?: string
  parcels: { expressNo: string; createTime: string; specIds: number[] }[]
  receiveTime?: string
  cancelTime?: string
}

declare module '../area' {
  interface State {
    shopOrders: ShopOrder[]
  }
  interface Lab {
    /** Sends what has not left yet, or the first line alone. */
    shipShopOrder(orderId: number, partly?: boolean): void
  }
}

const shop = 20

/** The app has shown a coupon, or sums, that no longer hold. */
const couponGone = 39700
const priceChanged = 39702

/** Seconds after which an unpaid order closes by itself. */
const payTime = 24 * 3600

function secondsToPay({ clock }: Backend, { createTime }: ShopOrder): number {
  return Math.max(0, payTime - Math.floor((clock.now() - timeOf(createTime)) / 1000))
}

const sheetOf = ({ sheets }: State, { orderId }: ShopOrder): Sheet | undefined =>
  sheets.find((sheet) => sheet.kind === shop && sheet.orderId === String(orderId))

/** 1 waits for payment, 2 for its parcels, 3 for some of them, 4 is on its way, 6 closed, 8 received. */
export function shopOrderStatus(backend: Backend, order: ShopOrder): 1 | 2 | 3 | 4 | 6 | 8 {
  if (order.cancelTime) return 6
  if (!sheetOf(backend.state, order)?.paid) return secondsToPay(backend, order) ? 1 : 6
  if (order.receiveTime) return 8
  const sent = new Set(order.parcels.flatMap(({ specIds }) => specIds))
  if (!sent.size) return 2
  return order.lines.every(({ specId }) => sent.has(specId)) ? 4 : 3
}

/** Its goods and its coupon are free again. */
function close(backend: Backend, order: ShopOrder) {
  order.cancelTime = backend.clock.text()
  const sheet = sheetOf(backend.state, order)
  if (sheet) dropSheet(backend, sheet)
}

function ownOrders({ backend, state, clinic }: Ask): ShopOrder[] {
  const own = state.shopOrders.filter(({ clinicId }) => clinicId === clinic.clinicId)
  for (const order of own) if (!order.cancelTime && shopOrderStatus(backend, order) === 6) close(backend, order)
  return own
}

/** By id or number. */
const ownOrder = (ask: Ask, id: unknown): ShopOrder =>
  ownOrders(ask).find(({ orderId, orderNo }) => [String(orderId), orderNo].includes(String(id))) ?? refuse('订单不存在')

function orderIn(ask: Ask, id: unknown, states: number[]): ShopOrder {
  const order = ownOrder(ask, id)
  if (!states.includes(shopOrderStatus(ask.backend, order))) refuse('订单状态已变更，请刷新后重试')
  return order
}

function chosenAddress(ask: Ask): Address {
  const { addressId } = ask.body
  checkAddress(ask, addressId)
  return ask.state.addresses.find(({ id }) => id === Number(addressId)) ?? refuse('请选择收货地址')
}

function lineOf(state: State, { specId, num, makes }: ShopOrder['lines'][number]): ShopOrderLine {
  const product = goodsOf(state, specId)!
  const spec = specOf(state, specId)!
  return {
    ...{ productId: product.productId, specId, productName: product.name, specCode: spec.name, num },
    ...{ image: product.image.split(';')[0], price: toYuan(spec.price), shelfStatus: product.onShelf },
    productPayMakes: ordered(
      spec,
      makes.map(({ id }) => id),
      num,
    ),
  }
}

/** What the services of all lines cost. */
const servicesOf = (state: State, lines: ShopOrder['lines']) =>
  lines
    .flatMap((line) => lineOf(state, line).productPayMakes ?? [])
    .reduce((sum, { amount, num }) => sum + toCents(amount) * num, 0)

/** The sheet that pays for these lines. */
const billFor = (state: State, clinicId: string, lines: ShopOrder['lines']) =>
  draftSheet({
    ...{ kind: shop, clinicId, price: servicesOf(state, lines) },
    choice: {
      productData: lines.map((line) => {
        const { productId, specId, price, num } = lineOf(state, line)
        return { productId, specId, price, num, amount: toYuan(toCents(price) * num) }
      }),
    },
  })

/** Takes the chosen coupon, unless the app has shown what no longer holds. */
function choose({ backend, state, clinic, body }: Ask, sheet: Sheet) {
  const { total } = sumsOf(backend, sheet)
  const coupon = Number(body.couponId) ? couponOf(state, clinic.clinicId, body.couponId) : undefined
  if (Number(body.couponId) && !(coupon && isUsable(backend, coupon, sheet, shop, total))) {
    refuse('优惠券已失效，请重新选择', couponGone)
  }
  const choice = { ...sheet.choice, couponUserId: coupon?.id }
  const { payable } = sumsOf(backend, { ...sheet, choice })
  if (toCents(body.totalAmount) !== total || toCents(body.paymentAmount) !== payable) {
    refuse('商品价格已变更，请确认后重新提交', priceChanged)
  }
  sheet.choice = choice
}

/** The rows of the cart that an order takes with it; not all its goods need to come from there. */
const cartRows = (lines: { cartId?: unknown }[]) =>
  new Set(lines.flatMap(({ cartId }) => (cartId ? [Number(cartId)] : [])))

/** Nothing is due: it is paid at once. */
function payNothing({ backend, account }: Ask, sheet: Sheet) {
  if (!sumsOf(backend, sheet).payable) pay(backend, sheet, { payType: PAY.balance, userId: account.userId })
}

function recordOf(backend: Backend, order: ShopOrder): ShopOrderRecord {
  const { state } = backend
  const { orderId, orderNo, createTime, lines, address, message = '', image = '' } = order
  const sheet = sheetOf(state, order)
  const sums = sumsOf(backend, sheet ?? billFor(state, order.clinicId, lines))
  const totalAmount = toYuan(sums.total)
  return {
    ...{ orderId, orderNo, createTime, orderPayId: sheet?.payInfoId ?? '', totalAmount },
    ...{ status: shopOrderStatus(backend, order), residueTime: secondsToPay(backend, order) },
    ...{ payTime: sheet?.paid?.time, payType: sheet?.paid?.payType },
    number: lines.reduce((sum, { num }) => sum + num, 0),
    productOrderPayDetails: lines.map((line) => lineOf(state, line)),
    productOrderVO: {
      ...{ ...address, employeeName: address.name, message, image },
      ...{ couponId: Number(sheet?.choice.couponUserId ?? 0), discountAmount: toYuan(sums.discount) },
      ...{ integrationAmount: 0, useIntegration: 0, platformDiscountAmount: '0.00' },
      ...{ invoicing: false, isRegistration: false, totalAmount, paymentAmount: toYuan(sums.payable) },
    },
  }
}

export const shopOrders = defineArea({
  seed: (backend) => ({ shopOrders: sampleShopOrders(backend, billFor) }),

  handlers: {
    'POST /tayuline-api/product/app/order/create': (ask) => {
      const { backend, state, clinic, body } = ask
      const asked = { backend, state, body: body.orderDetailParams }
      const { details, doorsillDetails } = checkStock(asked)
      if (details.length || doorsillDetails.length) refuse('存在库存不足或已下架商品')
      const address = { ...chosenAddress(ask) }
      const taken = cartRows(body.orderDetailParams)
      const inCart = state.cartLines.filter(({ clinicId, cartId }) => clinicId === clinic.clinicId && taken.has(cartId))
      if (inCart.length < taken.size) refuse('购物车已变更')

      const lines = askedLines(asked).map(({ spec, num, makes }) => ({
        ...{ specId: spec.id, num },
        makes: ordered(spec, makes, num).map((make) => ({ id: Number(make.makeId), num: make.num })),
      }))
      const bill = billFor(state, clinic.clinicId, lines)
      choose(ask, bill)

      const orderId = backend.newId()
      const createTime = backend.clock.text()
      const orderNo = `M${createTime.slice(2, 10).replaceAll('-', '')}${String(orderId).padStart(4, '0')}`
      const { message, image } = body
      const order = { orderId, orderNo, clinicId: clinic.clinicId, lines, address, createTime, message, image }
      state.shopOrders.push({ ...order, parcels: [] })
      const sheet = newSheet(backend, { ...bill, orderId: String(orderId), savedTime: backend.clock.now() })
      payNothing(ask, sheet)

      state.cartLines = state.cartLines.filter((line) => !inCart.includes(line))
      return { orderPayId: sheet.payInfoId, orderId, orderNo }
    },

    'POST /tayuline-api/product/app/order/update': (ask) => {
      const order = orderIn(ask, ask.body.orderId, [1])
      const sheet = sheetOf(ask.state, order)!
      choose(ask, sheet)
      Object.assign(order, { message: ask.body.message, image: ask.body.image })
      payNothing(ask, sheet)
      return null
    },

    'POST /tayuline-api/product/update-address': (ask) => {
      orderIn(ask, ask.body.orderId, [1, 2]).address = { ...chosenAddress(ask) }
      return null
    },

    'POST /tayuline-api/product/update-order-status': (ask) => {
      if (!ask.body.remark) refuse('请选择取消原因')
      close(ask.backend, orderIn(ask, ask.body.orderId, [1]))
      return null
    },

    'GET /tayuline-api/product/app/order/affirm/{orderId}': (ask) => {
      orderIn(ask, ask.params.orderId, [4]).receiveTime = ask.backend.clock.text()
      return null
    },

    'POST /tayuline-api/product/app/find-order-list': (ask) => {
      const { backend, body } = ask
      const all = ownOrders(ask)
        .toSorted((one, other) => other.createTime.localeCompare(one.createTime) || other.orderId - one.orderId)
        .map((order) => recordOf(backend, order))
      const having = (status: number) => all.filter((order) => order.status === status)
      const orderNumber = {
        stayOrderNum: having(1).length,
        staySendNum: having(2).length,
        stayHarvestNum: having(4).length,
      }
      return reply(page(body.status ? having(Number(body.status)) : all, body), { orderNumber })
    },

    'POST /tayuline-api/product/app/find-order/{orderNo}': (ask) =>
      recordOf(ask.backend, ownOrder(ask, ask.params.orderNo)),

    'GET /tayuline-api/product/express-detail/{orderId}': (ask): ShopParcel[] => {
      const { parcels, lines } = ownOrder(ask, ask.params.orderId)
      return parcels.map(({ expressNo, createTime, specIds }, at) => {
        const inside = lines.filter(({ specId }) => specIds.includes(specId))
        return {
          ...{ parcel: `包裹${at + 1}`, expressNo, num: inside.reduce((sum, { num }) => sum + num, 0) },
          tracesVos: [{ acceptTime: createTime, acceptStation: '快递员已揽收，正发往收货地址' }],
          expressOrders: inside.map((line) => {
            const { image, productPayMakes, ...goods } = lineOf(ask.state, line)
            return { ...goods, imageUrl: image, productMakes: productPayMakes ?? undefined }
          }),
        }
      })
    },

    'POST /tayuline-api/product/app/find-order-number': (ask): ShopOrderCounts => {
      const { backend, state } = ask
      const own = ownOrders(ask)
      const having = (status: number) => own.filter((order) => shopOrderStatus(backend, order) === status)
      return {
        stayOrderNum: having(1).length,
        staySendNum: having(2).length,
        stayHarvestNum: having(4).length,
        completeOrderNum: having(8).length,
        orderNumberTimes: having(1).map((order) => ({
          orderNo: order.orderNo,
          image: goodsOf(state, order.lines[0]?.specId)?.image.split(';')[0] ?? '',
          seconds: secondsToPay(backend, order),
        })),
      }
    },
  },

  lab: (backend) => ({
    shipShopOrder(id, partly) {
      const order = backend.state.shopOrders.find(({ orderId }) => orderId === Number(id)) ?? refuse('订单不存在')
      const sent = order.parcels.flatMap(({ specIds }) => specIds)
      const left = order.lines.map(({ specId }) => specId).filter((specId) => !sent.includes(specId))
      const specIds = partly ? left.slice(0, 1) : left
      if (!specIds.length) refuse('商品已全部发出')
      const expressNo = `SF${1001 + order.parcels.length}`
      order.parcels.push({ expressNo, createTime: backend.clock.text(), specIds })
    },
  }),

  desk: (backend) =>
    backend.state.shopOrders
      .filter((order) => [2, 3].includes(shopOrderStatus(backend, order)))
      .map(({ orderId, orderNo, clinicId, lines }) => ({
        title: `商城订单 ${orderNo}`,
        text: [
          clinicNameOf(backend.state, clinicId),
          ...lines
            .map((line) => lineOf(backend.state, line))
            .map(({ productName, specCode, num }) => `${productName} ${specCode} ×${num}`),
        ].join('，'),
        buttons: [
          { label: '全部发货', action: 'shipShopOrder', args: [orderId] },
          { label: '部分发货', action: 'shipShopOrder', args: [orderId, true] },
        ],
      })),
})
