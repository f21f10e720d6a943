import type { OrderType } from '@/domain/products'
import type { SeriesRights } from '@/domain/records/brand'

const UNLIMITED = 999

/** How many products of an order type go with a case of the series. */
export function productLimit({ combinateTreat }: SeriesRights, orderType: OrderType): number {
  const entry = combinateTreat?.combinateTreatList?.find((one) => one.orderType === orderType && one.isEnabled)
  const num = entry?.num ?? 0
  return Number.isFinite(num) && num > 0 ? num : UNLIMITED
}

export const countOf = (products: { num?: number }[]): number => products.reduce((sum, { num }) => sum + (num ?? 0), 0)

/** The series may have changed to one that takes fewer. */
export function limitText(limit: number, products: { num?: number }[]): string {
  return `至多选择${limit}个产品，还可添加${Math.max(limit - countOf(products), 0)}个`
}
