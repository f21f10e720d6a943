import type { DentureBrand, ImplantSystem, PostCoreProduct, ProductSetting } from '@/domain/records/brand'

/** What can be ordered for the case, and what the clinic usually takes. The store `design` holds most of it. */
export interface DentureOffer {
  brand: Partial<DentureBrand>
  seriesSettings: ProductSetting[]
  implant: ImplantSystem[]
  postCore: PostCoreProduct[]
  /** "type1" to "type6", each two names joined by ";". */
  defaultProduct: Partial<Record<string, string>>
  selSeries: string
  /** The clinic's preferences for dentures. */
  preferenceData?: { content?: Record<string, unknown> | null } | null
  /** The case belongs to the laboratory's own product line. */
  isTayu: boolean
}
