import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'

/** True while the product is on sale. */
export const getMallProdStatus = (productId: Id) =>
  tayuline.get<boolean | null>(path`/product/app/find-shelf-status/${productId}`)

/** An order that waits for its payment. */
export interface UnpaidShopOrder {
  orderNo: string
  /** The picture's path. */
  image?: string
  /** Left until it closes by itself. */
  seconds: number
}

export interface ShopOrderCounts {
  stayOrderNum?: number
  staySendNum?: number
  stayHarvestNum?: number
  completeOrderNum?: number
  orderNumberTimes?: UnpaidShopOrder[]
}

export const getMallOrderNum = () => tayuline.post<ShopOrderCounts>('/product/app/find-order-number')
