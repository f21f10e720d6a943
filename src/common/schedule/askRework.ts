import { edit } from '@/common/schedule/orderActions'
import type { ScheduleView } from '@/common/schedule/section'
import { isStage } from '@/domain/order/stageKind'

/** Opens the page of a rework: of a product that is not accepted, or of a rework whose data were refused. */
export type AskRework = (kind: 'rework' | 'complete') => unknown

/** Refused data are completed where they were entered. */
export const complete = (askRework: AskRework) => (view: ScheduleView) =>
  isStage('rework', view.schedule.stage?.name) ? askRework('complete') : edit(view)
