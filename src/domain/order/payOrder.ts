import { type PageNavigation, partnerStart } from '@/host'
import { config } from '@/utils/config'
import { type WebType, pexWebviewPay } from '@/utils/pexWebviewPay'
import { isNoEmpty } from '@/utils/values'
import type { OrderKindKey } from './orderKinds'

type Id = string | number | null

export interface Payment {
  orderType: OrderKindKey
  orderId: Id
  programId?: Id
  payInfoId?: Id
  produceId?: Id
  stageId?: Id
  /** The order's own type, where `orderType` names a price difference. */
  type?: Id
  actionValue?: Id
}

interface PaymentOptions {
  /** The clinic buys from the laboratory's second brand. */
  tayuvon?: boolean
  webType?: WebType
}

/** Leads to the payment of an order: in this app, or in the partner's app when that carries this one. */
export async function payOrder(
  page: PageNavigation,
  payment: Payment,
  { tayuvon, webType = 'details' }: PaymentOptions = {},
): Promise<void> {
  if (partnerStart.value) {
    pexWebviewPay(tayuvon ? config.payConfirmUrl_tayuvon : config.payConfirmUrl, webType, { ...payment })
  } else {
    const { orderType, ...ids } = payment
    const given = Object.entries(ids).filter(([, value]) => isNoEmpty(value))
    await page.navigateTo('/components/confirmOrder/index', { orderType, ...Object.fromEntries(given) })
  }
}
