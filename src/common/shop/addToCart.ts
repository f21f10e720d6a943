import { type CartGoods, createMallCart, getMallCartList } from '@/api/shoppingMall'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import type { Id } from '@/utils/values'

type Counted = { specId?: Id; num: number }

const countOf = (lines: Counted[], specId: Id | undefined) =>
  lines.filter((line) => String(line.specId) === String(specId)).reduce((sum, { num }) => sum + num, 0)

/**
 * Puts goods into the cart, and returns their ids there. Tried again after a lost answer, it first looks whether the
 * earlier try has arrived.
 */
export function addOnce() {
  /** The cart as it was before the try whose answer was lost. */
  let before: CartGoods[] | undefined

  return async (lines: Parameters<typeof createMallCart>[0]): Promise<Id[]> => {
    const cart = (await getMallCartList()).data.inShelfProducts ?? []
    const added = (specId: Id | undefined) => countOf(cart, specId) - countOf(before ?? cart, specId)
    if (lines.every(({ specId }) => added(specId) === countOf(lines, specId))) {
      before = undefined
      return cart.filter(({ specId }) => countOf(lines, specId)).map(({ cartId }) => cartId)
    }
    try {
      const { data } = await createMallCart(lines)
      before = undefined
      return data
    } catch (error) {
      if (isUnanswered(error)) before ??= cart
      throw error
    }
  }
}
