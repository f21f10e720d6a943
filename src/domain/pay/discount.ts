import { toCents } from '@/utils/money'
import { type Bill, type Cents, type Discount, settle } from './bill'
import type { Coupon } from './records'

export interface Choice {
  discount: Discount
  /** The better discount, chosen by the app; what stands on the pay sheet; or the user's own choice. */
  by: 'rule' | 'saved' | 'user'
}

/** What there is to choose from. */
export interface Offer {
  /** The clinic's own discount in tenths: 9.5 takes off 5 %. */
  clinic?: number
  usable: Coupon[]
  unusable: Coupon[]
  firstInstalment: boolean
  bill: Bill
}

export const couponOf = (discount: Discount): Coupon | undefined =>
  discount && 'coupon' in discount ? discount.coupon : undefined

export const isClinics = (discount: Discount): discount is { tenths: number } =>
  discount !== null && 'tenths' in discount

const NO_END = '9999-12-31 23:59:59'

const face = ({ discountValue }: Coupon): Cents => toCents(discountValue)

const received = ({ receiveTime, createTime }: Coupon): string => receiveTime ?? createTime ?? ''

const byText = (one: string, other: string): number => (one < other ? -1 : Number(one > other))

/** The smallest coupon that covers the target, else the largest; of equal ones the one that ends first. */
export function bestCoupon(coupons: Coupon[], target: Cents): Coupon | undefined {
  const covering = coupons.filter((coupon) => face(coupon) >= target)
  const order = covering.length ? 1 : -1
  return [...(covering.length ? covering : coupons)].sort(
    (one, other) =>
      order * (face(one) - face(other)) ||
      byText(one.endTime || NO_END, other.endTime || NO_END) ||
      byText(received(one), received(other)) ||
      Number(one.id) - Number(other.id),
  )[0]
}

/** A first instalment takes only some coupons. */
export const suits = (coupon: Coupon, firstInstalment: boolean): boolean => !firstInstalment || Boolean(coupon.period)

const worth = (discount: Discount, bill: Bill): Cents => settle(bill, discount).discount

/** The clinic's own discount, unless it takes nothing off. */
function clinicDiscount({ clinic, bill }: Offer): Discount {
  const discount = clinic === undefined ? null : { tenths: clinic }
  return worth(discount, bill) > 0 ? discount : null
}

/** Beside a discount of the platform neither coupon nor points can be changed. */
export const isFixed = ({ taken, platform }: Bill): boolean => taken + platform > 0

/** The coupon goes; the clinic's own discount takes its place. */
export const dropCoupon = ({ discount, by }: Choice, offer: Offer): Choice => ({
  discount: couponOf(discount) ? clinicDiscount(offer) : discount,
  by,
})

/** What is left of a choice after a new answer; a discount that is no longer offered leaves none. */
function stillOffered(now: Choice, offer: Offer): Choice {
  const { discount, by } = now
  if (!discount) return now
  if (isClinics(discount)) {
    const clinic = clinicDiscount(offer)
    return clinic ? { discount: clinic, by } : { discount: null, by: 'rule' }
  }
  const coupon = [...offer.usable, ...offer.unusable].find(({ id }) => String(id) === String(discount.coupon.id))
  if (!coupon || !suits(coupon, offer.firstInstalment)) return { discount: null, by: 'rule' }
  return offer.bill.total < toCents(coupon.conditionAmount) ? dropCoupon(now, offer) : { discount: { coupon }, by }
}

/** Looks at the choice again after every answer about coupons or the clinic's discount. */
export function nextChoice(now: Choice, offer: Offer): Choice {
  const { usable, firstInstalment, bill } = offer
  const clinic = clinicDiscount(offer)
  const coupons = usable.filter((coupon) => suits(coupon, firstInstalment))
  if (firstInstalment && !coupons.length) return { discount: clinic, by: 'rule' }

  const choice = stillOffered(now, offer)
  if (choice.by !== 'rule') return choice
  if (isFixed(bill)) return { discount: null, by: 'rule' }
  if (bill.promotion) return choice

  const coupon = bestCoupon(coupons, bill.total + bill.deposit)
  const best = coupon ? { coupon } : null
  return { discount: worth(clinic, bill) >= worth(best, bill) ? clinic : best, by: 'rule' }
}
