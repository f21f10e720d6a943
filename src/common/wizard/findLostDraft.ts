import type { BaseInfo } from '@/api/caseCreation'
import { orderBaseInfo, orderholdbox } from '@/api/order'

const NEW_CASES = 1

const same = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

/**
 * The draft that an earlier try has made although its answer was lost: of the same patient and series, and made since
 * that try began. Older ones are somebody's work.
 */
export async function findLostDraft(info: BaseInfo, since: string): Promise<string | undefined> {
  const { orderType, patientId, brandId, brandSerie } = info
  const { data } = await orderholdbox({ stageType: NEW_CASES, orderType, pageNum: 1, pageSize: 10 })
  const made = data.list.filter((draft) => draft.orderType === orderType && draft.createTime >= since)
  const orders = await Promise.all(made.map(async ({ orderId }) => (await orderBaseInfo({ orderId })).data))
  return orders.find(
    (order) => same(order.patientId, patientId) && same(order.brandId, brandId) && same(order.brandSerie, brandSerie),
  )?.orderId
}
