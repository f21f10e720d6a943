import type { ApplianceLine, ChildProduct } from '@/domain/records/diagnosis'
import type { ImageRecord } from '@/domain/records/image'
import type { CycleOrder } from '@/domain/schedule'
import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'

export const fullCycleStages = (orderId: Id) =>
  tayuline.postList<CycleOrder>(path`/stealth-order/fullCycleStages/${orderId}`)

export interface CycleTreatment {
  orderType: number
  num?: number
  /** Pieces that may still be made; without it there is no limit. */
  surplus?: number
  /** Under way. */
  isTreatment: boolean
}

export const getCycleServiceContent = (orderId: Id) =>
  tayuline.postList<CycleTreatment>(path`/stealth-order/treatmentContent/${orderId}`)

export interface CycleProduction {
  orderType: number
  type?: number
  stageId?: Id
  stageName?: string
  beginStep?: number
  endStep?: number
  num?: number
  remark?: string
  expressNo?: string
  rework?: boolean
  createTime?: string
  /** JSON text: a list with `id`, `productName` or `name`, `specCode` and `num`. */
  produceContent?: string
}

export const productContent = (orderId: Id) =>
  tayuline.postList<CycleProduction>(path`/stealth-order/productContent/${orderId}`)

export interface CyclePlacement {
  productInfo?: { orderType: string; applianceProduct?: ApplianceLine[]; childProduct?: ChildProduct[] }[]
  /** False while an appliance is made but not shipped. */
  applianceFinish?: boolean
  guideMandible?: { isEnabled?: boolean; isGuideEnabled?: boolean; GMFModel?: boolean }
}

export const getCyclePlaceInfo = (orderId: Id) =>
  tayuline.getRecord<CyclePlacement>(path`/stealth-order/findInfo?orderId=${orderId}`)

/** Production of one of the treatments; aligners and appliances come with photos and models. */
export interface CycleProductionOrder extends CycleTreatment, Omit<ImageRecord, 'orderId'> {
  orderId: Id
  applianceProduct: ApplianceLine[]
  childProduct: ChildProduct[]
  hasImage?: null
  tayuBuckle?: number
  /** 1: without a look at the 3D plan. */
  programReview?: number
  produceAddressId?: Id
}

export const cyclePlaceOrder = (data: CycleProductionOrder) => tayuline.post('/stealth-order/placeOrder', data)

export interface CycleReport {
  report?: { remark?: string; pdfUrl?: string }
  /** 0 waits for the dentist. */
  auditStatus?: number
}

export const getCycleReport = (orderId: Id, programId: Id) =>
  tayuline.postRecord<CycleReport>(path`/stealth-order/getReport/${orderId}/${programId}`)

export const cycleDoctorAuditSuccess = (data: { programId: Id }) => tayuline.post('/stealth-order/doctor-audit', data)

/** Pictures are joined by ";". */
export const cycleDoctorAudiFail = (data: { programId: Id; content: string; images: string }) =>
  tayuline.post('/stealth-order/change-plan', data)

/** 0: go on and accept the reported risk, 1: new material will come. */
export const cycleHandleReportQc = (decision: 0 | 1, programId: Id) =>
  tayuline.post(path`/stealth-order/handleReportQc/${decision}/${programId}`)
