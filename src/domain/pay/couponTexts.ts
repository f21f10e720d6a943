import { dayFormart } from '@/utils/time/dates'
import type { Coupon } from './records'

export const conditionText = ({ conditionAmount }: Pick<Coupon, 'conditionAmount'>): string =>
  Number(conditionAmount) ? `满${conditionAmount}可用` : '无门槛'

interface Validity {
  /** 0 for good, 1 from a day to another, 2 until a day. */
  expireType?: number
  startTime?: string
  endTime?: string
}

/** Until when a clinic can use a coupon that it holds. */
export function validityText({ expireType, startTime, endTime }: Validity): string {
  if (expireType === 0) return '有效期：长期有效'
  if (expireType === 1) return `有效期：${dayFormart(startTime)}~${dayFormart(endTime)}`
  return expireType === 2 ? `有效期至：${dayFormart(endTime)}` : '-'
}
