import type { OrderedService } from '@/domain/shop/checkoutLine'
import type { GoodsRecord } from '@/domain/shop/goods'
import type { formatMallOrderParams } from '@/domain/shop/mallOrder'
import type { StockAnswer } from '@/domain/shop/stockAnswer'
import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'
import { sendOnce } from './sendOnce'

/** Also for visitors. */
export const getMallProdDetail = (productId: Id) =>
  tayuline.get<GoodsRecord>(path`/product/open/find-detail/${productId}`)

/** True while the product is on sale. */
export const getMallProdStatus = (productId: Id) =>
  tayuline.get<boolean>(path`/product/app/find-shelf-status/${productId}`)

export interface CartGoods {
  cartId: Id
  productId: Id
  specId: Id
  productName: string
  specCode?: string
  /** The picture's path. */
  image?: string
  /** In yuan. */
  memberPrice: number
  usableStock: number
  num: number
  productCartMakes?: OrderedService[]
}

/** `outShelfProducts` are no longer on sale. */
export const getMallCartList = () =>
  tayuline.postRecord<{ inShelfProducts: CartGoods[]; outShelfProducts: CartGoods[] }>('/cart/app/list')

/** Every row, also of goods that are no longer on sale. */
export async function getMallCartRows(): Promise<CartGoods[]> {
  const { inShelfProducts = [], outShelfProducts = [] } = (await getMallCartList()).data
  return [...inShelfProducts, ...outShelfProducts]
}

export const updateMallCartNum = (data: { id: Id; num: number }) => tayuline.post('/cart/app/increase-decrease', data)

export const removeMallCart = (cartIds: Id[], done: string) =>
  sendOnce(`out of the cart ${cartIds}`, {
    look: async () =>
      (await getMallCartRows()).some(({ cartId }) => cartIds.includes(cartId)) ? [] : [{ id: 'gone' }],
    send: () => tayuline.post('/cart/app/delete-cart', { cartIds }),
    done,
  })

type OrderLine = ReturnType<typeof formatMallOrderParams>[number]

/** Returns the ids of the new lines. */
export const createMallCart = (lines: Pick<OrderLine, 'productId' | 'specId' | 'num' | 'price' | 'makeParams'>[]) =>
  tayuline.postList<Id>('/cart/app/create', lines)

export const checkMallOrderStock = (lines: OrderLine[]) =>
  tayuline.post<StockAnswer>('/product/app/order/check-stock', lines)

export interface StockRegistration {
  productId: Id
  /** null: the goods as a whole. */
  specId: Id | null
  expectNum: number
  remark: string
}

/** The clinic is told when there is stock again. */
export const lackRegister = (data: StockRegistration) => tayuline.post('/stock-register/app/register', data)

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

export const getMallOrderNum = () => tayuline.postRecord<ShopOrderCounts>('/product/app/find-order-number')
