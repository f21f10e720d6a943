import { orderBaseInfo } from '@/api/order'
import { type Answer, RequestFailed } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import { eventsOf } from '@/common/schedule/traces'
import { DATA_DUE, STATUS } from '@/domain/order/orderStatus'
import type { OpenCase } from './useOpenCase'

/** Each time data arrive, their stage waits for a look at them, or for its payment. */
const HANDED_IN = [STATUS.submitted, STATUS.unpaid]

async function handedIn(orderId: string) {
  const [answer, events] = await Promise.all([orderBaseInfo({ orderId }), eventsOf(orderId, ...HANDED_IN)])
  // A stage that has begun since, or was refused, is still to be sent.
  if (DATA_DUE.includes(answer.data.status ?? 0)) return []
  return events.map(({ id }) => ({ ...(answer as Answer), id }))
}

interface Handing {
  /** What of it the user may change before he tries again. */
  wish: unknown
  send: () => Promise<Answer>
  /** False where an order takes more of them. */
  isFinal?: boolean
  done?: string
}

/** Hands a case, or what moves it on, to the laboratory. */
export function sendCase(
  openCase: OpenCase,
  { isFinal = true, done = '提交成功', ...sending }: Handing,
): Promise<Answer> {
  const orderId = openCase.orderId!
  return sendOnce(`case ${orderId}`, { look: () => handedIn(orderId), isFinal, done, ...sending })
}

/** The order, where somebody has handed in its data from another phone since it was opened here. */
export async function sentElsewhere({ orderId, order }: OpenCase): Promise<Answer | undefined> {
  const answer = await orderBaseInfo({ orderId: orderId! })
  const { status } = answer.data
  const isSent = status !== undefined && !DATA_DUE.includes(status) && status !== order.status
  return isSent ? (answer as Answer) : undefined
}

/** Hands in the data of a case. It is refused, and goes on all the same, where another phone has sent them. */
export async function sendData(openCase: OpenCase, handing: Handing): Promise<Answer> {
  try {
    return await sendCase(openCase, handing)
  } catch (error) {
    const isRefused = error instanceof RequestFailed && error.code !== undefined
    const answer = isRefused && (await sentElsewhere(openCase))
    if (!answer) throw error
    return answer
  }
}
