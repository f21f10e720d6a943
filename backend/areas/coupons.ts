import { PRODUCTS } from '@/domain/products'
import { toCents, toYuan } from '@/utils/money'
import { type Ask, type Backend, type State, defineArea, page, refuse, reply } from '../area'
import { day } from '../clock'
import {
  type Coupon,
  type CouponOffer,
  couponName,
  couponOf,
  endOf,
  isFree,
  isOver,
  suits,
  takenBy,
} from '../core/coupons'
import { ownOrder } from '../core/orders'
import type { Sheet } from '../core/sheets'

const shopOrder = 20

const heldBy = (state: State, clinicId: string) =>
  state.clinicCoupons.map(({ id }) => couponOf(state, clinicId, id)).filter((coupon) => coupon !== undefined)

const worthOf = (offer: CouponOffer) => ({
  name: couponName(offer),
  discountValue: toYuan(offer.value),
  conditionAmount: toYuan(offer.from),
})

function shown(backend: Backend, coupon: Coupon) {
  const { id, suitType, period, receiveTime } = coupon
  const endTime = endOf(backend, coupon)
  return { ...worthOf(coupon), id, suitType, period, receiveTime, endTime, expireType: endTime ? 2 : 0 }
}

/** What a payment is for; an order of the shop is known by its number. */
function orderOf({ orders, shopOrders }: State, { kind, orderId }: Sheet) {
  if (kind !== shopOrder) return { orderId, orderType: orders.find((one) => one.orderId === orderId)?.orderType }
  return { orderId: shopOrders.find((one) => String(one.orderId) === orderId)?.orderNo, orderType: shopOrder }
}

/** With what has become of it: 0 free, 1 taken for a payment, 2 spent, 3 expired. */
function followed(backend: Backend, coupon: Coupon) {
  const { id: _, ...known } = shown(backend, coupon)
  const sheet = takenBy(backend.state, coupon)
  if (sheet) return { ...known, ...orderOf(backend.state, sheet), useStatus: sheet.paid ? 2 : 1 }
  return { ...known, useStatus: isOver(backend, known.endTime) ? 3 : 0 }
}

const received = ({ clinicCoupons }: State, { id }: CouponOffer) =>
  clinicCoupons.filter(({ offerId }) => offerId === id)

function offered({ backend, state, clinic }: Ask, offer: CouponOffer) {
  const { id, suitType, endTime, days: expireDay, total: count, limit: perCount } = offer
  const all = received(state, offer)
  return {
    ...{ ...worthOf(offer), id, suitType, endTime, expireDay, count, perCount },
    // Whoever takes it now can use it from now on.
    startTime: endTime && backend.clock.text(),
    expireType: endTime ? 1 : expireDay ? 2 : 0,
    sendCount: all.length,
    receiveNum: all.filter(({ clinicId }) => clinicId === clinic.clinicId).length,
  }
}

/** Why the clinic gets no more of it. */
function refusalOf({ backend, state, clinic }: Ask, offer: CouponOffer): string | undefined {
  const all = received(state, offer)
  if (isOver(backend, offer.endTime)) return '优惠券已过期'
  if (offer.total && all.length >= offer.total) return '优惠券已领完'
  if (all.filter(({ clinicId }) => clinicId === clinic.clinicId).length >= offer.limit) return '已达到限领数量'
}

function receive({ backend, state, clinic, account }: Ask, { id: offerId }: CouponOffer) {
  const receiveTime = backend.clock.text()
  const { userId } = account
  state.clinicCoupons.push({ id: backend.newId(), clinicId: clinic.clinicId, userId, offerId, receiveTime })
}

/** A code gives each account what it names once, as far as there is something left. */
function receiveByCode(ask: Ask, offers: CouponOffer[]) {
  if (!offers.length) refuse('优惠券不存在')
  const fresh = offers.filter((offer) =>
    received(ask.state, offer).every(({ userId }) => userId !== ask.account.userId),
  )
  if (!fresh.length) refuse('您已领取过该优惠券')
  const left = fresh.filter((offer) => !refusalOf(ask, offer))
  if (!left.length) refuse(refusalOf(ask, fresh[0])!)
  for (const offer of left) receive(ask, offer)
  return null
}

/** The clinic's free coupons, by whether a total in yuan can be paid with them. */
function choiceFor({ backend, state, clinic }: Ask, orderType: number, amount: unknown, payInfoId: unknown) {
  const free = heldBy(state, clinic.clinicId).filter((coupon) => isFree(backend, coupon, payInfoId))
  const fits = (coupon: Coupon) => suits(coupon, orderType, toCents(amount))
  const available = free.filter(fits)
  const others = free.filter((coupon) => !fits(coupon))
  return {
    availableCount: available.length,
    availableCoupons: available.map((coupon) => shown(backend, coupon)),
    notAvailableCount: others.length,
    notAvailableCoupons: others.map((coupon) => shown(backend, coupon)),
  }
}

export const coupons = defineArea({
  seed({ newId, clock }) {
    const offer = { suitType: [...Object.keys(PRODUCTS), shopOrder].join(), total: 1000, limit: 1 }
    const held: CouponOffer[] = [
      { ...offer, id: newId(), value: 5000, from: 50_000, period: false, days: 90 },
      { ...offer, id: newId(), value: 20_000, from: 200_000, period: true },
      { ...offer, id: newId(), value: 3000, from: 0, period: false, endTime: clock.text(-10 * day) },
    ]
    const receiveTime = clock.text(-30 * day)
    return {
      couponOffers: [
        ...held,
        { ...offer, id: newId(), value: 2000, from: 10_000, period: false, days: 30, limit: 2 },
        { ...offer, id: newId(), value: 10_000, from: 100_000, period: false, endTime: clock.text(60 * day), total: 0 },
      ],
      clinicCoupons: held.map(({ id }) => ({
        ...{ id: newId(), clinicId: 'c4', userId: 'u4', offerId: id, receiveTime },
      })),
    }
  },

  handlers: {
    'POST /tayuline-api/coupon/order': (ask) => {
      const { orderId, orderPayInfoId, amount } = ask.body
      return choiceFor(ask, ownOrder(ask, orderId).orderType, amount, orderPayInfoId)
    },

    'POST /tayuline-api/product/mall-order-coupon': (ask) =>
      choiceFor(ask, shopOrder, ask.body.totalAmount, ask.body.orderPayInfoId),

    'POST /tayuline-api/coupon/couponUserPage': ({ backend, state, clinic, body }) => {
      const all = heldBy(state, clinic.clinicId).map((coupon) => followed(backend, coupon))
      const having = (states: number[]) => all.filter(({ useStatus }) => states.includes(useStatus))
      const statusCount = {
        notUsed: having([0]).length,
        newUsed: having([1, 2]).length,
        expire: having([3]).length,
      }
      return reply(page(having(body.useStatus ?? []).reverse(), body), { statusCount })
    },

    'POST /tayuline-api/coupon/receivePage': (ask) => {
      const open = ask.state.couponOffers.filter(({ endTime }) => !isOver(ask.backend, endTime))
      const { list, ...rest } = page(open, ask.body)
      return { ...rest, list: list.map((offer) => offered(ask, offer)) }
    },

    'POST /tayuline-api/coupon/receive/{id}': (ask) => {
      const offer = ask.state.couponOffers.find(({ id }) => String(id) === ask.params.id) ?? refuse('优惠券不存在')
      const refusal = refusalOf(ask, offer)
      if (refusal) refuse(refusal)
      receive(ask, offer)
      return null
    },

    'POST /tayuline-api/coupon/scan/{id}': (ask) =>
      receiveByCode(
        ask,
        ask.state.couponOffers.filter(({ id }) => String(id) === ask.params.id),
      ),

    'POST /tayuline-api/coupon/scanBatch/{batchId}': (ask) =>
      receiveByCode(
        ask,
        ask.state.couponOffers.filter(({ batchId }) => batchId && String(batchId) === ask.params.batchId),
      ),
  },
})
