import { type ExchangeOrder, integrationOrderPage, integrationProductcreateIntegrationOrder } from '@/api/points'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import type { Id } from '@/utils/values'

export interface LostTry {
  /** The exchanges that there were before it. */
  before?: Id[]
}

/**
 * Orders a product for points. Tried again after a lost answer, it first looks whether the earlier try has arrived;
 * `lost` tells of that one.
 */
export function exchangeOnce(productName: string, lost: LostTry) {
  return async (order: ExchangeOrder): Promise<void> => {
    const { list } = (await integrationOrderPage({ pageNum: 1, pageSize: 10, whetherPage: true })).data
    const made = lost.before && list.filter(({ id }) => !lost.before!.includes(id))
    if (made?.some((one) => one.productName === productName && one.num === order.num)) return
    try {
      await integrationProductcreateIntegrationOrder(order)
    } catch (error) {
      if (isUnanswered(error)) lost.before ??= list.map(({ id }) => id)
      throw error
    }
  }
}
