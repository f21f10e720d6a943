import { orderBaseInfo } from '@/api/order'
import type { Answer } from '@/api/requst'
import { isUnanswered } from './isUnanswered'
import { sendCase } from './sendCase'
import type { OpenCase } from './useOpenCase'

/** Sends what moves a case on. Tried again after a lost answer, it first asks whether the earlier try has arrived. */
export function deliverOnce(openCase: OpenCase) {
  let isLost = false

  async function hasArrived(): Promise<boolean> {
    const { data } = await orderBaseInfo({ orderId: openCase.orderId! })
    return data.status !== openCase.order.status
  }

  return async (send: () => Promise<Answer>): Promise<void> => {
    if (isLost && (await hasArrived())) return
    try {
      await sendCase(openCase, send)
    } catch (error) {
      isLost = isUnanswered(error)
      throw error
    }
  }
}
