import type { Cents } from '@/domain/pay/bill'
import type { BracketBrand } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { toCents } from '@/utils/money'
import { picture } from '@/utils/picture'
import { toRecord } from '@/utils/records'
import type { LabelledValue, Texts } from '@/utils/tableTypes'
import { type Id, groupBy, isNoEmpty } from '@/utils/values'

/** Letter: standard, individual or custom brackets. Digit: fixed or removable mounting. */
export const ORDER_ATTR_MAP: Texts = {
  1: '固定安装样式',
  2: '活动安装样式',
  b: '个性化托槽',
  c: '定制/舌侧托槽',
  'a-1': '标品托槽+固定安装样式',
  'b-1': '个性化托槽+固定安装样式',
  'c-1': '定制/舌侧+固定安装样式',
  'a-2': '标品托槽+活动安装样式',
  'b-2': '个性化托槽+活动安装样式',
  'c-2': '定制/舌侧+活动安装样式',
}

/** Corrected jaw (`corrDental`); appliances count their jaws differently (`DENTAL_JAW`). */
export const CORR_DENTAL_MAP: Texts = { 1: '全颌', 2: '上颌', 3: '下颌' }

export interface ToothState extends LabelledValue<string> {
  border?: string
  icon?: string
}

/** `value` names the flag that the state sets on a tooth; `reset` only clears the others. */
export const TEETH_STATUS: readonly ToothState[] = [
  { label: '正常', value: 'reset' },
  { label: '缺失', value: 'missingTooth', border: 'switch-btn_dashed' },
  { label: '拔除', value: 'exelcymosisInfo', border: 'switch-btn_border', icon: 'iconfont icon-icon_bachu' },
  { label: '不可粘接', value: 'noStickTooth', border: 'switch-btn_border', icon: 'iconfont icon-icon_bukeniantie' },
  { label: '不可移动', value: 'noMoveTooth', border: 'switch-btn_border', icon: 'iconfont icon-icon_bukeyidong' },
]

/** "up-" or "down-" and the stored segmentation, whose commas are full-width, to its picture. */
export const GUID_IMAGE: Texts = {
  'up-3-3，4-7': picture('up-3-3.png'),
  'up-1-1，2-3，4-7': picture('up-1-1.png'),
  'up-1-2，3-5，6-7': picture('up-1-2.png'),
  'up-1-3，4-5，6-7': picture('up-1-3.png'),
  'up-1-3，4-7': picture('up-1-3-4-7.png'),
  'down-3-3，4-7': picture('down-3-3.png'),
  'down-1-1，2-3，4-7': picture('down-1-1.png'),
  'down-1-2，3-5，6-7': picture('down-1-2.png'),
  'down-1-3，4-5，6-7': picture('down-1-3.png'),
  'down-1-3，4-7': picture('down-1-3-4-7.png'),
}

/** The texts of a guide's diagnosis as records; what cannot be read is empty. */
export const guideDesign = ({ orderProperty, bracketInfo, fenceInfo }: DiagnosisRecord) => ({
  orderProperty: (toRecord(orderProperty) ?? {}) as { attrType?: string; formType?: number },
  bracketInfo: (toRecord(bracketInfo) ?? {}) as { groupId?: Id; groupName?: string; price?: number },
  fenceInfo: (toRecord(fenceInfo) ?? {}) as { up?: string; down?: string },
})

/** By the digit of the style: fixed or removable mounting. */
const MOUNTING: Record<string, 'fixed' | 'floated'> = { 1: 'fixed', 2: 'floated' }
const BOTH_JAWS = 1

/** The guide with its bracket model. */
export function guidePrice(diagnosis: DiagnosisRecord, standards?: BracketBrand['standards']): Cents {
  const { orderProperty, bracketInfo } = guideDesign(diagnosis)
  const price = standards?.fence?.[MOUNTING[orderProperty.attrType?.slice(-1) ?? '']]
  return toCents(bracketInfo.price) + toCents(diagnosis.corrDental === BOTH_JAWS ? price?.full : price?.half)
}

interface Part {
  name?: string
  /** In yuan. */
  price?: number
  num?: number
}

/** Brackets that are made for one case. */
interface CustomBrackets {
  bracketType?: Part
  /** The form of the base plate on each tooth. */
  toothBasePlateForms?: (Part & { id: Id; position?: string })[]
  slotType?: Part
  /** Beyond those that come with the brackets. */
  archwireMaterials?: Part
}

export interface BracketCharge {
  title: string
  unit: string
  lines: { name?: string; num: number; price: Cents }[]
  total: Cents
}

const FREE_WIRES_EXCEEDED = '超出免费附赠弓丝条数'

/** What is charged for such brackets, section by section; what is free is left out. */
export function customBracketCharges(customBracketInfo: unknown): BracketCharge[] {
  const { bracketType, toothBasePlateForms, slotType, archwireMaterials }: CustomBrackets =
    toRecord(customBracketInfo) ?? {}
  const isLingual = bracketType?.name?.includes('舌侧')
  const forms = Object.values(groupBy(toothBasePlateForms ?? [], 'id')).map((form) => ({
    ...form[0],
    num: form.filter(({ position }) => isNoEmpty(position)).length,
  }))

  const section = (title: string, unit: string, parts: (Part | undefined)[]): BracketCharge => {
    const lines = parts
      .map(({ name, price, num = 0 } = {}) => ({ name, num, price: toCents(price) }))
      .filter(({ num, price }) => num * price > 0)
    return { title, unit, lines, total: lines.reduce((sum, { num, price }) => sum + num * price, 0) }
  }
  return [
    section('托槽收费', '颗', [bracketType]),
    section('底板收费', '颗', forms),
    section('槽沟收费', '颗', isLingual ? [slotType] : []),
    section('弓丝收费', '条', [{ ...archwireMaterials, name: FREE_WIRES_EXCEEDED }]),
  ].filter(({ lines }) => lines.length)
}
