import { orderBaseInfo } from '@/api/order'
import { type Progress, getStages, orderDetail } from '@/api/stage'
import { STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { type Id, isEmpty } from '@/utils/values'

/** What a change is about; one of the whole order needs no stage. */
export interface Changed {
  order: { orderId?: Id }
  schedule?: { stage?: { id: Id } }
}

/** What a change leaves at the laboratory, by which it is found again when its answer got lost. */
export interface Trace {
  /** Tells it from other changes. */
  name: string
  /** It concerns the selected stage, not the whole order. */
  ofStage?: true
  look: (changed: Changed) => Promise<{ id: Id }[]>
}

/** An event of the selected stage. */
export const event = (status: number): Trace => ({
  name: `event ${status}`,
  ofStage: true,
  async look({ order: { orderId }, schedule }) {
    const { data } = await orderDetail({ orderId, stageId: schedule?.stage?.id })
    const events = [...(data.states ?? []), data].filter((one) => one.status === status)
    return events.map((one) => ({ id: String(one.createTime) }))
  },
})

/** The progress of one stage, or of all that the order has, oldest first. */
export async function progressOf(orderId: Id, stageId?: Id | null): Promise<Progress[]> {
  const ids = isEmpty(stageId) ? (await getStages({ orderId })).data.map(({ id }) => id) : [stageId]
  return Promise.all(ids.map(async (id) => (await orderDetail({ orderId, stageId: id })).data))
}

/** The events among them that have one of these statuses, each with the place of its stage. */
export const eventsIn = (progress: Progress[], ...statuses: unknown[]): { id: string; stage: number }[] =>
  progress.flatMap(({ states, ...current }, stage) =>
    [...(states ?? []), current]
      .filter(({ status }) => statuses.includes(status))
      .map(({ createTime }) => ({ id: `${stage} ${createTime}`, stage })),
  )

/** A treatment that has begun anew, or ends. */
export const newStage = (kind: 'restart' | 'end'): Trace => ({
  name: kind,
  async look({ order: { orderId } }) {
    const { data } = await getStages({ orderId: orderId! })
    return data.filter(({ name }) => isStage(kind, name))
  },
})

/** The case is ignored, its treatment paused, or neither. Each is a wish of its own. */
export const aside = (wanted: typeof STATUS.ignored | typeof STATUS.paused | undefined): Trace => ({
  name: `aside ${wanted}`,
  async look({ order }) {
    const { data } = await orderBaseInfo({ orderId: order.orderId! })
    const isAside = data.status === STATUS.ignored || data.status === STATUS.paused
    return (isAside ? data.status : undefined) === wanted ? [{ id: 0 }] : []
  },
})
