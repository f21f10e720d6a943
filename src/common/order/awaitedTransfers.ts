import { showModal } from '@/host'
import { type PaySheet, payRecord } from '@/api/stage'
import { PAY } from '@/domain/pay/payTypes'
import type { OrderRecord } from '@/domain/records/order'
import type { Id } from '@/utils/values'

/*
 * Pay sheets whose price the clinic transfers: until it has arrived they are open like all others.
 */

const UNPAID = 0

export const isAwaited = ({ status, payType }: PaySheet) => status === UNPAID && payType === PAY.transfer

/** Those of an order. */
export async function awaitedTransfers({ orderId, noPay }: Partial<OrderRecord>): Promise<PaySheet[]> {
  if (!orderId || noPay === 0) return []
  // The order is shown without them, too.
  const answer = await payRecord({ orderId }).catch(() => undefined)
  return (answer?.data ?? []).filter(isAwaited)
}

/** Of the plans that are offered one is paid: nothing more is due for the other, whose money is on its way. */
export const payInstead = (awaited: { doctorProgramName?: string }, plan: { doctorProgramName?: string }) =>
  showModal({ content: `${awaited.doctorProgramName}的汇款尚未到账，仍要支付${plan.doctorProgramName}？` })

/** Which company gets the money for this sheet; nothing where none is on its way. */
export async function awaitedTransfer(orderId: Id, payInfoId: Id): Promise<{ tayuvon: boolean } | undefined> {
  const { data, extra } = await payRecord({ orderId })
  const sheet = data.find((one) => one.payInfoId === payInfoId)
  return sheet && isAwaited(sheet) ? { tayuvon: Boolean(extra?.tayuvon) } : undefined
}
