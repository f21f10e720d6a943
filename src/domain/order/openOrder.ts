import type { PageNavigation } from '@/host'
import { type OrderType, PRODUCTS, isProduct } from '@/domain/products'
import { refuse } from '@/utils/submit'
import type { Id } from '@/utils/values'

/** Of a product that the laboratory has started after this version of the app. */
export const TOO_NEW = '请重新打开应用后查看'

/** Refuses what was tapped where its product is too new. */
export function mustKnow(orderType: number): asserts orderType is OrderType {
  if (!isProduct(orderType)) refuse(TOO_NEW)
}

/** Shows an order's own page; `from` is the page of origin. */
export async function openOrder(
  page: Pick<PageNavigation, 'navigateTo'>,
  { orderType, orderId }: { orderType: number; orderId: Id },
  from: string,
): Promise<void> {
  mustKnow(orderType)
  await page.navigateTo(PRODUCTS[orderType].page, { orderId, type: from })
}
