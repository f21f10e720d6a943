import { toYuan } from '@/utils/money'
import type { Id } from '@/utils/values'
import type { Cents } from '../pay/bill'

interface Reductions {
  coupon?: Cents
  points?: { num: number; amount: Cents }
  platform?: Cents
}

/** What an order of the shop comes to. */
export interface ShopBill extends Required<Reductions> {
  total: Cents
  /** All reductions together. */
  reduced: Cents
  payable: Cents
}

/** A coupon takes off no more than is left to pay. */
export function shopBill(total: Cents, { coupon = 0, points, platform = 0 }: Reductions): ShopBill {
  const taken = Math.min(coupon, total - platform)
  const paidByPoints = points ?? { num: 0, amount: 0 }
  const reduced = taken + paidByPoints.amount + platform
  return { total, coupon: taken, points: paidByPoints, platform, reduced, payable: Math.max(0, total - reduced) }
}

/** The sums as a request carries them. */
export const billFields = ({ total, coupon, points, payable }: ShopBill, couponId: Id | undefined) => ({
  couponId: couponId ?? 0,
  discountAmount: toYuan(coupon),
  integrationAmount: toYuan(points.amount),
  useIntegration: points.num,
  paymentAmount: toYuan(payable),
  totalAmount: toYuan(total),
})

/** Answers to an order whose coupon or prices have changed since they were shown. */
export const CHANGED = [39700, 39701, 39702, 65777]
export const hasChanged = ({ code }: { code: number }): boolean => CHANGED.includes(code)
