import type { LabelledValue } from '@/utils/tableTypes'

/** The two companies that a clinic holds money and points with. */
export const company_List: readonly LabelledValue[] = [
  { label: '棠岳云舟', value: 0 },
  { label: '棠岳澈', value: 1 },
]

export const companyName = (tayuvon?: boolean): string => company_List[tayuvon ? 1 : 0].label
