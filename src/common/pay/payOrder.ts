import { type PageNavigation, partnerStart } from '@/host'
import { changed } from '@/api/sendOnce'
import type { Payment } from '@/domain/pay/payment'
import { config } from '@/utils/config'
import { type WebType, pexWebviewPay } from '@/utils/pexWebviewPay'
import { isNoEmpty } from '@/utils/values'

interface PaymentOptions {
  /** The clinic buys from the laboratory's second brand. */
  tayuvon?: boolean
  webType?: WebType
}

/**
 * Leads to the payment of an order: in this app, or in the partner's app when that carries this one. The page below
 * loads anew when the user comes back.
 */
export async function payOrder(
  page: PageNavigation,
  payment: Payment,
  { tayuvon, webType = 'details' }: PaymentOptions = {},
): Promise<void> {
  // Whoever has left is not led to it.
  if (!page.isShown()) return
  if (partnerStart.value) {
    pexWebviewPay(tayuvon ? config.payConfirmUrl_tayuvon : config.payConfirmUrl, webType, { ...payment })
  } else {
    const { orderType, ...ids } = payment
    const given = Object.entries(ids).filter(([, value]) => isNoEmpty(value))
    await page.navigateTo('/components/confirmOrder/index', { orderType, ...Object.fromEntries(given) })
  }
  changed()
}
