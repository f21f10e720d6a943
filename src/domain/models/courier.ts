import type { Records } from '@/utils/tableTypes'

/** Courier by its express type or the first two letters of a tracking number. */
export const expressMapping: Records<{ name: string }> = {
  JD: { name: '京东' },
  SF: { name: '顺丰' },
}

/** A waybill names its courier somewhere in its letters; of others only the number is known. */
export function courierOf(expressNo = '') {
  const letters = ['JD', 'SF'].find((courier) => expressNo.toUpperCase().includes(courier))
  return letters === undefined ? undefined : expressMapping[letters]
}
