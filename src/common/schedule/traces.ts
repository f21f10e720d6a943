import { orderBaseInfo } from '@/api/order'
import { getStages, orderDetail } from '@/api/stage'
import { STATUS } from '@/domain/order/orderStatus'
import type { Id } from '@/utils/values'
import type { ScheduleView } from './section'

/** What a change leaves at the laboratory, by which it is found again when its answer got lost. */
export interface Trace {
  /** Tells it from other changes. */
  name: string
  /** It concerns the selected stage, not the whole order. */
  ofStage?: true
  look: (view: Pick<ScheduleView, 'order' | 'schedule'>) => Promise<{ id: Id }[]>
}

/** An event of the selected stage. */
export const event = (status: number): Trace => ({
  name: `event ${status}`,
  ofStage: true,
  async look({ order: { orderId }, schedule: { stage } }) {
    const { data } = await orderDetail({ orderId, stageId: stage?.id })
    const events = [...(data.states ?? []), data].filter((one) => one.status === status)
    return events.map((one) => ({ id: String(one.createTime) }))
  },
})

export const newStage: Trace = {
  name: 'stage',
  look: async ({ order: { orderId } }) => (await getStages({ orderId: orderId! })).data ?? [],
}

/** The case is ignored, its treatment paused, or neither. Each is a wish of its own. */
export const aside = (wanted: typeof STATUS.ignored | typeof STATUS.paused | undefined): Trace => ({
  name: `aside ${wanted}`,
  async look({ order }) {
    const { data } = await orderBaseInfo({ orderId: order.orderId! })
    const isAside = data.status === STATUS.ignored || data.status === STATUS.paused
    return (isAside ? data.status : undefined) === wanted ? [{ id: 0 }] : []
  },
})
