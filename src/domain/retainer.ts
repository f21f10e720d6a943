/** Edge of a retainer; the chosen text itself is stored. */
export const prodRequireList: readonly string[] = [
  '按照颈缘线制作（推荐）',
  '均包裹牙龈2mm',
  '均短于临床牙冠2mm',
  '唇侧包裹牙龈2mm、舌侧不包裹',
  '舌侧包裹牙龈2mm、唇侧不包裹',
]

export const thicknessList: readonly string[] = ['1mm（推荐）', '0.75mm']
