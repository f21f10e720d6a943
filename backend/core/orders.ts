import { randomInt } from 'node:crypto'
import type { BaseInfo } from '@/api/caseCreation'
import type { EventRemark } from '@/api/stage'
import { ACTION_STATUS, DATA_DUE, STATUS } from '@/domain/order/orderStatus'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import { isStage } from '@/domain/order/stageKind'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { ChildBrand } from '@/domain/records/brand'
import type { ImageRecord } from '@/domain/records/image'
import { type Ask, type Backend, type State, refuse } from '../area'
import { brandOf } from './brands'
import { bookPickUp, parcelOf } from './parcels'
import { ageOf } from './patients'

/** A case: its stages, a stage the list of its events, and its status the last of them. */
export interface Order {
  orderId: string
  clinicId: string
  /** Who began it. */
  userId: string
  orderType: OrderType
  createTime: string
  /** What the app has saved of the case itself. */
  info: Partial<BaseInfo> & {
    /** Of a series that combines aligners with other treatments. */
    fullCycle?: boolean
  }
  urgent: boolean
  /** A denture ordered by a photo of the paper form. */
  quick?: boolean
  stages: Stage[]
  /** Ignored or paused: laid over the status, which stays. */
  aside?: typeof STATUS.ignored | typeof STATUS.paused
  pause?: { from: string; to?: string }
}

export interface Stage {
  id: number
  name: string
  /** That of the order, but for the products of a full-cycle case. */
  orderType: number
  events: Event[]
  /** As the app sent them; `diagnosisInfo` is an object here. */
  diagnosis?: Record<string, unknown>
  images?: ImageRecord
}

export interface Event {
  status: number
  createTime: string
  remark: EventRemark
}

export interface At {
  backend: Backend
  order: Order
  stage: Stage
}

declare module '../area' {
  interface State {
    orders: Order[]
  }
}

/** A number was given out, and nothing is saved under it yet. */
export const numbered = 0

/** A rework that ended before anybody had begun it. */
export const isTakenBack = ({ name, events }: Stage) =>
  isStage('rework', name) && events.at(-1)?.status === STATUS.cancelled

/** The last one that was not taken back: such a rework leaves the product at the stage before. */
export const newestStage = ({ stages }: Order): Stage => stages.findLast((stage) => !isTakenBack(stage))!

export const lastStatus = ({ events }: Stage): number => events.at(-1)?.status ?? numbered

/** The clinic has to answer, to pay or to correct something before the laboratory goes on. */
export const TO_HANDLE: readonly number[] = [
  STATUS.dataRefused,
  STATUS.planToReview,
  STATUS.planToProduce,
  STATUS.unpaid,
  STATUS.postToReview,
  STATUS.abutmentToConfirm,
  STATUS.toAccept,
  STATUS.riskToAssess,
  STATUS.paused,
  STATUS.tryInToAccept,
]

/**
 * Where the case stands, as it is told. The treatments of a full-cycle case go on side by side: one that waits for the
 * clinic comes first, above all where the laboratory waits, too.
 */
export function shownStage(order: Order): Stage {
  const newestAt = (statuses: readonly number[]) =>
    order.stages.findLast((stage) => statuses.includes(lastStatus(stage)))
  const waiting = order.info.fullCycle ? (newestAt(TO_HANDLE) ?? newestAt(ACTION_STATUS)) : undefined
  return waiting ?? newestStage(order)
}

export const statusOf = (order: Order, stage = shownStage(order)): number => order.aside ?? lastStatus(stage)

/** Sold by the laboratory's second company, which has purses and payment pages of its own. */
export const isTayuvon = ({ orderTypes }: State, { orderType, info }: Order): boolean =>
  orderTypes.remindTypes.includes(orderType) || (orderType === PRODUCT.aligner && !info.fullCycle)

export const latest = (backend: Backend, order: Order): At => ({ backend, order, stage: newestStage(order) })

/** The only way in which a status comes about. */
export function move(at: At, status: number, remark: EventRemark = {}) {
  const { backend, stage } = at
  const data = status === STATUS.submitted ? receiveData(at) : dataOf(stage)
  stage.events.push({ status, createTime: backend.clock.text(), remark: { ...data, ...remark } })
}

/** Data that arrive get a number and a name, which the later events of the stage tell too. */
function receiveData({ backend, stage: { name, images } }: At): EventRemark {
  bookPickUp(backend, images)
  return {
    // It opens pages without sign-in, and some of them make a number of it.
    dataId: randomInt(2 ** 48 - 1),
    dataName: name.replace('阶段重启', '重启资料').replace('阶段', '资料'),
    ...(images?.expressNo && parcelOf(images.expressNo)),
  }
}

function dataOf({ events }: Stage): EventRemark {
  const { dataId, dataName } = events.at(-1)?.remark ?? {}
  return dataId ? { dataId, dataName } : {}
}

/** A stage without events, for whoever has its first one at hand. */
export function addStage(
  { backend, order, stage: { orderType } }: At,
  name: string,
  records: Partial<Stage> = {},
): Stage {
  const stage: Stage = { id: backend.newId(), name, orderType, events: [], ...records }
  order.stages.push(stage)
  return stage
}

export function openStage(at: At, name: string, status: number, records?: Partial<Stage>): Stage {
  const stage = addStage(at, name, records)
  move({ ...at, stage }, status)
  return stage
}

export function newOrder(backend: Backend, clinicId: string, orderType: OrderType, userId = ''): Order {
  if (!backend.state.brands[orderType]) refuse('订单类型错误')
  const order: Order = {
    orderId: backend.clock.date().replaceAll('-', '').slice(2) + backend.newId(),
    clinicId,
    userId,
    orderType,
    createTime: backend.clock.text(),
    urgent: false,
    info: {},
    stages: [{ id: backend.newId(), name: '初诊阶段', orderType, events: [] }],
  }
  backend.state.orders.push(order)
  return order
}

export function ownOrder({ state, clinic }: Pick<Ask, 'state' | 'clinic'>, orderId: unknown): Order {
  const order = state.orders.find((one) => one.orderId === String(orderId) && one.clinicId === clinic.clinicId)
  return order ?? refuse('病例不存在')
}

/** The stage whose data have this number. */
export function ownData({ backend, clinic }: Pick<Ask, 'backend' | 'clinic'>, dataId: unknown): At {
  for (const order of backend.state.orders) {
    const stage =
      order.clinicId === clinic.clinicId &&
      order.stages.find(({ events }) => events.at(-1)?.remark.dataId === Number(dataId))
    if (stage) return { backend, order, stage }
  }
  refuse('资料不存在')
}

/** A new case is saved without naming its only stage. */
export function stageOf(order: Order, stageId: unknown): Stage {
  const stage = stageId ? order.stages.find(({ id }) => id === Number(stageId)) : order.stages[0]
  return stage ?? refuse('病例阶段不存在')
}

/** Statuses in which the laboratory waits for the clinic's data; at all others the case is in its hands. */
const open = [numbered, ...DATA_DUE, STATUS.unpaid, STATUS.roughDone, STATUS.riskToAssess]

/** Of a full-cycle case, one treatment may wait for them while another is made. */
export function checkOpen(stages: Stage[]) {
  if (!stages.some(({ events }) => open.includes(events.at(-1)?.status ?? numbered))) refuse('病例已提交，不能修改')
}

/** When the case was last sent off. */
export const submitTimeOf = ({ stages }: Order): string | undefined =>
  stages
    .flatMap(({ events }) => events)
    .findLast(({ status }) => status === STATUS.submitted || status === STATUS.unpaid)?.createTime

/** 1 first, 2 restart, 4 end of treatment, 5 try-in. */
export function stageTypeOf({ name }: Stage): number {
  if (isStage('restart', name)) return 2
  if (isStage('end', name)) return 4
  return isStage('tryIn', name) ? 5 : 1
}

/** The case joined with its patient and its brand as they are now. */
export function joined(backend: Backend, order: Order, stage = shownStage(order)) {
  const { orderId, userId, orderType, createTime, info, urgent, quick } = order
  const patient = backend.state.patients.find(({ patientId }) => patientId === info.patientId)
  const brand = brandOf(backend.state, orderType, info.brandId)
  // Children's cases are saved with the id of their series.
  const own = orderType === PRODUCT.child ? (brand as ChildBrand | undefined)?.settings?.series : undefined
  const named = own?.find((one) => typeof one === 'object' && String(one.id) === info.brandSerie)
  const series = typeof named === 'object' ? named.name : info.brandSerie
  return {
    ...info,
    orderId,
    orderType,
    status: statusOf(order, stage),
    stageName: stage.name,
    stageType: stageTypeOf(stage),
    createTime,
    urgent,
    quick,
    doctorId: userId,
    brandSerie: series,
    brandSpec: series ? { series } : undefined,
    brandName: brand?.brandName,
    thirtyBrand: brand?.brandName === PARTNER_BRAND,
    ...(patient && {
      patientName: patient.name,
      patientGender: patient.gender,
      patientBirthday: patient.birthday,
      patientAge: ageOf(backend, patient),
      avatar: patient.avatarPath,
    }),
  }
}
