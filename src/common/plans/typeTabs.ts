import { type OrderType, PRODUCT } from '@/domain/products'

interface NamedType {
  value: OrderType
  label: string
}

/** The types whose designs a dentist answers. */
export const plannedTypes: readonly NamedType[] = [
  { value: PRODUCT.aligner, label: '隐形正畸' },
  { value: PRODUCT.denture, label: '义齿' },
  { value: PRODUCT.bracketGuide, label: '托槽导板' },
  { value: PRODUCT.appliance, label: '活动矫治器' },
  { value: PRODUCT.child, label: '儿童矫治' },
  { value: PRODUCT.removable, label: '活动义齿' },
]

export const everyType = plannedTypes.map(({ value }) => value)

/** An order type, or '' for all of them. */
export type ChosenType = OrderType | ''

/** By order type: how many cases wait. */
export type TypeCounts = Record<number | string, number>

export const named = (label: string, count?: number): string => (count ? `${label}(${count})` : label)

/** The types under which something waits, each with how much. */
export const typeTabs = (types: readonly NamedType[], counts: TypeCounts) =>
  types
    .filter(({ value }) => counts[value])
    .map(({ value, label }) => ({ value: value as ChosenType, name: named(label, counts[value]) }))
