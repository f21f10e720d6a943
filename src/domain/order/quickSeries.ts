import { type PageNavigation, setStorage } from '@/host'
import { PRODUCT } from '@/domain/products'
import { mustKnow } from './openOrder'

declare module '@/host/storage' {
  interface StorageKeys {
    quickSeries: Pick<SeriesCard, 'brandId'> & { series?: string }
  }
}

interface SeriesCard {
  orderType?: number
  brandId?: number | string
  brandSeries?: string
}

/** Starts quick creation with the series of a product card. */
export async function productSeriesFormat(
  page: PageNavigation,
  { orderType, brandId, brandSeries }: SeriesCard,
): Promise<void> {
  if (orderType) mustKnow(orderType)
  setStorage('quickSeries', { brandId, series: brandSeries })
  await page.navigateTo('/create/quickCreate/quickGuide', {
    orderType,
    ...(orderType === PRODUCT.denture && { brandId }),
  })
}
