import type { CrownProduct } from '@/domain/records/brand'
import { toCents } from '@/utils/money'

export interface Unit extends Pick<CrownProduct, 'implantAddPrice' | 'enableType'> {
  price?: number | null
}

/** What a product costs for each tooth, in cents, and how much more it is on an implant where it may do without. */
export function unitPrice({ price, implantAddPrice, enableType = [] }: Unit): { cents: number; onImplant: number } {
  const [cents, surcharge] = [toCents(price), enableType.includes(2) ? toCents(implantAddPrice) : 0]
  return enableType.includes(1) ? { cents, onImplant: surcharge } : { cents: cents + surcharge, onImplant: 0 }
}
