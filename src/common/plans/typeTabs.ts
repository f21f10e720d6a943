interface OrderType {
  value: number
  label: string
}

/** The types whose designs a dentist answers. */
export const plannedTypes: readonly OrderType[] = [
  { value: 1, label: '隐形正畸' },
  { value: 2, label: '义齿' },
  { value: 6, label: '托槽导板' },
  { value: 7, label: '活动矫治器' },
  { value: 8, label: '儿童矫治' },
  { value: 9, label: '活动义齿' },
]

export const everyType = plannedTypes.map(({ value }) => value)

/** An order type, or '' for all of them. */
export type ChosenType = number | ''

/** By order type: how many cases wait. */
export type TypeCounts = Record<number | string, number>

export const named = (label: string, count?: number): string => (count ? `${label}(${count})` : label)

/** The types under which something waits, each with how much. */
export const typeTabs = (types: readonly OrderType[], counts: TypeCounts) =>
  types
    .filter(({ value }) => counts[value])
    .map(({ value, label }) => ({ value: value as ChosenType, name: named(label, counts[value]) }))
