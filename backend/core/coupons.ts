import { toYuan } from '@/utils/money'
import type { Backend, State } from '../area'
import { day, timeOf } from '../clock'
import type { Sheet } from './sheets'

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
  /** 0 for any number. */
  total: number
  /** How many one clinic gets. */
  limit: number
}

interface ClinicCoupon {
  id: number
  clinicId: string
  userId: string
  offerId: number
  receiveTime: string
}

export type Coupon = CouponOffer & ClinicCoupon

declare module '../area' {
  interface State {
    couponOffers: CouponOffer[]
    clinicCoupons: ClinicCoupon[]
  }
}

/** A coupon that the clinic holds, with what it offers. */
export function couponOf({ couponOffers, clinicCoupons }: State, clinicId: string, id: unknown): Coupon | undefined {
  const held = clinicCoupons.find((one) => one.id === Number(id) && one.clinicId === clinicId)
  const offer = couponOffers.find((one) => one.id === held?.offerId)
  return held && offer && { ...offer, ...held }
}

/** None where it holds for ever. */
export function endOf({ clock }: Backend, { endTime, receiveTime, days }: Coupon): string | undefined {
  return endTime ?? (days ? clock.text(timeOf(receiveTime) + days * day - clock.now()) : undefined)
}

export const couponName = ({ value, from }: CouponOffer) =>
  from ? `满${toYuan(from)}减${toYuan(value)}` : `无门槛减${toYuan(value)}`

/** The payment that it was chosen for. */
export const takenBy = ({ sheets }: State, { id }: Coupon) =>
  sheets.find(({ choice, refundTime }) => Number(choice.couponUserId) === id && !refundTime)

export const isOver = ({ clock }: Backend, end?: string) => end !== undefined && end <= clock.text()

/** Neither expired nor taken for another payment. */
export function isFree(backend: Backend, coupon: Coupon, payInfoId: unknown): boolean {
  const taken = takenBy(backend.state, coupon)
  return (!taken || taken.payInfoId === Number(payInfoId)) && !isOver(backend, endOf(backend, coupon))
}

export const suits = ({ suitType, from }: Coupon, orderType: number, total: number) =>
  suitType.split(',').includes(String(orderType)) && total >= from

export function isUsable(backend: Backend, coupon: Coupon, sheet: Sheet, orderType: number, total: number): boolean {
  return isFree(backend, coupon, sheet.payInfoId) && suits(coupon, orderType, total)
}
