import { type Level, levelsReached } from '@/domain/vipLevels'

/** Where the spending stands between two of the levels, which begin with the lowest; nothing where there is only one. */
export function levelProgress<Some extends Level>(levels: Some[], paidAmount: number) {
  if (levels.length < 2) return undefined
  const reached = levelsReached(levels, paidAmount)
  const lower = Math.min(Math.max(reached, 1), levels.length - 1) - 1
  const [from, to] = [levels[lower], levels[lower + 1]]
  const percent = ((paidAmount - from.threshold) / (to.threshold - from.threshold)) * 100
  return {
    from,
    to,
    percent: Math.min(Math.max(percent, 0), 100),
    /** The level that the next month brings, above the one that everybody has. */
    nextMonth: reached > 1 ? levels[reached - 1] : undefined,
  }
}
