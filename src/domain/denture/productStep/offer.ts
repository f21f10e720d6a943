import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { DentureBrand, ImplantSystem, PostCoreProduct, ProductSetting } from '@/domain/records/brand'
import { dentureAnswers, getSpecificationFormat, optionId } from '@/domain/preferences/preferFormat'
import { isEmpty } from '@/utils/values'
import { confirmDeliveryFormat } from '../confirmDelivery'
import type { ProductStep } from './step'

/** What can be ordered for the case, and what the clinic usually takes. The store `design` holds most of it. */
export interface DentureOffer {
  brand: Partial<DentureBrand>
  brands: DentureBrand[]
  seriesSettings: ProductSetting[]
  implant: ImplantSystem[]
  postCore: PostCoreProduct[]
  /** "type1" to "type6", each two names joined by ";". */
  defaultProduct: Partial<Record<string, string>>
  selSeries: string
  /** The clinic's preferences for dentures. */
  preferenceData?: { content?: Record<string, unknown> }
  /** The case belongs to the laboratory's own product line. */
  isTayu: boolean
}

const isPartner = ({ brandName }: Partial<DentureBrand>) => brandName === PARTNER_BRAND

/** Whose fees count. The partner sells crowns alone: in the own line all else is the laboratory's. */
export function brandOf({ brand, brands, isTayu }: DentureOffer, brandId?: number): Partial<DentureBrand> {
  const maker = brands.find(({ id }) => id === brandId)
  const own = isTayu && isPartner(brand) ? brands.find((one) => !isPartner(one)) : undefined
  return maker ?? own ?? brand
}

/** The design requirement that a new crown starts with. */
export const defaultSpecification = ({ preferenceData }: DentureOffer): string | null =>
  getSpecificationFormat(preferenceData ?? {}) || null

const preferencesOf = ({ preferenceData }: DentureOffer) => dentureAnswers(preferenceData ?? {})

/** Whether the clinic lets dentures be made without seeing a plan first. */
export function prefersDirect(offer: DentureOffer): boolean {
  const answer = preferencesOf(offer)[7]
  return isEmpty(answer) || optionId(answer) !== '0'
}

export const preferredDelivery = (
  { tableData, explantData }: Pick<ProductStep, 'tableData' | 'explantData'>,
  offer: DentureOffer,
): 0 | 1 => confirmDeliveryFormat({}, { content: preferencesOf(offer) }, '', tableData, explantData)
