import { picture } from '@/utils/picture'
import type { Records } from '@/utils/tableTypes'

/** Courier by its express type or the first two letters of a tracking number. */
export const expressMapping: Records<{ name: string; icon: string }> = {
  JD: { name: '京东', icon: picture('JDLogo.png') },
  SF: { name: '顺丰', icon: picture('SFLogo.png') },
}

/** A waybill names its courier somewhere in its letters; of others only the number is known. */
export function courierOf(expressNo = '') {
  const letters = ['JD', 'SF'].find((courier) => expressNo.toUpperCase().includes(courier))
  return letters === undefined ? undefined : expressMapping[letters]
}

/** Hours in which a courier picks up a model. */
export const defaultTimeRange: readonly string[] = [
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
