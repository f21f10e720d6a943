/** What is chosen of a full denture, in the order in which it is asked. */
export const fullDentureFields = [
  { field: 'support', label: '基托', required: true },
  { field: 'artificialTooth', label: '人工牙', required: true },
  { field: 'missingColor', label: '牙色', required: true },
  { field: 'otherAccessory', label: '其他配件', required: false },
] as const

export type FullDentureField = (typeof fullDentureFields)[number]['field']
