/** Jaw-position appliances of full-cycle aligner cases. */
export const cycleJawPositionList: readonly { label: string; type: number }[] = [
  { label: '隐形前导装置', type: 0 },
  { label: '隐形平导装置', type: 1 },
  { label: '隐形解剖颌垫装置', type: 2 },
]
