import { getCurrentPages, getStorage, onShow, onUnload, removeStorage, setStorage, usePage } from '@/host'
import { buildUrl } from '@/utils/query'

const ORDER_PAGE = 'order/detail/index'

/** The pages on which a dentist judges the abutments for an order. */
export function useAbutments() {
  const page = usePage()
  const { orderId = '', dataId = '' } = page.query

  // A web page that the partner's app has opened from here leads back here.
  onShow(() => setStorage('webviewurl', buildUrl(page.route, page.query)))
  onUnload(() => removeStorage('webviewurl'))

  /** The order's page tells how it goes on. Mostly it lies below, and loads anew. */
  async function openOrder(): Promise<void> {
    const pages = getCurrentPages()
    const above =
      pages.length - 1 - pages.findLastIndex(({ route, query }) => route === ORDER_PAGE && query.orderId === orderId)
    if (above < pages.length) {
      setStorage('action', true)
      return page.navigateBack(above)
    }
    removeStorage('action')
    return page.redirectTo(`/${ORDER_PAGE}`, { orderId, type: 'home' })
  }

  return {
    page,
    orderId,
    dataId,
    openOrder,
    goBack: () => (getStorage('action') ? openOrder() : page.navigateBack()),
  }
}
