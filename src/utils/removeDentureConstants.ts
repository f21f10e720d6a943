/** Clasp kind of an abutment tooth's clasp design. */
export const SNAPRING_DESIGN_TYPE: Record<number | string, string> = { 3: '铸造卡环', 4: '冷弯卡环', 5: '隐形卡环' }
