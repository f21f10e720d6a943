import { orderBaseInfo } from '@/api/order'
import type { Answer } from '@/api/requst'
import { isUnanswered } from './isUnanswered'
import { sendCase } from './sendCase'
import type { OpenCase } from './useOpenCase'

/**
 * Sends what moves a case on. Tried again after a lost answer, it first asks whether the earlier try has arrived.
 * Returns whether the laboratory has this request, not an earlier one that was changed since.
 */
export function deliverOnce(openCase: OpenCase) {
  let lost: string | undefined

  async function hasArrived(): Promise<boolean> {
    const { data } = await orderBaseInfo({ orderId: openCase.orderId! })
    return data.status !== openCase.order.status
  }

  return async (request: object, send: () => Promise<Answer>): Promise<boolean> => {
    const text = JSON.stringify(request)
    if (lost && (await hasArrived())) return lost === text
    try {
      await sendCase(openCase, send)
      return true
    } catch (error) {
      lost = isUnanswered(error) ? text : undefined
      throw error
    }
  }
}
