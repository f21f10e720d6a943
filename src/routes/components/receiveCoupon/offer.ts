import type { OfferedCoupon } from '@/api/coupon'
import { dayFormart } from '@/utils/time/dates'

/** Undefined where there are as many as one likes. */
const left = ({ count = 0, sendCount = 0 }: OfferedCoupon) => (count > 0 ? Math.max(0, count - sendCount) : undefined)

export function leftText(offer: OfferedCoupon): string {
  const number = left(offer)
  return number === undefined ? '不限量' : `${number}张`
}

export const isTakeable = (offer: OfferedCoupon): boolean =>
  left(offer) !== 0 && (offer.receiveNum ?? 0) < (offer.perCount || Infinity)

export function validityText({ expireType, startTime, endTime, expireDay }: OfferedCoupon): string {
  if (expireType === 0) return '长期有效'
  if (expireType === 1) return `${dayFormart(startTime)}~${dayFormart(endTime)}`
  return expireType === 2 ? `领取后${expireDay}天内有效` : '-'
}
