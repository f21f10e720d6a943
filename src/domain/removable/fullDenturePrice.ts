import { toCents, toYuan } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { FULL_DENTURE_TOOTH_NUM } from './fullDenture'
import { type ColoredGroup, chargeableColorNum } from './fullDentureColor'

type Amount = number | string | null

interface PricedAccessory {
  price?: Amount
  num?: Amount
}

/** The restoration of a jaw. Prices are in yuan. */
export interface DentureGroup extends ColoredGroup {
  material?: {
    support?: { price?: Amount; productType?: number } | null
    /** The price is for one tooth. */
    artificialTooth?: { teethNum?: Amount; price?: Amount } | null
    precisionAccessory?: PricedAccessory[] | null
    otherAccessory?: PricedAccessory[] | null
  } | null
  snapringDesign?: Record<string, unknown> | null
  missingWithRepair?: unknown[] | null
}

export function fullDentureToothNum(group?: DentureGroup | null): number {
  const { missingWithRepair, material } = group ?? {}
  return missingWithRepair?.length || Number(material?.artificialTooth?.teethNum) || FULL_DENTURE_TOOTH_NUM
}

export function isFullDentureGroup(group?: DentureGroup | null): boolean {
  return group?.material?.support?.productType === 1 || !isEmpty(group?.teethColor)
}

export function snapPrice(group?: DentureGroup | null): number {
  const clasps = Object.values(group?.snapringDesign ?? {}) as ({ snapPrice?: Amount } | null)[]
  return toYuan(clasps.reduce((sum, clasp) => sum + toCents(clasp?.snapPrice), 0))
}

function precisionAccessoryPrice(accessories?: PricedAccessory[] | null): number {
  return toYuan((accessories ?? []).reduce((sum, { price, num }) => sum + toCents(price) * (Number(num) || 0), 0))
}

const otherAccessoryPrice = precisionAccessoryPrice

function groupCents(group: DentureGroup, colorPrice: Amount | undefined, defaultNum: number): number {
  const { support, artificialTooth, precisionAccessory, otherAccessory } = group.material ?? {}
  const teeth = Number(artificialTooth?.teethNum) || defaultNum
  return (
    toCents(snapPrice(group)) +
    toCents(support?.price) +
    toCents(precisionAccessoryPrice(precisionAccessory)) +
    toCents(otherAccessoryPrice(otherAccessory)) +
    toCents(colorPrice) * chargeableColorNum(group, teeth) +
    toCents(artificialTooth?.price) * teeth
  )
}

/** All that a restoration costs; 0 for a record that can't be read. */
export function dentureGroupTotal(group: DentureGroup, colorPrice?: Amount, defaultNum = 0): number {
  try {
    return toYuan(groupCents(group, colorPrice, defaultNum))
  } catch {
    return 0
  }
}
