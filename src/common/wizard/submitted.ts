import { type PageNavigation, partnerStart } from '@/host'
import type { Answer } from '@/api/requst'
import { payOrder } from '@/common/pay/payOrder'
import type { OrderKindKey } from '@/domain/order/orderKinds'
import { PRODUCTS } from '@/domain/products'
import type { OpenCase } from './useOpenCase'

/** Shows the case that has just been sent off. */
export const toDetail = (page: PageNavigation, { orderId, orderType }: OpenCase): Promise<void> =>
  page.redirectTo(PRODUCTS[orderType].page, { orderId, type: 'home' })

/** Leads to the payment of a case that is paid before anybody looks at it. */
export async function toPayment(
  page: PageNavigation,
  openCase: OpenCase,
  kind: OrderKindKey,
  { extra }: Answer,
): Promise<void> {
  // A colleague may have paid it by now.
  if (openCase.paid || extra?.paid) return toDetail(page, openCase)
  await payOrder(page, { orderType: kind, orderId: openCase.orderId }, { tayuvon: Boolean(extra?.tayuvon) })
  // The partner's app shows the payment over what is open here, and leads back to it.
  if (partnerStart.value) await toDetail(page, openCase)
}
