import type { Id } from '@/utils/values'

/** What a payment is for and what it costs, in yuan but for one field. */
export interface PayRecord {
  orderInfo?: PaidOrder
  programInfo?: {
    price?: number
    processFee?: number
    urgentFee?: number
    totalSteps?: number
    minStep?: number
    maxStep?: number
    mouthShape?: string
  }
  /** A record or its JSON text. */
  produceInfo?: ProduceInfo | string
  price?: number
  /** The saved pay sheet. */
  payInfoId?: Id
  /** Of an additional production, once it is fixed. */
  payAmount?: number | ''
  /** The agreement as HTML. */
  icfTemplate?: string

  /** The saved choice of coupon, invoice, warranty, address and way to pay. A coupon of 0 is none. */
  couponId?: Id
  discountAmount?: number
  invoicing?: boolean
  paperInvoice?: boolean | number
  invoiceType?: Id
  warrantyType?: number
  defaultWarrantyType?: number
  addressId?: Id
  payType?: number | null
  /** Aligners tell it in `produceInfo`. */
  produceUrgent?: boolean
  equityPackageId?: Id
  /** In cents. */
  equityPackagePayAmount?: number

  subsDepositAmount?: number | ''
  activity?: boolean
  activityAmountPrice?: number
  activityTip?: string
  adjustDiscountAmount?: number
  /** An expert's fee that was paid already. */
  deductibleAmount?: number
  expressPayAmount?: number

  /** Instalments: offered, chosen, and whether the first one is paid. */
  isSeparate?: boolean
  separateText?: string
  period?: boolean | number
  payFlag?: number
  firstAmount?: number
  finalAmount?: number

  /** Aligners are ordered together with the payment. */
  signFinish?: boolean
  /** 4 is a report, which is not produced. */
  programType?: number
  productObj?: Record<string, unknown>
  wearCycle?: number
  produceWay?: number
  product?: { applianceType?: number; applianceNum?: number }
  activePrice?: number
  activeTotal?: number
  tbAmount?: number
  tyButtonAmount?: number
  jawPositionAmount?: number
  device?: boolean
  give?: boolean

  /** Until when the goods are kept for this payment. */
  payOverTime?: string
  /** A notice above the button. */
  tips?: string
  produceRemark?: string
  /** Of a price difference, with its lines as JSON text. */
  remark?: string
  description?: string
  isApplianceRework?: boolean
}

export interface PaidOrder {
  orderId: string
  orderType: number
  stageId?: Id
  stageName?: string
  stageType?: number
  status?: number
  brandName?: string
  brandSerie?: string
  brandSpec?: { series?: string }
  fullCycle?: number | boolean
  /** Path of its picture. */
  productImg?: string
  patientName?: string
  patientGender?: number
  patientBirthday?: string
  avatar?: string
  patientAvatar?: string
  age?: number
  warrantyEndTime?: string
  pauseTime?: string
  pauseEndTime?: string
}

/** What is produced with a payment; the prices are those of an additional production. */
export interface ProduceInfo {
  addressId?: Id | null
  orderId?: Id
  begin?: number
  end?: number
  remark?: string
  remindDate?: string
  produceUrgent?: boolean
  activeAPrice?: number
  activePrice?: number
  retainerPrice?: number
  templatePrice?: number
}

export interface Coupon {
  id: Id
  discountValue: number
  /** From which total on it can be used. */
  conditionAmount?: number
  /** Good for a first instalment too. */
  period?: boolean | number
  endTime?: string
  receiveTime?: string
  createTime?: string
}

type Product = 'stealth' | 'denture' | 'brace' | 'bracket' | 'appliance' | 'child' | 'removable'

/** Parcels to a region: for each product the fee, whether a total makes it free, and which. */
export type AreaFees = { [Field in `${Product}Fee` | `${Product}PostFree`]?: number } & {
  [Field in `is${Capitalize<Product>}`]?: boolean | number
}

/** How the clinic and this account may pay. */
export interface PaySetting {
  isBalance?: boolean
  /** The balance. */
  amount?: number
  isBalanceLocked?: boolean
  isBalanceLockedTime?: string
  isQuota?: boolean
  quotaAmount?: number
  isQuotaLocked?: boolean
  isQuotaLockedTime?: string
  /** There is a pay password. */
  isSetPwd?: boolean
  tayuvon?: boolean
}

/** What the user has decided about a payment, as it is saved. */
export interface PayBody {
  /** The saved pay sheet, where a kind asks for it under this name. */
  id?: Id | null
  payInfoId?: Id | null
  orderId?: Id
  programId?: Id | null
  produceId?: Id
  stageId?: Id
  remark: string
  payType: number | null
  invoicing: boolean
  paperInvoice: boolean
  /** 0 ordinary, 1 special. */
  invoiceType: number
  /** 0 for none, like the next one. */
  couponUserId: Id
  discountConfigId: Id
  useIntegration?: number
  activity?: boolean
  /** Pays an instalment. */
  period: boolean
  productData: GoodsLine[]
  addressId?: Id | null
  warrantyType?: number
  equityPackageId?: Id | null
  produceUrgent?: boolean
  /** JSON text of `ProduceInfo`. */
  produceInfo?: string
}

export interface GoodsLine {
  productId: Id
  specId: Id
  price: number
  num: number
  amount: number
  /** An earlier line of the same sheet. */
  id?: Id | null
}
