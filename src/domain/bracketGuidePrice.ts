import type { Cents } from '@/domain/pay/bill'
import type { BracketBrand } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { toCents } from '@/utils/money'
import { toRecord } from '@/utils/records'
import { type Id, groupBy, isNoEmpty } from '@/utils/values'

/** The texts of a guide's diagnosis as records; what cannot be read is empty. */
export const guideDesign = ({ orderProperty, bracketInfo, fenceInfo }: DiagnosisRecord) => ({
  orderProperty: (toRecord(orderProperty) ?? {}) as { attrName?: string; attrType?: string; formType?: number },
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

interface BracketCharge {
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
