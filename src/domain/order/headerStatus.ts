import { type OrderType, PRODUCT, isProduct } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { WHOLE_TREATMENT } from './fullCycle'
import { ABUTMENT_CHOICE, ACTION_STATUS, ORDER_STATUS, STATUS, statusRange } from './orderStatus'
import { RESTART } from './stageKind'

const ofPlans = [
  ...statusRange(STATUS.toDesign, STATUS.planToReview),
  ...statusRange(STATUS.designToStart, STATUS.postProducing),
]
const ofDentures = [STATUS.toDesign, STATUS.toDesignAgain, ...statusRange(STATUS.designToStart, STATUS.postToReview)]
const beforeTryIn = statusRange(STATUS.trayReceived + 1, STATUS.tryInProducing)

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
  [PRODUCT.removable]: { designing: [...ofDentures, ...beforeTryIn] },
}

/** Of what is made without a plan, the statuses that have a word of their own. */
const NAMED: number[] = [
  STATUS.incomplete,
  STATUS.submitted,
  STATUS.dataPassed,
  STATUS.dataRefused,
  STATUS.unpaid,
  STATUS.paid,
  STATUS.shipped,
  STATUS.received,
  STATUS.ignored,
  ...ABUTMENT_CHOICE,
  STATUS.toAccept,
  STATUS.accepted,
  STATUS.rejected,
]

const TRY_IN = 5

/** How an order stands, as the head of its page and lists say it. */
export function headerStatus({
  orderType,
  status = 0,
  stageType,
}: Pick<Partial<OrderRecord>, 'orderType' | 'status' | 'stageType'>): string {
  const { designing, restarts }: Phases = orderType && isProduct(orderType) ? PHASES[orderType] : { designing: [] }
  if (orderType === PRODUCT.denture && stageType === TRY_IN && status === STATUS.toAccept) return '待反馈'
  if (designing?.includes(status)) return '方案设计中'
  if (restarts && stageType === RESTART && status === STATUS.unpaid) return '待下单'
  if (!designing && !NAMED.includes(status)) return '排产中'
  return ORDER_STATUS[status] ?? '-'
}

/** What else the clinic has to do: it pays for a plan that has passed, and orders the aligners that it has paid. */
const NEXT_STEPS: Record<number, number[]> = {
  [WHOLE_TREATMENT]: [STATUS.planPassed],
  [PRODUCT.aligner]: [STATUS.planPassed, STATUS.paid],
}
const OVER: number[] = [STATUS.cancelled, STATUS.stopped, STATUS.ignored]

/** How the status is marked: the clinic must act, or there is nothing more to do. */
export function statusMark({
  orderType = 0,
  status = 0,
  fullCycle,
}: Pick<Partial<OrderRecord>, 'orderType' | 'status' | 'fullCycle'>): 'act' | 'over' | undefined {
  if (OVER.includes(status)) return 'over'
  // In a full-cycle case it may be the plan of an appliance, which is paid for already.
  if (fullCycle && status === STATUS.planPassed) return
  return [...ACTION_STATUS, ...(NEXT_STEPS[orderType] ?? [])].includes(status) ? 'act' : undefined
}
