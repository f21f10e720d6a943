import { type OrderType, PRODUCT, PRODUCTS } from '@/domain/products'
import { picture } from '@/utils/picture'
import { PARTNER_BRAND } from './partnerBrand'

/** One way into a case wizard, as the home tab offers it. */
export interface CaseEntry {
  name: string
  slogan: string
  drawing: string
  /** The order type that the entry creates. */
  type: number
}

/** The partner brand's fixed denture; a list that offers it puts it in itself. */
export const partnerDenture: CaseEntry = {
  name: PARTNER_BRAND,
  slogan: '高强通透\n自然美观',
  drawing: picture('products/bridge.svg'),
  type: 2.5,
}

function entryOf(type: OrderType): CaseEntry {
  const { name, slogan, drawing } = PRODUCTS[type]
  return { name, slogan, drawing: picture(drawing), type }
}

/** The partner brand's denture stands behind the laboratory's own, unless it has a place already. */
const withPartner = (types: number[]) =>
  types.includes(partnerDenture.type)
    ? types
    : types.flatMap((type) => (type === PRODUCT.denture ? [type, partnerDenture.type] : [type]))

/** The kinds of cases in the employee's order, under the names that the back-end gives them. */
export function caseEntries(orderNum: string, names: Record<string, string>): CaseEntry[] {
  const chosen = orderNum.split(',').filter(Boolean).map(Number)
  return withPartner(chosen.length ? chosen : Object.values(PRODUCT)).flatMap((type) => {
    if (type === partnerDenture.type) return [partnerDenture]
    if (!(type in PRODUCTS)) return []
    const entry = entryOf(type as OrderType)
    return [{ ...entry, name: names[type] ?? entry.name }]
  })
}
