import { type Level, levelsReached } from '@/domain/vipLevels'
import { toCents, yuanText } from '@/utils/money'

const nextMonth = '次月可得'

/** What the card says of next month's level; the levels begin with the lowest. */
export function vipPrompt(levels: Level[], paidAmount: number): string {
  const reached = levelsReached(levels, paidAmount)
  const [level, next] = [levels[reached - 1], levels[reached]]

  // Half way to the next level, what is left to spend is the better news.
  const isNearNext = next && (reached < 2 || paidAmount > (level.threshold + next.threshold) / 2)
  if (isNearNext) {
    const missing = yuanText(toCents(next.threshold) - toCents(paidAmount))
    return `${paidAmount}/${next.threshold} 还需消费${missing}元${nextMonth}${next.levelName}`
  }
  return level ? `恭喜${nextMonth}${level.levelName}` : ''
}
