import { config } from '@/utils/config'
import type { Id } from '@/utils/values'

interface CartItem {
  cartId?: Id
  productMakes?: { makeId: Id; num: number; amount: number }[] | null
  num: number
  price: number
  productId: Id
  specId?: Id
  image?: string
  productName: string
  specCode?: string
}

/** Writes cart items as the lines of an order; the back-end keeps pictures by their path alone. */
export function formatMallOrderParams(items: CartItem[]) {
  return items.map(({ cartId, productMakes, num, price, productId, specId, image, productName, specCode }) => ({
    cartId,
    makeParams: (productMakes ?? []).map((make) => ({ makeId: make.makeId, num: make.num, price: make.amount })),
    num,
    price,
    productId,
    specId,
    image: (image ?? '').replace(config.imgUrl, ''),
    productName,
    specCode,
  }))
}
