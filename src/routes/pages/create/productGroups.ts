import type { TypeIntroduction } from '@/api/clinic'
import { ORDER_TYPE_LIST } from '@/domain/order/createTab'

export type Product = TypeIntroduction

export interface ProductGroup {
  label: string
  list: Product[]
}

/** The products under the headings of the create tab; a heading stays without products too. */
export const groupProducts = (products: Product[]): ProductGroup[] =>
  ORDER_TYPE_LIST.map(({ label, suitType }) => ({
    label,
    list: products.filter(({ orderType }) => suitType.includes(orderType)),
  }))
