import type { AlignerBrand, Brand, SeriesRights } from '@/domain/records/brand'

/** What a case of this series may use. */
export function rightsOf(brand: Brand | undefined, series: string): SeriesRights {
  return (brand as AlignerBrand | undefined)?.brandRights?.[series] ?? {}
}
