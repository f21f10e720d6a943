import { type OrderType, PRODUCT } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { ORDER_STATUS } from './orderStatus'

const between = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, step) => first + step)

const ofPlans = [...between(6, 12), ...between(30, 35)]
const ofDentures = [6, 7, ...between(30, 34)]

interface Phases {
  /** Steps of the design, which the head of an order does not tell apart; none for what is made without a plan. */
  designing?: number[]
  /** A restart that is not paid is still to be ordered. */
  restarts?: true
}

const PHASES: Readonly<Record<OrderType, Phases>> = {
  [PRODUCT.aligner]: { designing: ofPlans, restarts: true },
  [PRODUCT.denture]: { designing: ofDentures },
  [PRODUCT.retainer]: {},
  [PRODUCT.sportsBraces]: {},
  [PRODUCT.whiteBraces]: {},
  [PRODUCT.bracketGuide]: { designing: ofPlans, restarts: true },
  [PRODUCT.appliance]: { designing: ofPlans, restarts: true },
  [PRODUCT.child]: { designing: ofPlans, restarts: true },
  [PRODUCT.removable]: { designing: [...ofDentures, ...between(64, 67)] },
}

/** Of what is made without a plan, the statuses that have a word of their own. */
const NAMED = [2, 4, 5, 21, 22, 24, 25, 29, ...between(41, 44), 46, 47, 48]

const RESTART = 2
const TRY_IN = 5

/** How an order stands, as the head of its page says it; lists have other words for some statuses. */
export function headerStatus(
  { orderType, status = 0, stageType }: Pick<Partial<OrderRecord>, 'orderType' | 'status' | 'stageType'>,
  words = ORDER_STATUS,
): string {
  const { designing, restarts }: Phases = (orderType && PHASES[orderType]) || { designing: [] }
  if (orderType === PRODUCT.denture && stageType === TRY_IN && status === 46) return '待反馈'
  if (designing?.includes(status)) return '方案设计中'
  if (restarts && stageType === RESTART && status === 21) return '待下单'
  if (!designing && !NAMED.includes(status)) return '排产中'
  return words[status] ?? '-'
}
