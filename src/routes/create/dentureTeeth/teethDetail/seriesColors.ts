import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { ProductSetting } from '@/domain/records/brand'

const KNOWN: Record<string, string> = {
  棠岳瓷: '#84C227',
  经典版: '#84C227',
  德国威兰德: '#1F48BDF0',
  泽康Cercon: '#57CAF5FF',
}
const OF_PARTNER = '#0099E5'
const WITHOUT_SERIES = '#909399'
const OTHERS = [
  ...['#e6a23c', '#409eff', '#67c23a', '#9c27b0', '#f56c6c'],
  ...['#009688', '#ff7b00', '#3949ab', '#d81b60', '#00838f'],
]

/** A colour for each series of the products, so that it can be told from the others. */
export function seriesColors(products: ProductSetting[]): (product: ProductSetting) => string {
  const isOther = ({ series, _brandName }: ProductSetting) =>
    Boolean(series) && !KNOWN[series] && _brandName !== PARTNER_BRAND
  const others = [...new Set(products.filter(isOther).map(({ series }) => series))]
  return (product) => {
    if (!product.series) return WITHOUT_SERIES
    if (isOther(product)) return OTHERS[others.indexOf(product.series) % OTHERS.length]
    return KNOWN[product.series] ?? OF_PARTNER
  }
}
