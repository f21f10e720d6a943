import type { EventRemark } from '@/api/stage'
import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT } from '@/domain/products'
import { type Ask, type Backend, refuse } from '../area'
import { day } from '../clock'
import { type At, move } from './orders'
import { newParcel } from './parcels'

/** A parcel of products, from the order to its receipt. */
export interface Batch {
  id: number
  orderId: string
  stageId: number
  /** 1 an order, 2 and 3 attached, 4 try-in, 5 end of treatment, 6 to 10 orders of the types 5 to 9. */
  type: number
  /** 0 unpaid, 1 in production, 2 shipped, 3 received. */
  status: 0 | 1 | 2 | 3
  createTime: string
  expressNo?: string
  /** Steps of aligners. */
  begin?: number
  end?: number
  content?: unknown
  addressId?: number
  remark?: string
  remindDate?: string
  urgent?: boolean
}

declare module '../area' {
  interface State {
    batches: Batch[]
  }
}

/** What is made and then tried in or accepted. */
const accepted: readonly number[] = [PRODUCT.denture, PRODUCT.appliance, PRODUCT.removable]

/** The type of an ordinary batch, by that of its order. */
const batchTypes: Readonly<Record<OrderType, number>> = {
  [PRODUCT.aligner]: 1,
  [PRODUCT.denture]: 1,
  [PRODUCT.retainer]: 6,
  [PRODUCT.sportsBraces]: 1,
  [PRODUCT.whiteBraces]: 1,
  [PRODUCT.bracketGuide]: 7,
  [PRODUCT.appliance]: 8,
  [PRODUCT.child]: 9,
  [PRODUCT.removable]: 10,
}

/** With one of these a batch goes into production: products, posts, a tray, a try-in. */
export const productionStatuses = [
  STATUS.producing,
  STATUS.postProducing,
  STATUS.trayProducing,
  STATUS.tryInProducing,
] as const
export type ProductionStatus = (typeof productionStatuses)[number]

/** The type of extra pieces, beside the steps of a plan. */
export const extras = 2
/** Of the retainers with which a treatment ends. */
export const retainers = 5

/** What the batch consists of, as lists tell it. */
export const madeIn = (at: At, batch: Batch): object | undefined =>
  batch.type === extras
    ? { attachInfo: batch.content }
    : at.backend.kinds[at.stage.orderType]?.produce(at, batch).record

/** With a status it goes into production at once; without one it waits for its payment, outside the events. */
export function makeBatch(at: At, details: Partial<Batch>, status?: ProductionStatus): Batch {
  const { backend, order, stage } = at
  const batch: Batch = {
    id: backend.newId(),
    orderId: order.orderId,
    stageId: stage.id,
    type: batchTypes[stage.orderType as OrderType],
    status: status ? 1 : 0,
    createTime: backend.clock.text(),
    ...details,
  }
  backend.state.batches.push(batch)
  if (status) produce(at, batch, status)
  return batch
}

/** Starts a batch that the events of its stage tell of. */
export function produce(at: At, batch: Batch, status: ProductionStatus) {
  const { backend, stage } = at
  const address = backend.state.addresses.find(({ id }) => id === batch.addressId)
  batch.status = 1
  move(at, status, {
    ...{ produceId: batch.id, begin: batch.begin, end: batch.end },
    content: batch.remark,
    produceUrgent: batch.urgent,
    expectDeliveryTime: backend.clock.text(5 * day),
    address,
    ...backend.kinds[stage.orderType]?.produce(at, batch).remark,
  })
}

/** By these the events of one batch are told from those of others. */
export const trackOf = ({ produceId, tryId, begin, end, totalSteps }: EventRemark): EventRemark => ({
  produceId,
  tryId,
  begin,
  end,
  totalSteps,
})

export function batchAt(backend: Backend, id: unknown): At & { batch: Batch } {
  const batch = backend.state.batches.find((one) => one.id === Number(id)) ?? refuse('生产单不存在')
  const order = backend.state.orders.find(({ orderId }) => orderId === batch.orderId)!
  return { backend, order, stage: order.stages.find(({ id }) => id === batch.stageId)!, batch }
}

export function ownBatch({ backend, clinic }: Pick<Ask, 'backend' | 'clinic'>, id: unknown): Batch {
  const { batch, order } = batchAt(backend, id)
  return order.clinicId === clinic.clinicId ? batch : refuse('生产单不存在')
}

/** Shipping and receipt follow the batch's last event by one; attached production has none. */
function advance({ batch, ...at }: ReturnType<typeof batchAt>, remark: EventRemark = {}) {
  const last = at.stage.events.findLast((event) => event.remark.produceId === batch.id)
  if (last) move(at, last.status + 1, { ...trackOf(last.remark), ...remark })
}

export function shipBatch(backend: Backend, id: number) {
  const found = batchAt(backend, id)
  const { batch } = found
  if (batch.status !== 1) refuse('当前状态不能发货')
  const parcel = newParcel(backend)
  Object.assign(batch, { status: 2, expressNo: parcel.expressNo })
  advance(found, parcel)
}

export function receiveBatch(backend: Backend, id: number) {
  const found = batchAt(backend, id)
  const { batch, stage } = found
  if (batch.status !== 2) refuse('当前状态不能确认收货')
  batch.status = 3
  advance(found)
  const { status, remark } = stage.events.at(-1)!
  // The impression goes back in it; a tray ordered alone stays.
  if (status === STATUS.trayReceived && Number(stage.images?.orderProperty) !== 2) remark.hasPost = true
  if (status === STATUS.received && accepted.includes(stage.orderType))
    move(found, STATUS.toAccept, { checkPassTip: '请在患者戴入后确认是否合格' })
  if (status === STATUS.tryInReceived) move(found, STATUS.tryInToAccept, trackOf(remark))
}
