import type { QuickChoice } from '@/common/caseEntry/quickChoice'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Brand } from '@/domain/records/brand'
import type { OrderRecord } from '@/domain/records/order'
import { isEmpty } from '@/utils/values'

/** Each kind of brand keeps its series in its own way: as names, as records, or as the settings of single products. */
interface SeriesSetting {
  series?: string
  id?: string | number
  enable?: boolean
}

/** Here the settings stand by the names of the series; the key "series" is none. */
const BY_NAME: OrderType[] = [PRODUCT.sportsBraces, PRODUCT.bracketGuide]

/** The series that a brand offers, by the names under which a case stores them. Retainers are made in each of them. */
export function offeredSeries({ settings }: Brand, orderType: OrderType): string[] {
  if (BY_NAME.includes(orderType)) {
    const isOffered = (products: unknown) => !Array.isArray(products) || products.some(({ enable }) => enable)
    return Object.entries(settings ?? {}).flatMap(([name, own]) => (name !== 'series' && isOffered(own) ? name : []))
  }
  const list: unknown = Array.isArray(settings) ? settings : (settings as { series?: unknown } | undefined)?.series
  const offered = (Array.isArray(list) ? list : [])
    .map((one: SeriesSetting | string) => (typeof one === 'string' ? { series: one, enable: true } : one))
    .filter(({ enable }) => orderType === PRODUCT.retainer || enable)
  return [...new Set(offered.map(({ series, id }) => String(series ?? id)))]
}

export interface CaseSeries {
  brand?: Brand
  series: string
}

/** An entrance of its own in the product introduction, but no series of its own. */
const ENTRANCE = '岚栖阁病例入口'

/** The series with which a case opens: its own, else that of the product introduction, else the first; of aligners none. */
export function caseSeries(
  orderType: OrderType,
  brands: Brand[],
  { brandId, brandName = '', brandSerie }: Partial<Pick<OrderRecord, 'brandId' | 'brandName' | 'brandSerie'>>,
  quick?: QuickChoice,
): CaseSeries {
  const brandOf = (id: unknown) => brands.find((brand) => brand.id === Number(id))
  const firstOf = (brand = brands[0]): CaseSeries => ({
    brand,
    series: (brand && offeredSeries(brand, orderType)[0]) ?? '',
  })

  if (!isEmpty(brandId)) {
    if (isEmpty(brandSerie)) return firstOf(brandOf(brandId))
    // The brand may no longer be offered.
    return { brand: brandOf(brandId) ?? { id: Number(brandId), brandName }, series: brandSerie }
  }
  if (!quick) return orderType === PRODUCT.aligner ? { series: '' } : firstOf()
  const brand = brandOf(quick.brand)
  const series = quick.series.includes(ENTRANCE) ? 'FLEX版' : quick.series
  return brand && offeredSeries(brand, orderType).includes(series) ? { brand, series } : firstOf(brand)
}
