import type { CyclePlacement, CycleTreatment } from '@/api/fullCycle'
import { PRODUCT } from '@/domain/products'

/*
 * Which treatments of a full-cycle case can be ordered next, and how much of each.
 */

export interface TreatmentOffer extends CycleTreatment {
  name: string
  isOff: boolean
  /** Why. That an aligner treatment is under way, the page tells already. */
  notes: string[]
}

export function treatmentOffers(
  content: CycleTreatment[],
  { applianceFinish = true }: CyclePlacement,
  names: Record<number, string>,
): TreatmentOffer[] {
  return content.map((treatment) => {
    const { orderType, surplus, isTreatment } = treatment
    const name = names[orderType] ?? ''
    const notes = [
      surplus === 0 && `${name}已全部生产，暂无可制作数量`,
      orderType === PRODUCT.appliance && !applianceFinish && '存在治疗未发货的活动矫治器，暂时无法下单',
    ].filter((note) => note !== false)
    return { ...treatment, name, isOff: notes.length > 0 || (orderType === PRODUCT.aligner && isTreatment), notes }
  })
}

interface Counted {
  num?: number
}

export const countOf = (products: Counted[]) => products.reduce((sum, { num = 0 }) => sum + num, 0)

/** How many of a product there may be beside the others. */
export const mostOf = <Product extends Counted>(product: Product, all: Product[], surplus = Infinity) =>
  Math.max(surplus - countOf(all.filter((one) => one !== product)), 0)
