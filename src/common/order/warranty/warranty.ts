import type { WarrantyCard } from '@/api/stage'
import { labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

/** An order's warranty. */
export interface Warranty extends WarrantyCard {
  orderId?: string
}

/** Days that are left, today and the last one included, and how much of the whole period is over, in per cent. */
export function warrantyPeriod({ warrantyTime, warrantyEndTime }: Warranty): { left: number; over: number } {
  if (isEmpty(warrantyTime) || isEmpty(warrantyEndTime)) return { left: 0, over: 100 }
  const after = labTime(warrantyEndTime).startOf('day').add(1, 'day')
  const left = after.diff(labTime().startOf('day'), 'day')
  if (left <= 0) return { left: 0, over: 100 }
  const total = after.diff(labTime(warrantyTime).startOf('day'), 'day')
  return { left, over: Math.max(0, 100 - (left / total) * 100) }
}
