import { NetworkFailure } from '@/host'
import { type NewShopOrder, type ShopOrderRecord, createMallOrder, getMallOrderList } from '@/api/shopOrder'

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

/** Makes an order once: where the answer got lost, the next try finds what the first has made. */
export function useOrderOnce() {
  /** The orders that there were before a try that nobody has answered. */
  let before: Set<string> | undefined

  return async function place(order: NewShopOrder) {
    const orders = await newest()
    const made = orders.find(
      ({ orderNo, productOrderPayDetails }) =>
        before && !before.has(orderNo) && goodsIn(productOrderPayDetails ?? []) === goodsIn(order.orderDetailParams),
    )
    if (made) return { made, code: 200 }
    before = undefined
    try {
      const { data, code } = await createMallOrder(order)
      return { made: data, code }
    } catch (error) {
      if (error instanceof Error && error.cause instanceof NetworkFailure) {
        before = new Set(orders.map(({ orderNo }) => orderNo))
      }
      throw error
    }
  }
}
