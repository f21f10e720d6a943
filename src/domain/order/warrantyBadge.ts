import { type DateValue, labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

type MaybeDate = DateValue | undefined

const badge = (isOverdue: string, color: string) => ({ isOverdue, color })

/** How a warranty stands; its last third counts as near the end. */
export function getColor(start: MaybeDate, end: MaybeDate, pause?: MaybeDate, pauseEnd?: MaybeDate) {
  if (isEmpty(start) || isEmpty(end)) return badge('结束', '#FF3355')
  if (!isEmpty(pause) && isEmpty(pauseEnd)) return badge('已暂停', '#FF614D')
  const over = labTime(end).startOf('day').add(1, 'day')
  const total = over.diff(labTime(start), 'day')
  const left = over.diff(labTime().startOf('day'), 'day')
  if (left <= 0) return badge('结束', '#FF3355')
  return left < total / 3 ? badge('临期', '#FFAF1E') : badge('正常', '#90D12E')
}
