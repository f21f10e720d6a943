import { toRecord } from '@/utils/records'

interface Accessory {
  name: string
  num?: number | string
}

/** One entry for each name, with the numbers of all that have it. */
export function mergeSameAccessory<Entry extends Accessory>(accessories: Entry[]): Entry[] {
  const merged = new Map<string, Entry>()
  for (const entry of accessories) {
    const first = merged.get(entry.name)
    if (first) first.num = (Number(first.num) || 0) + (Number(entry.num) || 0)
    else merged.set(entry.name, { ...entry })
  }
  return [...merged.values()]
}

/** Reads the JSON text of a record from accessory to number. */
export function formatAccessoryData(text: string | null | undefined): { label: string; num: unknown }[] {
  return Object.entries(toRecord(text) ?? {}).map(([label, num]) => ({ label, num }))
}
