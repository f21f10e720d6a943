import { orderBaseInfo } from '@/api/order'
import { type Answer, RequestFailed } from '@/api/requst'
import { isUnanswered } from './isUnanswered'
import type { OpenCase } from './useOpenCase'

/** Sends a case off. Who hears nothing, or that the case has come already, asks the laboratory where it stands. */
export async function sendCase(openCase: OpenCase, submit: () => Promise<Answer>): Promise<Answer> {
  try {
    return await submit()
  } catch (error) {
    const isDouble = error instanceof RequestFailed && error.message.includes('请勿重复提交')
    if (!isDouble && !isUnanswered(error)) throw error
    const answer = await orderBaseInfo({ orderId: openCase.orderId! })
    if (!isDouble && answer.data.status === openCase.order.status) throw error
    return answer as Answer
  }
}
