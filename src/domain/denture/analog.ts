/** Whose abutment an implant gets. */
export function analogText(row: { hasAnalog?: boolean; analog?: boolean; implantType?: string }): string {
  if (row.hasAnalog) return row.analog ? '购买基台' : '自寄基台'
  return row.implantType === '其他' ? '自寄基台' : '-'
}
