import { type ExchangeOrder, integrationOrderPage, integrationProductcreateIntegrationOrder } from '@/api/points'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import { DATE_TIME } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'

const CANCELLED = -1

/** Orders a product for points. Tried again after a lost answer, it first looks whether the earlier try has arrived. */
export function exchangeOnce(productName: string) {
  let lostSince: string | undefined

  async function hasArrived(num: number, since: string): Promise<boolean> {
    const { data } = await integrationOrderPage({ pageNum: 1, pageSize: 10, whetherPage: true })
    return data.list.some(
      (one) =>
        one.productName === productName && one.num === num && one.status !== CANCELLED && one.createTime >= since,
    )
  }

  return async (order: ExchangeOrder): Promise<void> => {
    if (lostSince && (await hasArrived(order.num, lostSince))) return
    const since = lostSince ?? labTime().format(DATE_TIME)
    try {
      await integrationProductcreateIntegrationOrder(order)
    } catch (error) {
      if (isUnanswered(error)) lostSince = since
      throw error
    }
  }
}
