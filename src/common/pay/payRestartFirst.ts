import type { PageNavigation } from '@/host'
import { unlessRefused } from '@/api/requst'
import { unpaidSheets } from '@/api/stage'
import { ORDER_KINDS } from '@/domain/order/orderKinds'
import { PAY } from '@/domain/pay/payTypes'
import type { Id } from '@/utils/values'
import { payOrder } from './payOrder'

/**
 * A restart may cost money, without which its data are not taken: leads to that payment as long as it is due. While a
 * transfer is awaited, the data can be filled in.
 */
export async function payRestartFirst(page: PageNavigation, orderId: Id): Promise<'paid' | 'awaited' | 'due'> {
  const [sheet] = (await unlessRefused(unpaidSheets(orderId, ORDER_KINDS.invisibleRestart.orderPayType))) ?? []
  if (!sheet) return 'paid'
  if (sheet.payType === PAY.transfer) return 'awaited'
  await payOrder(page, { orderType: 'invisibleRestart', orderId }, { tayuvon: sheet.tayuvon })
  return 'due'
}
