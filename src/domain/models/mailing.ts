import { formatAccessoryData } from '@/domain/denture/accessories'
import type { ModelFields } from '@/domain/records/image'
import { isEmpty } from '@/utils/values'
import { type PickUpTime, type PickUpWindow, firstPickUp, storedPickUp } from './pickUp'

/** An item that goes along with mailed models. */
export interface Enclosure {
  label: string
  num: number
}

/** How mailed models travel. */
export interface Mailing {
  /** 1 a courier picks them up, 2 they are mailed later together with others. */
  expressType: number
  /** "1" once a waybill is on record. */
  expressStatus: string
  expressNo: string
  /** They join the pick-up that another case has booked. */
  isCollect: boolean
  /** The window of that waybill. */
  booked: PickUpWindow | null
  time: PickUpTime
  enclosures: Enclosure[]
}

export const noWaybill = () => ({
  expressStatus: '',
  expressNo: '',
  isCollect: false,
  booked: null,
})

export const ownPickUp = () => ({ expressType: 1, ...noWaybill(), time: firstPickUp() })

export const newMailing = (): Mailing => ({ ...ownPickUp(), enclosures: [] })

export function readMailing(record: ModelFields): Mailing {
  const {
    expressType,
    expressStatus,
    expressNo,
    isCollect,
    accessory,
    expressStartTime: start,
    expressEndTime: end,
  } = record
  const window = isEmpty(start) || isEmpty(end) ? null : { start, end }
  return {
    expressType: expressType || 1,
    expressStatus: expressStatus ?? '',
    expressNo: expressNo ?? '',
    isCollect: Boolean(isCollect),
    booked: window,
    // A parcel that is joined has the time of another case.
    time: window && !isCollect ? storedPickUp(window) : firstPickUp(),
    enclosures: formatAccessoryData(accessory).map(({ label, num }) => ({ label, num: Number(num) })),
  }
}
