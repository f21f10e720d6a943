/** A level of membership; the clinic's spending in yuan decides which ones it reaches. */
export interface Level {
  levelName: string
  threshold: number
}

export const byThreshold = <Some extends Level>(levels: Some[] = []): Some[] =>
  [...levels].sort((one, other) => one.threshold - other.threshold)

/** How many levels, counted from the lowest, the spending reaches. */
export function levelsReached(levels: Level[], paidAmount: number): number {
  const above = levels.findIndex(({ threshold }) => threshold > paidAmount)
  return above < 0 ? levels.length : above
}
