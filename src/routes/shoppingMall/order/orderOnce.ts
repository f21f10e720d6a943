import { type NewShopOrder, type ShopOrderRecord, createMallOrder, getMallOrderList } from '@/api/shopOrder'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import { useKept } from '@/utils/kept'

type Lines = { specId?: unknown; num: number }[]

const goodsIn = (lines: Lines) =>
  lines
    .map(({ specId, num }) => `${specId}×${num}`)
    .sort()
    .join()

async function newest(): Promise<ShopOrderRecord[]> {
  const query = { pageNum: 1, pageSize: 10, isAsc: '', orderByColumn: '', whetherPage: true }
  return (await getMallOrderList({ ...query, status: null })).data.list
}

/** Makes an order. Tried again after a lost answer, it first looks whether the earlier try has arrived. */
export function orderOnce() {
  /** The orders that there were before the try whose answer was lost. */
  let before: string[] | undefined
  before = useKept('before', () => before)

  return async (order: NewShopOrder) => {
    const orders = await newest()
    const made = orders.find(
      ({ orderNo, productOrderPayDetails }) =>
        before?.includes(orderNo) === false &&
        goodsIn(productOrderPayDetails ?? []) === goodsIn(order.orderDetailParams),
    )
    if (made) return { made, code: 200 }
    try {
      const { data, code } = await createMallOrder(order)
      return { made: data, code }
    } catch (error) {
      if (isUnanswered(error)) before ??= orders.map(({ orderNo }) => orderNo)
      throw error
    }
  }
}
