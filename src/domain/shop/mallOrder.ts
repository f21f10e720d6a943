import { config } from '@/utils/config'
import type { CheckoutLine } from './checkoutLine'

/** Writes chosen goods as the lines of an order; the back-end keeps pictures by their path alone. */
export function formatMallOrderParams(items: CheckoutLine[]) {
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
