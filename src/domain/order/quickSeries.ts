import { type PageNavigation, setStorage } from '@/host'
import { type OrderType, PRODUCT } from '@/domain/products'

declare module '@/host/storage' {
  interface StorageKeys {
    quickSeries: Pick<SeriesCard, 'brandId'> & { series?: string }
  }
}

interface SeriesCard {
  orderType?: OrderType
  brandId?: number | string
  brandSeries?: string
}

/** Starts quick creation with the series of a product card. */
export function productSeriesFormat(
  page: PageNavigation,
  { orderType, brandId, brandSeries }: SeriesCard,
): Promise<void> {
  setStorage('quickSeries', { brandId, series: brandSeries })
  return page.navigateTo('/create/quickCreate/quickGuide', {
    orderType,
    ...(orderType === PRODUCT.denture && { brandId }),
  })
}
