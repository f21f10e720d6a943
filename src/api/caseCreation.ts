import { getStorage } from '@/host'
import type { ApplianceCatalogue, Brand } from '@/domain/records/brand'
import type { ChildProduct, DiagnosisRecord } from '@/domain/records/diagnosis'
import type { ImageRecord, StoredFile } from '@/domain/records/image'
import { sharedAnswer } from '@/utils/sharedAnswer'
import { type Id, isEmpty } from '@/utils/values'
import { optional, path, tayuline } from './areas'
import type { StageKey } from './stage'

export interface OrderTypeName {
  code: number
  name: string
}

export const getShowOrderList = sharedAnswer(() =>
  tayuline.getList<OrderTypeName, { quickOrder?: boolean; remindTypes?: number[] }>('/order/open/order/name'),
)

interface BrandExtra {
  /** Of dentures: 1 crowns, 2 implants, 3 post-cores. */
  dentureType?: number[]
  /** Of appliances: production may start without a 3D plan. */
  directProduceShow?: boolean
}

export const brandList = <Type extends number>({ orderType, brandId }: { orderType: Type; brandId?: Id }) =>
  tayuline.getList<Brand<Type>, BrandExtra>(path`/brand/list/${orderType}` + optional(brandId))

export const applianceProduct = () =>
  tayuline.getList<ApplianceCatalogue & { brandId: number }>('/brand/applianceProduct')

export const childProduct = () => tayuline.getList<ChildProduct>('/brand/childProduct')

export interface BaseInfo extends StageKey {
  orderType: number
  patientId?: string
  brandId?: Id
  brandSerie?: string
  stageType?: number
  type?: number
  doctorName?: string
  doctorMobile?: string
  lqgStatus?: boolean
}

export interface SavedCase {
  orderId: string
  patientId?: string
}

/** Returns the saved case, or its id alone. */
export const saveBaseInfo = (info: BaseInfo) => tayuline.post<SavedCase | string>('/order/save', info)

export const saveBaseInfoNew = (data: object) => tayuline.post('/order/saveInfoNew', data)

/** Empty where nothing is saved; a form of a later stage names its own record. */
export const diagnosticDetail = <Info = Record<string, unknown>>({ orderId, stageId }: StageKey) =>
  tayuline.getRecord<DiagnosisRecord<Info>, { paid?: boolean }>(
    path`/stealth-order/diagnosis/${orderId}` + optional(stageId),
  )

/** The record as it is sent: `diagnosisInfo` is JSON text. */
export interface DiagnosisBody extends Omit<DiagnosisRecord<string>, keyof StageKey>, StageKey {
  batch?: string
  /** The answers are complete. */
  checkFill?: boolean
}

export const saveInfo = (data: DiagnosisBody) => tayuline.post('/stealth-order/diagnosis/save', data)

/** Empty where nothing is saved. */
export const imageDetail = ({ orderId, stageId }: StageKey) =>
  tayuline.getRecord<ImageRecord>(path`/image/image/${orderId}` + optional(stageId))

export const imageSave = (data: ImageRecord) => tayuline.post<ImageRecord>('/image/image/save', data)

/** A photo's place in the case, with how sure that is. */
export interface SortedPhoto {
  type: string
  score: Id
  version: string
}

/** Refusals reach the caller. */
export const smartSorting = (photos: Pick<StoredFile, 'url' | 'version'>[]) =>
  tayuline.postList<SortedPhoto>('/image/smart-sorting', photos, 'all')

export const submitImageInfo = (data: ImageRecord) => tayuline.post('/stealth-order/submitImageInfo', data)

interface TempKey {
  orderId: Id
  code: string
}

/** What a step has parked while a web page was open; uploaded model files stand in `imageInfoList`. */
export const queryOrderTemp = <Step = ImageRecord>({ orderId, code }: TempKey) =>
  tayuline.get<Step>(path`/order/temp-g?orderId=${orderId}&code=${code}`)

/** Returns the code under which the step is kept. */
export const saveOrderTemp = <Step extends { orderId: Id }>(step: Step) =>
  tayuline.post<string>(path`/order/temp-s/${step.orderId}`, step)

export const queryRemoveDentureTemp = ({ orderId, code }: TempKey) =>
  tayuline.get<ImageRecord>(path`/removable/temp-g?orderId=${orderId}&code=${code}`)

export const saveRemoveDentureTemp = (step: ImageRecord) => tayuline.post<string>('/removable/temp-s', step)

interface Submission {
  orderId: Id
  stageId?: Id | null
  urgent: boolean
  equityPackageId?: Id | null
}

export function orderSubmit({ orderId, stageId, urgent, equityPackageId }: Submission) {
  const source = getStorage('isPexStart') ? 3 : 1
  const equity = isEmpty(equityPackageId) ? '' : path`&equityPackageId=${equityPackageId}`
  return tayuline.post<unknown, { tayuvon?: boolean }>(
    path`/order/submit/${orderId}` + optional(stageId) + path`?urgent=${urgent}&source=${source}` + equity,
  )
}

export interface EquityPackage {
  id: Id
  name: string
  /** In yuan. */
  price: number
  description?: string
  /** Pictures joined by ","; the second one explains the package. */
  imageUrl?: string
}

export const equityPackage = (orderId: Id) =>
  tayuline.getList<EquityPackage>(path`/order-pay-info/equity-packages/${orderId}`)

export const applianceDoctorAudit = (programId: Id, verdict: { auditStatus: number; reason?: string }) =>
  tayuline.post(path`/appliance/doctorAudit/${programId}`, verdict)

export const getPolicy = () => tayuline.post('/obs/getPolicy')
export const getTempSign = () => tayuline.post('/obs/getTempSign')
