import { sendOnce } from '@/api/sendOnce'
import { type MadeShopOrder, type NewShopOrder, getMallOrderList } from '@/api/shopOrder'
import { goodsText } from '@/domain/shop/goodsText'
import { CLOSED } from '@/domain/shop/shopOrder'

type Wish = Pick<NewShopOrder, 'addressId' | 'message'>

/** Orders these goods once: `place` is asked only where no earlier try has done so. */
export async function placeOrder(
  lines: NewShopOrder['orderDetailParams'],
  wish: Wish,
  place: () => Promise<MadeShopOrder>,
) {
  const goods = goodsText(lines.map(({ specId, num, makeParams }) => ({ specId, num, services: makeParams })))
  /** An earlier order may go elsewhere, or cost something else. */
  let isEarlier = true
  const made = await sendOnce(`shop order ${goods}`, {
    wish,
    async look() {
      const query = { pageNum: 1, pageSize: 10, isAsc: '', orderByColumn: '', whetherPage: true, status: null }
      const { list } = (await getMallOrderList(query)).data
      return list
        .filter(({ status }) => status !== CLOSED)
        .filter(({ productOrderPayDetails }) => {
          const ordered = productOrderPayDetails ?? []
          return goods === goodsText(ordered.map((line) => ({ ...line, services: line.productPayMakes })))
        })
        .map((order) => ({ ...order, id: order.orderNo }))
    },
    send() {
      isEarlier = false
      return place()
    },
    done: '下单成功',
  })
  return { made, isEarlier }
}
