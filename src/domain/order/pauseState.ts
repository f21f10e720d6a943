import type { OrderRecord } from '@/domain/records/order'
import { DATE } from '@/utils/time/formats'
import { type DateValue, labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

/** What the parent knows of an aligner case. */
export interface TreatedCase {
  status?: number
  orderId?: number | string
  /** Path in the file store. */
  avatar?: string
  name?: string
  age?: number | string
  birthday?: string
  gender?: number | string
  warrantyEndTime?: DateValue
  pauseTime?: DateValue
  pauseEndTime?: DateValue
}

/** What the pause of a treatment is decided by. */
export function pausedCase(order: Partial<OrderRecord>): TreatedCase {
  const { status, orderId, warrantyEndTime, pauseTime, pauseEndTime } = order
  return {
    status,
    orderId,
    warrantyEndTime,
    pauseTime,
    pauseEndTime,
    avatar: order.avatar || order.patientAvatar,
    name: order.patientName,
    age: order.age,
    birthday: order.patientBirthday,
    gender: order.patientGender,
  }
}

export type PauseState = 'noService' | 'neverPaused' | 'paused' | 'pauseUsed'

/** A treatment can be paused once, for at most a year. */
export function pauseState({ warrantyEndTime, pauseTime, pauseEndTime }: TreatedCase): PauseState {
  if (isEmpty(warrantyEndTime)) return 'noService'
  if (isEmpty(pauseTime)) return 'neverPaused'
  return isEmpty(pauseEndTime) ? 'paused' : 'pauseUsed'
}

/** By how many days the pause has put off the end of the service. */
export function extendedDays({ warrantyEndTime, pauseTime, pauseEndTime }: TreatedCase): number {
  if (isEmpty(warrantyEndTime) || isEmpty(pauseTime)) return 0
  const end = labTime(isEmpty(pauseEndTime) ? undefined : pauseEndTime)
  return end.startOf('day').diff(labTime(pauseTime).startOf('day'), 'day')
}

/** First and last day of the pause; of one that could begin today when there was none. */
export function pausePeriod({ pauseTime, pauseEndTime }: TreatedCase): { start: string; end: string } {
  const start = labTime(isEmpty(pauseTime) ? undefined : pauseTime)
  const end = isEmpty(pauseEndTime) ? start.add(1, 'year').subtract(1, 'day') : labTime(pauseEndTime)
  return { start: start.format(DATE), end: end.format(DATE) }
}
