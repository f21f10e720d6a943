import { type PageNavigation, partnerStart, removeStorage, showToast } from '@/host'
import { ORDER_KINDS } from '@/domain/order/orderKinds'
import { config } from '@/utils/config'
import { pexWebviewPay } from '@/utils/pexWebviewPay'
import { type Id, isEmpty } from '@/utils/values'

interface ToPay {
  orderId: Id
  orderPayId: Id
  /** Of the goods, in yuan; the payment shows what is due. */
  totalAmount?: number
}

/** Leads to the payment of a shop order, in this app or in the partner's that carries it. */
export async function payShopOrder(page: PageNavigation, { orderId, orderPayId, totalAmount }: ToPay): Promise<void> {
  if ([orderId, orderPayId, totalAmount].some(isEmpty)) return showToast('支付信息缺失')
  const { orderType } = ORDER_KINDS.shoppingMall
  const payment = { orderType, orderPayId, price: totalAmount, orderTypeKey: 'shoppingMall', orderId }
  // The shop tab then loads its goods anew.
  removeStorage('isRefresh')
  if (partnerStart.value) return pexWebviewPay(config.payMethodUrl, 'shoppingMall', payment)
  await page.navigateTo('/components/confirmOrder/paymentMode', payment)
}
