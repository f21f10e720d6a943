import type { LotteryCode } from '@/api/points'
import { groupBy, isEmpty } from '@/utils/values'

interface Activity extends LotteryCode {
  /** In the order in which the clinic got them. */
  codes: string[]
}

/** Each lottery once with all its codes, that with the newest first code first. */
export function byActivity(records: LotteryCode[]): Activity[] {
  const groups = groupBy(
    records.filter(({ activityId }) => !isEmpty(activityId)),
    'activityId',
  )
  return Object.values(groups)
    .map((group) => ({ ...group[0], codes: group.map(({ code }) => code) }))
    .sort((one, other) => other.createTime.localeCompare(one.createTime))
}
