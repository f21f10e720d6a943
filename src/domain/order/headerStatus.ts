import { PRODUCT } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { ORDER_STATUS } from './orderStatus'

const between = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, step) => first + step)

/** Steps of the design, which the head of an order does not tell apart. */
const ofPlans = [...between(6, 12), ...between(30, 35)]
const ofDentures = [6, 7, ...between(30, 34)]
const DESIGNING: Record<number, number[]> = {
  1: ofPlans,
  2: ofDentures,
  6: ofPlans,
  7: ofPlans,
  8: ofPlans,
  9: [...ofDentures, ...between(64, 67)],
}

/** Of what is made without a plan, the statuses that have a word of their own. */
const NAMED = [2, 4, 5, 21, 22, 24, 25, 29, ...between(41, 44), 46, 47, 48]

const RESTART = 2
const TRY_IN = 5

/** How an order stands, as the head of its page says it; lists have other words for some statuses. */
export function headerStatus(
  { orderType = 0, status = 0, stageType }: Pick<Partial<OrderRecord>, 'orderType' | 'status' | 'stageType'>,
  words = ORDER_STATUS,
): string {
  if (orderType === PRODUCT.denture && stageType === TRY_IN && status === 46) return '待反馈'
  if (DESIGNING[orderType]?.includes(status)) return '方案设计中'
  if ([1, 6, 7, 8].includes(orderType) && stageType === RESTART && status === 21) return '待下单'
  if ([3, 4, 5].includes(orderType) && !NAMED.includes(status)) return '排产中'
  return words[status] ?? '-'
}
