import { DATE_TIME } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { type Id, deepClone, isNoEmpty } from '@/utils/values'

/** What the groups read of a progress event; events come newest first. */
interface EventFields {
  status?: number
  createTime?: string
  remark?: {
    programId?: Id
    produceId?: Id
    end?: number
    modelQcResult?: number
    qcResult?: number
    qcStatus?: number
    defectList?: unknown[]
  }
}

/** Stands below the first stage's payments: when the order was created. */
interface OrderCreated {
  status: 'orderCreated'
  createTime: string
}

/** Stands above the event that tells of a model with defects. */
interface ModelCheck {
  isModelQc: true
  createTime: string
  remark: Omit<NonNullable<EventFields['remark']>, 'produceId' | 'end'>
}

export function filterByStatus<Event extends EventFields>(events: Event[] = [], statuses: number[] = []): Event[] {
  return events.filter(({ status }) => status !== undefined && statuses.includes(status))
}

/** The events of those plans of which one has this status. */
export function ofPlansWith<Event extends EventFields>(status: number, events: Event[], statuses: number[]): Event[] {
  const plans = filterByStatus(events, [status]).map(({ remark }) => remark?.programId)
  return filterByStatus(events, statuses).filter(
    ({ remark }) => isNoEmpty(remark?.programId) && plans.includes(remark?.programId),
  )
}

export function firstStepPayment<Event extends EventFields>(
  events: Event[] = [],
  statuses: number[] = [],
  orderTime = '',
  /** Newest first. */
  stages: { id?: Id }[] = [],
  currentStage: { id?: Id } = {},
): (Event | OrderCreated)[] {
  const payments = filterByStatus(events, statuses)
  if (!payments.length || !stages.length || stages.at(-1)!.id !== currentStage.id) return payments
  return [...payments, { status: 'orderCreated', createTime: payments.at(-1)!.createTime || orderTime }]
}

/** The events of the fallback statuses count only while there is none of the primary ones. */
export function getDesignInfo<Event extends EventFields>(
  events: Event[] = [],
  primary: number[] = [],
  fallback: number[] = [],
): Event[] {
  const designs = filterByStatus(events, primary)
  return designs.length ? deepClone(designs) : filterByStatus(events, fallback)
}

/** Groups stand in the order in which their ids first appear. */
function groupById<Event extends EventFields>(events: Event[], key: 'programId' | 'produceId'): Event[][] {
  const groups = new Map<unknown, Event[]>()
  for (const event of events) {
    const id = event.remark?.[key]
    groups.set(id, [...(groups.get(id) ?? []), event])
  }
  return [...groups.values()]
}

const DEFECTIVE = 2

function modelCheck({ createTime, remark }: EventFields): ModelCheck {
  const { defectList, modelQcResult, qcResult, qcStatus, programId } = remark ?? {}
  return {
    isModelQc: true,
    createTime: labTime(createTime || undefined)
      .add(1, 'second')
      .format(DATE_TIME),
    remark: { defectList: defectList ?? [], modelQcResult, qcResult, qcStatus, programId },
  }
}

/** One group for each treatment plan. */
export function groupReviewData<Event extends EventFields>(
  events: Event[],
  statuses: number[] = [],
): (Event | ModelCheck)[][] {
  return groupById(filterByStatus(events, statuses), 'programId').map((group) => {
    const at = group.findIndex(({ remark }) => remark?.modelQcResult === DEFECTIVE)
    return at < 0 ? group : [...group.slice(0, at), modelCheck(group[at]), ...group.slice(at)]
  })
}

/** One group for each production batch, the one with the latest steps first. */
export function groupPlaceOrderData<Event extends EventFields>(events: Event[], statuses: number[] = []): Event[][] {
  const end = ([first]: Event[]) => Number(first.remark?.end) || 0
  return groupById(filterByStatus(events, statuses), 'produceId').sort((a, b) => end(b) - end(a))
}

interface CycleStage {
  stageId: Id
  name: string
}

/** One of the treatments that a full-cycle case combines. */
export interface CycleOrder {
  /** -1: the treatment plan and its reports. */
  orderType: number
  name?: string
  stageId?: Id
  imagePathId?: string
  stealthStage?: CycleStage[]
  applianceProduct?: { productName: string; applianceStage?: CycleStage[] }[]
}

export type NamedStage = CycleStage & { id: number; merName: string }

const newestFirst = <Item>(list?: Item[]) => [...(list ?? [])].reverse()

function cycleStages({ applianceProduct, stealthStage }: CycleOrder): NamedStage[] {
  const named = (stage: CycleStage, merName: string) => ({ ...stage, merName, id: Number(stage.stageId) })
  return [
    ...newestFirst(applianceProduct).flatMap(({ productName, applianceStage }) =>
      newestFirst(applianceStage).map((stage) => named(stage, `${productName}-${stage.name}`)),
    ),
    ...newestFirst(stealthStage).map((stage) => named(stage, stage.name)),
  ]
}

/** The treatments of a full-cycle case, newest first, each with the `list` of its stages. */
export function cycleStageFormat<Order extends CycleOrder>(
  orders: Order[],
  orderTypeText: Record<Id, string>,
): (Order & { list: NamedStage[] })[] {
  return newestFirst(deepClone(orders)).map((order) => ({
    ...order,
    name: order.name || orderTypeText[order.orderType],
    list: cycleStages(order),
  }))
}

interface Accessory {
  name: string
  num: Id
}

interface ProductionAccessories {
  accessoryList?: Accessory[] | null
  accessoryNewList?: Accessory[] | null
}

export function renderAccessoryText({ accessoryList, accessoryNewList }: ProductionAccessories = {}): string {
  const text = (label: string, list?: Accessory[] | null) =>
    list?.length ? `（${label}：${list.map(({ name, num }) => `${name}×${num}`).join('、')}）` : ''
  return text('配件', accessoryList) + text('新增配件', accessoryNewList)
}
