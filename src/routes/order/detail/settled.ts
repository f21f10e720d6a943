import { until } from '@vueuse/core'
import type { ScheduleView } from '@/common/schedule/section'

/** A tap may come before the schedule whose stage it is about. */
export const settled = ({ schedule }: ScheduleView) => until(() => schedule.state).not.toBe('loading')
