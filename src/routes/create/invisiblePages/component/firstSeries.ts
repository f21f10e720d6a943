import type { QuickChoice } from '@/common/caseEntry/quickChoice'
import { type SeriesRecord, seriesName } from '@/common/series/seriesRecord'
import type { AlignerBrand } from '@/domain/records/brand'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'

export interface ChosenSeries {
  series: string
  brandId: number
}

interface Known {
  /** The saved case, if there is one. */
  order?: Partial<OrderRecord>
  stored: SeriesRecord
  quick?: QuickChoice
}

/** The series that the step opens with: that of the case, that of an earlier visit, or that of the product introduction. */
export function firstSeries(brands: AlignerBrand[], { order, stored, quick }: Known): ChosenSeries | undefined {
  const brandOf = (id: unknown) => brands.find((brand) => brand.id === Number(id))
  const firstOf = (brand = brands[0]): ChosenSeries | undefined => {
    const series = brand?.settings?.series?.[0]
    return series ? { series, brandId: brand.id } : undefined
  }

  if (order && !isEmpty(order.brandId) && !isEmpty(order.brandSerie)) {
    return { series: order.brandSerie, brandId: Number(order.brandId) }
  }
  const series = seriesName(stored)
  if (series) return { series, brandId: Number(stored.brandId) }
  if (order) return firstOf(brandOf(order.brandId))
  if (!quick) return undefined
  const brand = brandOf(quick.brand)
  if (!brand) return firstOf()
  // An entrance of its own in the introduction, but no series of its own.
  return { series: quick.series.includes('岚栖阁病例入口') ? 'FLEX版' : quick.series, brandId: brand.id }
}
