import { type OrderType, PRODUCT } from '@/domain/products'
import type { CasePatient, OrderExtra, OrderRecord } from '@/domain/records/order'
import { type Id, isEmpty } from '@/utils/values'
import { path, tayuline } from './areas'
import { type PageQuery, WHOLE_LIST } from './lists'
import { isRefusal } from './requst'
import { sendOnce } from './sendOnce'

/** Empty for an id under which nothing is saved yet. */
export const orderBaseInfo = ({ orderId }: { orderId: Id }) =>
  tayuline.getRecord<OrderRecord, OrderExtra>(path`/order/detail/${orderId}`, {})

export interface CaseQuery extends PageQuery {
  orderId?: string
  orderType?: Id
  brandId?: Id
  status?: Id
  keyWords?: string
  urgent?: boolean | string
  /** Saved drafts only. */
  holdBox?: boolean
  /** Restarted and reworked cases only. */
  stageRestart?: boolean
  startDate?: string
  endDate?: string
  version?: string
  total?: number
  pages?: number
}

export interface CaseRow extends CasePatient {
  status: number
  stageId?: Id
  orderStageType?: number
  /** Only drafts: 1 new case, 2 further stage, 4 end of treatment. */
  stageType?: number
  brandId?: Id
  brandName?: string
  brandSerie?: string
  fullCycle?: number | boolean
  urgent?: boolean
  createTime?: string
  /** Tooth positions; those of a bridge joined by "-". */
  dentureTeeth?: string[]
  craftsmanPackage?: boolean
  equityUrl?: string
}

interface CaseCounts {
  /** "y" and the value of a status tab. */
  statusCount?: { status: string; count: number }[]
  /** Unpaid pay sheets. */
  unpay?: number
}

export const orderList = (query: CaseQuery) => tayuline.postPage<CaseRow, CaseCounts>('/order/list4phone', query)

export const orderListprogram = (query: PageQuery) => tayuline.post('/order/list4Program', query)

export interface PlanRow {
  id?: Id
  programId?: Id
  doctorProgramName?: string
  programName?: string
  /** 4 is a report. */
  programType?: number
  /** Of its stage; in a case that combines products it is not the order's. */
  orderType?: number
  createTime?: string
}

/** A case with plans that wait for the dentist. */
export interface PlannedCase extends CasePatient {
  id: Id
  urgent?: boolean
  stageName?: string
  orderAttr?: string
  programs?: PlanRow[]
}

/** The counts go by order type. */
export const orderListprogramV2 = (query: PageQuery & { orderTypes: OrderType[]; pages?: number }) =>
  tayuline.postPage<PlannedCase, { statusCount?: Record<string, number> }>('/order/list4ProgramV2', query)

export interface DraftQuery extends PageQuery {
  /** 1 new cases, 2 further stages, 4 ends of treatment. */
  stageType: number
  clinicId?: string | null
  keyWords?: string
  orderType?: number | null
  pages?: number
}

/** The counts stand in the order of the three kinds. */
export const orderholdbox = (query: DraftQuery) =>
  tayuline.postPage<CaseRow, { statusCount?: Record<string, number> }>('/order/hold-box', {
    ...query,
    orderTypes: Object.values(PRODUCT),
  })

export const ordercancel = (orderId: Id) => tayuline.post(path`/order/cancel/${orderId}`)

async function isInBox({ orderId, stageType = 1 }: CaseRow): Promise<boolean> {
  const query = { ...WHOLE_LIST, stageType, clinicId: null, keyWords: '', orderType: null }
  return (await orderholdbox(query)).data.list.some((draft) => draft.orderId === orderId)
}

/** Whether a colleague has deleted the draft. Without an answer it counts as there. */
export async function isDeleted(draft: CaseRow): Promise<boolean> {
  const isMissing = await orderBaseInfo(draft).then(({ data }) => isEmpty(data.orderId), isRefusal)
  return isMissing && !(await isInBox(draft))
}

/** Deletes a draft. */
export const deleteDraft = (draft: CaseRow) =>
  sendOnce(`draft ${draft.orderId}`, {
    look: async () => ((await isInBox(draft)) ? [] : [{ id: 0 }]),
    send: () => ordercancel(draft.orderId),
    done: '删除成功',
  })

/** Cancels a submitted case. */
export const cancelOrder = (data: { dataId: Id; reason: string }) => tayuline.post('/order/cancelOrder', data)

export const archive = ({ orderId }: { orderId: Id }) => tayuline.post(path`/order/archive/${orderId}`)
export const unarchive = ({ orderId }: { orderId: Id }) => tayuline.post(path`/order/unarchive/${orderId}`)

export const urgent = ({ orderId }: { orderId: Id }) => tayuline.post(path`/order/updateOrderUrgent?orderId=${orderId}`)

export const createOrderNo = (orderType: OrderType) => tayuline.post<string>(path`/order/createOrderNo/${orderType}`)
