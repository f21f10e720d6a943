import type { ShopOrderLine } from '@/api/shopOrder'
import type { CheckoutLine } from '@/domain/shop/checkoutLine'
import { imageAddress } from '@/utils/imageList'

export type OrderedLine = CheckoutLine & Pick<ShopOrderLine, 'shelfStatus'>

/** The goods of an order as they are shown, and ordered again. */
export const linesOf = (lines: ShopOrderLine[] | undefined): OrderedLine[] =>
  (lines ?? []).map(({ productPayMakes, image, ...line }) => ({
    ...line,
    image: image && imageAddress(image),
    productMakes: productPayMakes,
  }))
