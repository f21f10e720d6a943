import type { Id } from '@/utils/values'
import type { ApplianceAccessory, ApplianceProduct, TrayColor } from './brand'
import type { ReworkReason } from './requirement'

/** One removable appliance of a case. */
export interface ApplianceLine extends Omit<ApplianceProduct, 'enable' | 'series' | 'appliType'> {
  /** 0 upper, 1 lower, 2 both. */
  dentalJaw?: number | null
  rubberTrayColor?: Pick<TrayColor, 'name' | 'colorImg'> & { id?: Id }
  /** 0 none, 1 as the technician sees fit, 2 those of the list. */
  accessory?: number | null
  accessoryList?: (Omit<ApplianceAccessory, 'enable' | 'series'> & { num: number })[]
  /** 0 high, 1 level, 2 low. */
  tracAngle?: number
  /** Set by the laboratory in a rework. */
  accessoryNewList?: { name: string; num: number; price?: number }[]
  reworkNewItem?: { reason: string; amount?: number }[]
  reworkItem?: ReworkReason[]
  checked?: boolean
}

/** What the dentist has found and asks for; each kind of case fills its own fields. */
export interface DiagnosisRecord<Info = Record<string, unknown>> {
  orderId?: string
  stageId?: Id
  /** Aligner cases, and the forms of later stages. */
  diagnosisInfo?: Info
  /** Children: JSON text. */
  childCorrect?: string
  /** In a full-cycle case: what is made for the child. */
  childProduct?: ChildProduct[]

  /** Appliances: 1 produce at once, 0 show the 3D plan first. */
  programReview?: number
  applianceProduct?: ApplianceLine[]
  remark?: string

  /** Bracket guides: 1 both jaws, 2 upper, 3 lower; the others are JSON texts. */
  corrDental?: number
  orderProperty?: string
  bracketInfo?: string
  fenceInfo?: string
  toothInfo?: string
  customBracketInfo?: string
}

/** A ready-made training appliance for children. */
export interface ChildProduct {
  id: Id
  productName: string
  specName?: string
  specCode?: string
  /** Pictures joined by ";". */
  image?: string
  /** Type "0" is a text, any other the full address of a picture. */
  parameterParams?: { parameterName: string; parameterType: string; parameterValue: string }[]
  num?: number
}
