import { toCents, toYuan } from '@/utils/money'
import type { Backend } from '../app'
import { type Ask, type State, defineArea } from '../area'
import { ownOrder } from '../orders'
import type { Sheet } from '../sheets'

/** Money in cents. */
export interface CouponOffer {
  id: number
  batchId?: number
  value: number
  /** From which total on it can be used. */
  from: number
  /** Order types joined by ",". */
  suitType: string
  /** Good for a first instalment too. */
  period: boolean
  endTime?: string
  /** How long it holds once it is received. */
  days?: number
  total: number
  /** How many one clinic gets. */
  limit: number
}

export interface ClinicCoupon {
  id: number
  clinicId: string
  userId: string
  offerId: number
  receiveTime: string
}

type Coupon = CouponOffer & ClinicCoupon

declare module '../area' {
  interface State {
    couponOffers: CouponOffer[]
    clinicCoupons: ClinicCoupon[]
  }
}

const day = 24 * 3600_000
const shopOrder = 20

/** A coupon that the clinic holds, with what it offers. */
export function couponOf({ couponOffers, clinicCoupons }: State, clinicId: string, id: unknown): Coupon | undefined {
  const held = clinicCoupons.find((one) => one.id === Number(id) && one.clinicId === clinicId)
  const offer = couponOffers.find((one) => one.id === held?.offerId)
  return held && offer && { ...offer, ...held }
}

/** None where it holds for ever. */
function endOf({ clock }: Backend, { endTime, receiveTime, days }: Coupon): string | undefined {
  const received = Date.parse(`${receiveTime.replace(' ', 'T')}+08:00`)
  return endTime ?? (days ? clock.text(received + days * day - clock.now()) : undefined)
}

/** Neither expired nor taken for another payment. */
function isFree(backend: Backend, coupon: Coupon, payInfoId: unknown): boolean {
  const taken = backend.state.sheets.find(
    ({ choice, refundTime }) => Number(choice.couponUserId) === coupon.id && !refundTime,
  )
  const end = endOf(backend, coupon)
  return (!taken || taken.payInfoId === Number(payInfoId)) && (!end || end > backend.clock.text())
}

const suits = ({ suitType, from }: Coupon, orderType: number, total: number) =>
  suitType.split(',').includes(String(orderType)) && total >= from

export function isUsable(backend: Backend, coupon: Coupon, sheet: Sheet, orderType: number, total: number): boolean {
  return isFree(backend, coupon, sheet.payInfoId) && suits(coupon, orderType, total)
}

function shown(backend: Backend, coupon: Coupon) {
  const { id, value, from, suitType, period, receiveTime } = coupon
  const endTime = endOf(backend, coupon)
  return {
    ...{ id, suitType, period, receiveTime, endTime },
    name: from ? `满${toYuan(from)}减${toYuan(value)}` : `无门槛减${toYuan(value)}`,
    discountValue: toYuan(value),
    conditionAmount: toYuan(from),
    expireType: endTime ? 2 : 0,
  }
}

/** The clinic's free coupons, by whether a total in yuan can be paid with them. */
function choiceFor({ backend, state, clinic }: Ask, orderType: number, amount: unknown, payInfoId: unknown) {
  const free = state.clinicCoupons
    .map(({ id }) => couponOf(state, clinic.clinicId, id))
    .filter((coupon) => coupon !== undefined && isFree(backend, coupon, payInfoId)) as Coupon[]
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
    const offer = { suitType: '1,2,3,4,5,6,7,8,9,20', total: 1000, limit: 1 }
    const couponOffers: CouponOffer[] = [
      { ...offer, id: newId(), value: 5000, from: 50_000, period: false, days: 90 },
      { ...offer, id: newId(), value: 20_000, from: 200_000, period: true },
      { ...offer, id: newId(), value: 3000, from: 0, period: false, endTime: clock.text(-10 * day) },
    ]
    const receiveTime = clock.text(-30 * day)
    return {
      couponOffers,
      clinicCoupons: couponOffers.map(({ id }) => ({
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
  },
})
