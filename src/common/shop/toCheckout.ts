import { type PageNavigation, getStorage, removeStorage, setStorage } from '@/host'
import type { CheckoutLine } from '@/domain/shop/checkoutLine'
import { forgetKept } from '@/utils/kept'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The goods that the checkout is about. */
    checkedMallProducts: CheckoutLine[]
    /** Specifications of the goods for which the checkout keeps what was typed. */
    typedForGoods: string
  }
}

const CHECKOUT = '/shoppingMall/orderConfirm'

export const checkoutLines = (): CheckoutLine[] => getStorage('checkedMallProducts') ?? []

/** Goes on to the checkout with these goods. */
export function toCheckout(page: PageNavigation, lines: CheckoutLine[]): Promise<void> {
  const specs = lines
    .map(({ specId }) => specId)
    .sort()
    .join()
  if (getStorage('typedForGoods') !== specs) forgetKept(CHECKOUT)
  setStorage('typedForGoods', specs)
  setStorage('checkedMallProducts', lines)
  return page.navigateTo(CHECKOUT)
}

/** The order stands: the next one begins anew, also with the same goods. */
export const endCheckout = () => removeStorage('typedForGoods')
