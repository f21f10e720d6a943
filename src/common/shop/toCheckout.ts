import { type PageNavigation, getStorage, setStorage } from '@/host'
import type { CheckoutLine } from '@/domain/shop/checkoutLine'
import { forgetKept } from '@/utils/kept'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The goods that the checkout is about. */
    checkedMallProducts: CheckoutLine[]
  }
}

const CHECKOUT = '/shoppingMall/orderConfirm'

export const checkoutLines = (): CheckoutLine[] => getStorage('checkedMallProducts') ?? []

/** Goes on to the checkout with these goods. */
export function toCheckout(page: PageNavigation, lines: CheckoutLine[]): Promise<void> {
  setStorage('checkedMallProducts', lines)
  forgetKept(CHECKOUT)
  return page.navigateTo(CHECKOUT)
}
