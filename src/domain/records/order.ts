import type { FactoryAddress } from '@/domain/order/factory'
import type { Id } from '@/utils/values'

/** A case as its detail request answers it; empty for an id under which nothing is saved yet. */
export interface OrderRecord {
  orderId: string
  orderType: number
  status: number
  lastStatus?: number
  /** The current stage. */
  stageId?: Id
  stageName?: string
  stageType?: number
  createTime?: string
  firstPayTime?: string
  urgent?: boolean

  brandId?: number
  brandName?: string
  /** May hold the texts "undefined" and "null". */
  brandSerie?: string
  brandSpec?: { series?: string }
  /** Of an outside brand, whose series is not shown. */
  thirtyBrand?: boolean
  factoryId?: Id
  orderAttr?: string

  patientId?: string
  patientName?: string
  /** 0 male, 1 female, 2 not given. */
  patientGender?: number
  patientBirthday?: string
  patientAge?: number
  age?: number
  avatar?: string
  patientAvatar?: string
  doctorId?: Id
  doctorName?: string
  doctorMobile?: string

  warrantyTime?: string
  warrantyEndTime?: string
  warrantyDay?: number
  pauseTime?: string
  pauseEndTime?: string

  /** Several combined treatments in one aligner case. */
  fullCycle?: number | boolean
  /** 1: paid by instalments. */
  period?: number
  /** 1: paid in full. */
  fullPay?: number
  /** Chosen with the first stage; later ones can't change them. */
  mebrane?: number | boolean
  tayuBuckle?: number | boolean
  lqgStatus?: boolean
  expertSupport?: boolean
  craftsmanPackage?: boolean
  /** The models are still to be mailed. */
  isShowPost?: boolean
  /** Badge counts: production questions, unpaid sheets, batches. */
  noBack?: number
  noPay?: number
  produceCount?: number
}

export interface OrderExtra {
  paid?: boolean
  /** The clinic buys from the laboratory's second brand. */
  tayuvon?: boolean
  canUpgradeSeries?: boolean
  /** Pictures joined by ",". */
  equityUrl?: string
  equityPackageId?: Id
  /** Of the factory that makes the case. */
  kdAddress?: FactoryAddress
}

/** The patient as lists of cases show him. */
export interface CasePatient {
  orderId: string
  orderType: number
  patientName: string
  gender?: number
  birthday?: string
  age?: number
  avatar?: string
}

/** The case behind a form that is open to people who are not signed in. */
export interface FormCase {
  orderId: string
  orderType: number
  patientName?: string
  patientBirthday?: string
  patientGender?: number
  /** It belongs to the account that asks. */
  isControl?: boolean
}
