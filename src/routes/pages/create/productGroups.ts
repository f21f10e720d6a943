import type { TypeIntroduction } from '@/api/clinic'
import { type OrderType, type Product as ProductLine, PRODUCTS, isProduct } from '@/domain/products'

export interface Product extends TypeIntroduction {
  orderType: OrderType
}

export interface ProductGroup {
  label: string
  list: Product[]
}

const GROUPS: ProductLine['group'][] = ['正畸类', '修复类', '其他']

/** The products under the headings of the create tab; a heading stays without products too. */
export function groupProducts(products: TypeIntroduction[]): ProductGroup[] {
  const known = products.filter((one): one is Product => isProduct(one.orderType))
  return GROUPS.map((label) => ({ label, list: known.filter(({ orderType }) => PRODUCTS[orderType].group === label) }))
}
