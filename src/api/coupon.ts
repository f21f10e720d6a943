import type { Coupon } from '@/domain/pay/records'
import type { Id } from '@/utils/values'
import { tayuline } from './areas'
import type { PageQuery } from './lists'

/** A coupon with what a list tells of it. */
export interface ListedCoupon extends Coupon {
  name?: string
  /** 0 for good, 1 from a day to another, 2 until a day. */
  expireType?: number
  startTime?: string
  /** The clinics that it is limited to. */
  clinicNames?: string
  /** Order types joined by ",". */
  suitType?: string
  /** Order type to series names, as JSON text. */
  suitSeries?: string
}

export interface PaymentCoupons {
  availableCount?: number
  availableCoupons?: ListedCoupon[]
  notAvailableCount?: number
  notAvailableCoupons?: ListedCoupon[]
}

interface CouponQuestion extends PageQuery {
  orderId?: Id
  orderPayInfoId?: Id | null
  /** In yuan, like the deposit, which is a part of it. */
  amount: number
  depositAmount: number
  /** The chosen one, 0 for none. */
  couponId: Id
  useStatus: number[]
}

/** Which of the clinic's coupons a payment can use. */
export const orderCoupon = (question: CouponQuestion) => tayuline.post<PaymentCoupons>('/coupon/order', question)
