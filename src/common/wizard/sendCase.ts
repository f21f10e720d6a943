import { orderBaseInfo } from '@/api/order'
import { type Answer, isRefusal } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import type { Progress } from '@/api/stage'
import { eventsIn, progressOf } from '@/common/schedule/traces'
import { DATA_DUE, DATA_OPEN, STATUS } from '@/domain/order/orderStatus'
import type { OrderRecord } from '@/domain/records/order'
import { type Id, isEmpty } from '@/utils/values'
import type { OpenCase } from './useOpenCase'

/** Each time data arrive, their stage waits for a look at them, or for its payment. */
const HANDED_IN = [STATUS.submitted, STATUS.unpaid]

/** Of the stage whose data are sent; where they begin one, of all its stages. */
async function progressIn(order: Partial<OrderRecord>, orderId: Id, stageId?: Id): Promise<Progress[]> {
  const { status = STATUS.incomplete, fullCycle, stageId: current } = order
  // What was never sent has no progress, and the laboratory need not know its stages yet.
  if (isEmpty(stageId) && status === STATUS.incomplete) return []
  const progress = await progressOf(orderId, stageId)
  // A full-cycle case begins with a plan, which need not be listed among its stages.
  return progress.length || !fullCycle ? progress : progressOf(orderId, current)
}

async function askFor(orderId: Id, stageId?: Id) {
  const answer = await orderBaseInfo({ orderId })
  const progress = await progressIn(answer.data, orderId, stageId)
  return { answer: answer as Answer, progress, status: progress.at(-1)?.status ?? 0 }
}

async function handedIn(orderId: Id, stageId?: Id) {
  const { answer, progress, status } = await askFor(orderId, stageId)
  // A stage that has begun since, or was refused, is still to be sent.
  if (DATA_DUE.includes(status)) return []
  // What was cancelled can be sent again.
  return eventsIn(progress, ...HANDED_IN)
    .filter(({ stage }) => progress[stage].status !== STATUS.cancelled)
    .map(({ id }) => ({ ...answer, id }))
}

interface Handing {
  /** The stage whose data are sent, if it is there already: in a full-cycle case others go on beside it. */
  stageId?: Id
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
  { stageId = '', isFinal = true, done = '提交成功', ...sending }: Handing,
): Promise<Answer> {
  const orderId = openCase.orderId!
  return sendOnce(`case ${orderId} ${stageId}`, { look: () => handedIn(orderId, stageId), isFinal, done, ...sending })
}

/** The order, where somebody has handed in its data from another phone since it was opened here. */
export async function sentElsewhere({ orderId, order }: OpenCase, stageId?: Id): Promise<Answer | undefined> {
  const { answer, status } = await askFor(orderId!, stageId)
  return status && !DATA_OPEN.includes(status) && status !== order.status ? answer : undefined
}

/** Hands in the data of a case. It is refused, and goes on all the same, where another phone has sent them. */
export async function sendData(openCase: OpenCase, handing: Handing): Promise<Answer> {
  try {
    return await sendCase(openCase, handing)
  } catch (error) {
    const answer = isRefusal(error) && (await sentElsewhere(openCase, handing.stageId))
    if (!answer) throw error
    return answer
  }
}
