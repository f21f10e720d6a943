import type { ModelFields } from '@/domain/records/image'
import { getTimeSuffix, getWeekTime } from '@/utils/time/dates'
import { DATE, DATE_TIME } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

/** When a courier shall come: a day "2027-01-31" and hours "09:00-10:00", or within an hour from now. */
export interface PickUpTime {
  day: string
  slot: string
}

/** Hours in which a courier picks up a model. */
const SLOTS: readonly string[] = [
  '08:00-09:00',
  '09:00-10:00',
  '10:00-11:00',
  '11:00-12:00',
  '12:00-13:00',
  '13:00-14:00',
  '14:00-15:00',
  '15:00-16:00',
  '16:00-17:00',
  '17:00-18:00',
  '18:00-19:00',
]

/** What is said where there is no window any more. */
export const TOO_LATE = '预约取件时间不能超过19点'

const WITHIN_AN_HOUR = '一小时内'
const OPENS = 8
const CLOSES = 19

/** The days to choose from, as they are shown; today only until the couriers end. */
export function pickUpDays(): { text: string; day: string }[] {
  const days = getWeekTime().map((text) => ({ text, day: text.split('（')[0] }))
  return labTime().hour() < CLOSES ? days : days.slice(1)
}

/** The hours to choose from. While the couriers drive, the first ones of today count from now. */
export function pickUpSlots(day: string): string[] {
  const now = labTime()
  const hour = now.hour()
  if (day !== now.format(DATE) || hour < OPENS || hour >= CLOSES) return [...SLOTS]
  const left = SLOTS.filter((slot) => parseInt(slot.split('-')[1]) > hour)
  return [WITHIN_AN_HOUR, ...left.slice(1)]
}

export function firstPickUp(): PickUpTime {
  const [{ day }] = pickUpDays()
  return { day, slot: pickUpSlots(day)[0] }
}

export const pickUpText = ({ day, slot }: PickUpTime, today?: string) => `${day}${getTimeSuffix(day, today)} ${slot}`

export interface PickUpWindow {
  start: string
  end: string
}

/** The stored form; none for "within an hour" when the couriers have ended. */
export function pickUpWindow({ day, slot }: PickUpTime): PickUpWindow | undefined {
  let [from, to] = slot.split('-')
  if (slot === WITHIN_AN_HOUR) {
    const now = labTime()
    if (now.hour() >= CLOSES) return undefined
    from = now.format('HH:mm')
    to = now.add(1, 'hour').format('HH:mm')
  }
  return { start: `${day} ${from}:00`, end: `${day} ${to}:00` }
}

export const storedPickUp = ({ start, end }: PickUpWindow): PickUpTime => ({
  day: start.slice(0, 10),
  slot: `${start.slice(11, 16)}-${end.slice(11, 16)}`,
})

/** The models with the time as it was chosen: "within an hour" is another window each minute. */
export function withPickUpWish({ expressStartTime: start, expressEndTime: end, ...models }: ModelFields) {
  if (isEmpty(start) || isEmpty(end)) return models
  const { day, slot } = storedPickUp({ start, end })
  return { ...models, pickUp: [day, SLOTS.includes(slot) ? slot : WITHIN_AN_HOUR] }
}

/** Whether the courier can no longer come in this window, at the laboratory's time `now`. */
export const isPickUpOver = (end: string, now = labTime()) => end < now.format(DATE_TIME)

/** What was arranged with the courier: "2027-01-02 08:00:00" is when he comes. */
export const bookedText = (start: string): string => `已预约${start.slice(5, 16)}上门取件`

/** Whether a courier shall come to a case's mailed models and does not know where or when. */
export function lacksPickUp(record: ModelFields, now = labTime()): boolean {
  const { expressStatus, expressType, addressId, expressStartTime, expressEndTime } = record
  if (expressStatus === '1' || expressType !== 1) return false
  return isEmpty(addressId) || isEmpty(expressStartTime) || isEmpty(expressEndTime) || isPickUpOver(expressEndTime, now)
}

/** When a courier comes for a case's models, or came; also where the order is still to be paid. */
export function chosenPickUp(record: ModelFields): PickUpWindow | undefined {
  const { postModel, expressType, expressStartTime: start, expressEndTime: end } = record
  if (!postModel || expressType !== 1 || isEmpty(start) || isEmpty(end) || lacksPickUp(record)) return undefined
  return { start, end }
}
