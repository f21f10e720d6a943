import type { Cents } from '@/domain/pay/bill'
import { toCents } from '@/utils/money'

/** A product of a rework; what was on it before costs nothing. Prices are in yuan. */
export interface ReworkedProduct {
  /** What the laboratory charges for. */
  reworkNewItem?: { reason: string; amount?: number | string | null }[] | null
  /** Accessories that come with the rework. */
  accessoryNewList?: { name: string; price?: number | string | null; num?: number | string | null }[] | null
}

export function reworkCharge({ reworkNewItem, accessoryNewList }: ReworkedProduct): Cents {
  const items = (reworkNewItem ?? []).map(({ amount }) => toCents(amount))
  const accessories = (accessoryNewList ?? []).map(({ price, num }) => toCents(price) * (Number(num) || 0))
  return [...items, ...accessories].reduce((sum, cents) => sum + cents, 0)
}
