import { getCurrentPages, onPullDownRefresh, onShow, onUnload, removeStorage, setStorage, usePage } from '@/host'
import { useFresh } from '@/api/sendOnce'
import { PRODUCT, PRODUCTS } from '@/domain/products'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The order whose row the list of cases has to load anew. */
    Refreshnot: string
    /** The page from which an aligner case was opened. */
    backType: string
  }
}

const CASES = '/pages/orderList/orderList'
const HOME = '/pages/home/home'

/** Pages that an order is opened from; they are usually still there. */
const ORIGINS: Record<string, string> = {
  received: '/components/received/received',
  untreated: '/components/untreated/untreated',
  programme: '/components/programme/programme',
  quickOrder: '/create/quickCreate/quickOrder',
  frozenAmount: '/components/clinicData/frozenAmount',
  quota: '/components/clinicData/quotaData',
  balance: '/components/clinicData/balanceData',
  coupon: '/components/myCoupon/myCoupon',
}

/** An order's page: when it loads, and where "back" leads. */
export function useOrderPage(load: () => unknown) {
  const { route, query, ...page } = usePage()
  const { orderId = '', type: origin = 'home' } = query
  const isAligner = `/${route}` === PRODUCTS[PRODUCT.aligner].page

  onPullDownRefresh(load)
  // Laboratory and colleagues move the order on while nobody looks at it.
  useFresh(load, { everyShow: true })
  onShow(() => {
    setStorage('orderId', orderId)
    if (isAligner) setStorage('backType', origin)
  })
  onUnload(() => removeStorage('orderId'))

  async function goBack(): Promise<void> {
    if (origin === 'home') {
      setStorage('Refreshnot', orderId)
      return page.switchTab(CASES)
    }
    if (origin === 'homepage') return page.switchTab(HOME)
    if (!Object.hasOwn(ORIGINS, origin)) return page.navigateBack()

    const pages = getCurrentPages()
    const above = pages.length - 1 - pages.findLastIndex((one) => `/${one.route}` === ORIGINS[origin])
    if (above < pages.length) return page.navigateBack(above)
    return isAligner && origin === 'programme' ? page.navigateBack() : page.redirectTo(ORIGINS[origin])
  }

  return { goBack }
}
