import { type State, defineArea } from '../area'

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

declare module '../area' {
  interface State {
    couponOffers: CouponOffer[]
    clinicCoupons: ClinicCoupon[]
  }
}

/** A coupon that the clinic holds, with what it offers. */
export function couponOf({ couponOffers, clinicCoupons }: State, clinicId: string, id: unknown) {
  const held = clinicCoupons.find((one) => one.id === Number(id) && one.clinicId === clinicId)
  const offer = couponOffers.find((one) => one.id === held?.offerId)
  return held && offer && { ...offer, ...held }
}

export const coupons = defineArea({
  seed: () => ({ couponOffers: [], clinicCoupons: [] }),
})
