import type { AgeRule, AlignerBrand, SeriesIntroduction } from '@/domain/records/brand'

/** One series of one aligner brand. */
export interface AlignerSeries extends SeriesIntroduction {
  /** Two brands may give a series the same name. */
  formatId: string
  label: string
  brandId: number
  age: AgeRule
}

/** The series of all aligner brands in the order in which they are offered. */
export function alignerSeries(brands: AlignerBrand[]): AlignerSeries[] {
  return brands
    .flatMap(({ id, settings, seriesInt, brandRights }) =>
      (settings?.series ?? []).map((label) => ({
        ...seriesInt?.[label],
        formatId: `${label}_${id}`,
        label,
        brandId: id,
        age: brandRights?.[label]?.age ?? {},
      })),
    )
    .sort((a, b) => (a.seq ?? 0) - (b.seq ?? 0))
}
