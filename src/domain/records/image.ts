import type { Id } from '@/utils/values'
import type { ArtificialTooth, DentureSupport } from './brand'

/** A stored photo, model file or recording. */
export interface StoredFile {
  /** Its key in the object store. */
  url: string
  version?: string
  /** What it shows, such as "faceSmile", "other" or "fileMaxilla". */
  photoName: string
  initName?: string
}

/** How the models of a case reach the laboratory. */
export interface ModelFields {
  /** Models are mailed. */
  postModel?: boolean | null
  /** 1 courier pick-up, 2 mailed together with others. */
  expressType?: number | null
  expressStartTime?: string | null
  expressEndTime?: string | null
  /** "1" once a waybill is on record. */
  expressStatus?: string
  expressNo?: string
  /** Joins the pick-up that another case has booked. */
  isCollect?: boolean
  addressId?: Id
  /** JSON text: enclosure to its count. */
  accessory?: string | null
  modelChecked?: number[]
  /** 1 a new model, 0 the earlier one. */
  modelRework?: number | null
  /** JSON texts of scan orders: the case's own, after the jaw rebuild, of the target bite. */
  scanOrderInfo?: string
  scanOrderInfo_GMF?: string
  scanOrderInfo_Target?: string
  guideMandible?: boolean
  /** 1 supplied, 2 none. */
  modelTarget?: number | null
  oldModel?: number | null
}

/** Photos, models, mailing and, but for aligners and children, the products of a case or stage. */
export interface ImageRecord extends ModelFields {
  orderId?: string | null
  stageId?: Id | null
  imageInfoList?: StoredFile[]
  imagePathId?: string
  /** The back-end's own; aligner cases send it back. */
  fileList?: StoredFile[]
  /** The dentist's words, then "●扫描杆品牌：" with the brand and "●". */
  produceRemark?: string
  /** JSON text of the products; for retainers "requirement;thickness". */
  produceRequirement?: string
  produceInfo?: { upSteps?: number; downSteps?: number }

  /** Fixed dentures. JSON text. */
  dentureInfo?: string
  /** Produced without the dentist seeing the 3D plan. */
  dentureProgramDecision?: boolean | null
  /** 1: the dentist confirms before the shipping. */
  confirmDelivery?: number | null
  postSubs?: boolean | null
  paperProduct?: string
  /** Rework; the positions as JSON text. */
  reworkPosition?: string
  reworkReason?: string
  reworkImages?: StoredFile[]
  /** Of removable dentures: other reasons. */
  remark?: string

  /** Removable dentures. */
  orderProperty?: number
  tryOnBracket?: boolean | null
  trayRequire?: TrayRequirement | null
  missingWithoutRepair?: number[]
  /** 0: one design for the jaw, 1: several restorations. */
  upRestoreDesign?: number
  downRestoreDesign?: number
  upRestoreDesignGroup?: DesignGroup[]
  downRestoreDesignGroup?: DesignGroup[]
  otherImages?: string[]
  allMissingTooth?: number[]
  allAbutmentTooth?: number[]
}

export interface TrayRequirement {
  designRequire: number
  material: string | null
  handleDesign: number | null
  modulo: number | null
  waxRim: number | null
}

/** Design of one restoration of a removable denture; maps go by tooth number, prices are in yuan. */
export interface DesignGroup {
  missingWithRepair: number[]
  abutmentTooth: number[]
  missingColor?: Record<string, string>
  snapringDesign?: Record<string, { type: number; snapring?: string; snapPrice?: number }> | null
  abutmentLoose?: Record<string, string> | null
  supportDesign?: Record<string, string> | null
  connector?: number | null
  material?: {
    support?: (DentureSupport & Record<string, unknown>) | null
    artificialTooth?: (ArtificialTooth & { teethNum?: number }) | null
    precisionAccessory?: CountedAccessory[]
    otherAccessory?: CountedAccessory[]
  }
  /** Design picture in the object store. */
  image?: string
  teethColor?: string
  labels?: unknown[]
  urpdPlan?: string
  teethCode?: string
  hasCustom?: boolean
}

interface CountedAccessory {
  id: Id
  product: string
  num: number
  price: number
}
