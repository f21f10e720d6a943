import { edit } from '@/common/schedule/orderActions'
import type { ScheduleView } from '@/common/schedule/section'

/** Opens the page of a rework: of a product that is not accepted, or of a rework whose data were refused. */
export type AskRework = (kind: 'rework' | 'complete') => unknown

/** Refused data are completed where they were entered. */
export const complete = (askRework: AskRework) => (view: ScheduleView) =>
  view.schedule.stage?.name.includes('返工') ? askRework('complete') : edit(view)
