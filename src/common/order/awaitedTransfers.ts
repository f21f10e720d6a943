import { payRecord } from '@/api/stage'
import { STATUS } from '@/domain/order/orderStatus'
import { PAY } from '@/domain/pay/payTypes'
import type { OrderRecord } from '@/domain/records/order'
import type { Id } from '@/utils/values'

const UNPAID = 0
const TO_PAY: unknown[] = [STATUS.planToProduce, STATUS.unpaid]

/** Pay sheets of an order whose price the clinic transfers: until it has arrived they are open like all others. */
export async function awaitedTransfers({ orderId, status }: Partial<OrderRecord>): Promise<Id[]> {
  if (!orderId || !TO_PAY.includes(status)) return []
  // The order is shown without them, too.
  const answer = await payRecord({ orderId }).catch(() => undefined)
  return (answer?.data ?? [])
    .filter((sheet) => sheet.status === UNPAID && sheet.payType === PAY.transfer)
    .map(({ payInfoId }) => payInfoId)
}
