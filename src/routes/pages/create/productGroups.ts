import type { TypeIntroduction } from '@/api/clinic'
import { type Product as ProductLine, PRODUCTS } from '@/domain/products'

export type Product = TypeIntroduction

export interface ProductGroup {
  label: string
  list: Product[]
}

const GROUPS: ProductLine['group'][] = ['正畸类', '修复类', '其他']

/** The products under the headings of the create tab; a heading stays without products too. */
export const groupProducts = (products: Product[]): ProductGroup[] =>
  GROUPS.map((label) => ({ label, list: products.filter(({ orderType }) => PRODUCTS[orderType].group === label) }))
