import type { ApplianceLine } from '@/domain/records/diagnosis'
import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import type { FormCase } from '@/domain/records/order'
import type { ReworkReason } from '@/domain/records/requirement'
import type { Id } from '@/utils/values'
import { optional, path, tayuline } from './areas'
import type { WarrantyCard } from './stage'

/** The appliances that can be reworked. */
export const getApplianceReworkProdInfo = (orderId: Id, stageId?: Id | null, afterSale?: boolean) =>
  tayuline.getRecord<{ applianceProduct?: ApplianceLine[] }>(
    path`/appliance/productInfo/${orderId}` + optional(stageId) + (afterSale === true ? '?afterSale=true' : ''),
  )

export const getReworkReasonList = (orderId: Id, productId: Id, stageId?: Id | null) =>
  tayuline.getList<ReworkReason>(path`/appliance/open/reworkItem/${orderId}/${productId}` + optional(stageId))

/** The product is accepted; or not, and comes with what is to be made again. */
export interface ApplianceVerdict {
  checkStatus: boolean
  stageId?: Id | null
  diagnosisInfo?: { applianceProduct: ApplianceLine[]; remark: string }
  imageInfo?: ImageRecord
}

export const orderRework = (data: ApplianceVerdict, orderId: Id) =>
  tayuline.post(path`/appliance/rework/${orderId}`, data)

/** A restoration in a rework; both reason lists are JSON texts. */
export interface ReworkedDenture {
  missingToothPosition?: number[]
  baseToothPosition?: number[]
  /** 1 upper. */
  jawType?: number
  reworkItem?: string
  reworkNewItem?: string
}

/** What the laboratory will rework, and what it asks for that. */
export interface ReworkForm {
  /** 0 cancelled, 1 to be paid, 2 paid. */
  verifyStatus: number
  payInfoId?: number
  orderInfo: FormCase
  applianceReworkResult?: (ApplianceLine & { remark?: string })[]
  removableReworkResult?: ReworkedDenture[]
  imageInfo?: {
    upRestoreDesign?: number
    downRestoreDesign?: number
    upRestoreDesignGroup?: DesignGroup[]
    downRestoreDesignGroup?: DesignGroup[]
  }
}

/** Open to people who are not signed in. */
export const getReworkConfirmForm = (dataId: Id) => tayuline.get<ReworkForm>(path`/appliance/open/verify/${dataId}`)

export const showApplianceSaleRework = (orderId: Id) =>
  tayuline.post<boolean, { tips?: string }>(path`/appliance/showRework/${orderId}`)

export const getApplianceWarranty = (orderId: Id) =>
  tayuline.post<WarrantyCard>(path`/appliance/showWarrantyInfo/${orderId}`)
