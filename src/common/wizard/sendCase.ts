import { orderBaseInfo } from '@/api/order'
import { type Answer, RequestFailed } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import { eventsOf } from '@/common/schedule/traces'
import { STATUS } from '@/domain/order/orderStatus'
import type { OpenCase } from './useOpenCase'

/** Each time data arrive, their stage waits for a look at them, or for its payment. */
const HANDED_IN = [STATUS.submitted, STATUS.unpaid]

async function handedIn(orderId: string) {
  const [answer, events] = await Promise.all([orderBaseInfo({ orderId }), eventsOf(orderId, ...HANDED_IN)])
  // What was refused since has to be sent again.
  if (answer.data.status === STATUS.dataRefused) return []
  return events.map(({ id }) => ({ ...(answer as Answer), id }))
}

interface Handing {
  /** What of it the user may change before he tries again. */
  wish: unknown
  send: () => Promise<Answer>
  done?: string
}

/** Hands a case, or what moves it on, to the laboratory. */
export async function sendCase(openCase: OpenCase, { done = '提交成功', ...sending }: Handing): Promise<Answer> {
  const orderId = openCase.orderId!
  try {
    return await sendOnce(`case ${orderId}`, { look: () => handedIn(orderId), done, ...sending })
  } catch (error) {
    // Somebody has sent it from another phone.
    if (!(error instanceof RequestFailed) || !error.message.includes('请勿重复提交')) throw error
    return (await orderBaseInfo({ orderId })) as Answer
  }
}
