import { type CycleProductionOrder, cyclePlaceOrder, getCycleServiceContent } from '@/api/fullCycle'
import type { Answer } from '@/api/requst'
import { isUnanswered } from '@/common/wizard/isUnanswered'

/**
 * Orders a production. Tried again after a lost answer, it first looks whether less is left of the treatment; the
 * case's status may be the same as before.
 */
export function orderOnce() {
  let isLost = false

  return async (order: CycleProductionOrder): Promise<Answer> => {
    if (isLost) {
      const answer = await getCycleServiceContent(order.orderId)
      const left = answer.data.find(({ orderType }) => orderType === order.orderType)?.surplus
      if (left !== undefined && left < order.surplus) return answer
    }
    try {
      return await cyclePlaceOrder(order)
    } catch (error) {
      isLost = isUnanswered(error)
      throw error
    }
  }
}
