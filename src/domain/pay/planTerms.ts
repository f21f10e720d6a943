import { toCents } from '@/utils/money'
import { type Id, isEmpty } from '@/utils/values'
import type { PayRecord } from './records'

/** How much of an aligner plan is paid now, whether that can be chosen, and whether aligners are ordered with it. */
export interface Terms {
  pays: 'whole' | 'first' | 'final'
  choice: boolean
  produces: boolean
}

/** What the step picker has chosen. */
export interface Production {
  begin: number
  end: number
  remark: string
  remindDate: string
  produceUrgent: boolean
  /** Aligners beyond those that the price includes. */
  diffNum: number
}

/** What an aligner plan costs paid whole, in cents; some records tell it with the plan alone. */
export const planPrice = ({ price, programInfo }: PayRecord): number =>
  toCents(isEmpty(price) ? programInfo?.processFee : price)

/** Everything but a plan by instalments is paid whole. An action that waits for this payment orders no aligners. */
export function termsOf(record: PayRecord, actionValue?: Id): Terms {
  const { isSeparate, period, payFlag, firstAmount, signFinish = true } = record
  const offered = Boolean(isSeparate && (period || planPrice(record) >= toCents(firstAmount)))
  const final = payFlag === 1
  return {
    pays: final ? 'final' : offered && period ? 'first' : 'whole',
    choice: offered && !final,
    produces: isEmpty(actionValue) && (!offered || signFinish),
  }
}
