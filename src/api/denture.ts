import type { ColorConfig } from '@/domain/denture/shades'
import type { OrderType } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import type { DentureRequirement } from '@/domain/records/requirement'
import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'
import type { PageQuery } from './lists'

export const getOrderId = () => tayuline.post<string>('/denture-order/getOrderId')

/** A case that was ordered by a photo of the paper form. */
export interface QuickCase {
  orderId: string
  createTime: string
  status: number
  stealthImageInfo?: ImageRecord
}

export const getQuickOrder = (query: PageQuery & { orderType: OrderType; total?: number }) =>
  tayuline.postPage<QuickCase>('/denture-order/list', query)

export const saveQuickOrder = (data: ImageRecord & { isQuick: boolean }) =>
  tayuline.post('/denture-order/quickOrder', data)

export const toothColorConfig = () => tayuline.postRecord<ColorConfig>('/denture-order/color-config')

/** A list without entries may be missing, and all of them for a case that was ordered by a photo. */
export const dentureListPosition = ({ orderId }: { orderId: Id }) =>
  tayuline.postRecord<Pick<DentureRequirement, 'dentures' | 'implants' | 'postCore'>>(
    path`/denture-order/listPosition/${orderId}`,
  )

export const dentureorderpositions = ({ orderId }: { orderId: Id }) =>
  tayuline.post(path`/denture-order/positions/${orderId}`)

/** The chosen abutments: a list as JSON text, and pictures joined by ",". */
export const dentureorderanalog = ({ dataId }: { dataId: Id }) =>
  tayuline.getRecord<{ content?: string; images?: string }>(path`/denture-order/analog/${dataId}`)

export interface AbutmentVerdict {
  dataId: Id
  auditStatus: Id | boolean
  feedbackImages?: string
  feedbackReason?: string
}

export const dentureorderanalogaudit = (data: AbutmentVerdict) => tayuline.post('/denture-order/analog-audit', data)

/** The dentist accepts a product, or sends it back with the record of the rework. */
export interface Acceptance {
  checkStatus: boolean
  imageInfo: ImageRecord & { orderId: string }
}

export const dentureordercheck = (data: Acceptance) =>
  tayuline.post(path`/denture-order/check/${data.imageInfo.orderId}`, data)

/** Whether a rework may be asked for, with the reason why not; one level deeper than that of appliances. */
export const showRework = (orderId: Id) =>
  tayuline.post<{ data?: boolean; extra?: { tips?: string } }>(path`/denture-order/showRework/${orderId}`)

/** Reasons by group. */
export const getReworkReason = () => tayuline.get<Record<string, string[]>>('/denture-order/rework-reason')

export const afterSaleRework = (data: { orderId: Id; imageInfo: ImageRecord }) =>
  tayuline.post('/denture-order/afterSaleRework', data)

export interface TryOnFeedback {
  checkStatus: true
  produceRemark: string
  /** 1 from a new model, 0 from the earlier one. */
  feedbackType: number
  imageInfo: { [Field in keyof ImageRecord]: ImageRecord[Field] | null }
}

export const tryOnFeedback = (data: TryOnFeedback, orderId: Id) =>
  tayuline.post(path`/denture-order/tryOn/feedback/${orderId}`, data)
