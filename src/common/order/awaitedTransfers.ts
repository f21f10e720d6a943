import { type PaySheet, payRecord } from '@/api/stage'
import { PAY } from '@/domain/pay/payTypes'
import type { OrderRecord } from '@/domain/records/order'
import type { Id } from '@/utils/values'

/*
 * Pay sheets whose price the clinic transfers: until it has arrived they are open like all others.
 */

const UNPAID = 0

const isAwaited = ({ status, payType }: PaySheet) => status === UNPAID && payType === PAY.transfer

/** Those of an order. */
export async function awaitedTransfers({ orderId, noPay }: Partial<OrderRecord>): Promise<Id[]> {
  if (!orderId || noPay === 0) return []
  // The order is shown without them, too.
  const answer = await payRecord({ orderId }).catch(() => undefined)
  return (answer?.data ?? []).filter(isAwaited).map(({ payInfoId }) => payInfoId)
}

/** Which company gets the money for this sheet; nothing where none is on its way. */
export async function awaitedTransfer(orderId: Id, payInfoId: Id): Promise<{ tayuvon: boolean } | undefined> {
  const { data, extra } = await payRecord({ orderId })
  const sheet = data?.find((one) => one.payInfoId === payInfoId)
  return sheet && isAwaited(sheet) ? { tayuvon: Boolean(extra?.tayuvon) } : undefined
}
