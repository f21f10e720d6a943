import { type ExchangeOrder, integrationOrderPage, integrationProductcreateIntegrationOrder } from '@/api/points'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import type { Id } from '@/utils/values'

/** Orders a product for points. Tried again after a lost answer, it first looks whether the earlier try has arrived. */
export function exchangeOnce(productName: string) {
  /** What there was before the try whose answer was lost. */
  let before: Id[] | undefined

  return async (order: ExchangeOrder): Promise<void> => {
    const { list } = (await integrationOrderPage({ pageNum: 1, pageSize: 10, whetherPage: true })).data
    const made = before && list.filter(({ id }) => !before!.includes(id))
    if (made?.some((one) => one.productName === productName && one.num === order.num)) return
    try {
      await integrationProductcreateIntegrationOrder(order)
    } catch (error) {
      if (isUnanswered(error)) before ??= list.map(({ id }) => id)
      throw error
    }
  }
}
