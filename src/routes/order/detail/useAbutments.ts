import { getCurrentPages, getStorage, onShow, onUnload, removeStorage, setStorage, showToast, usePage } from '@/host'
import { type AbutmentVerdict, dentureorderanalogaudit } from '@/api/denture'
import { orderChanged } from '@/common/order/useOrderPage'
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

  async function judge(verdict: AbutmentVerdict, done: string): Promise<void> {
    // A lost answer or a refusal may mean that it is decided: "back" then shows how the order stands.
    setStorage('action', true)
    await dentureorderanalogaudit(verdict)
    showToast(done)
    if (!page.isShown()) return orderChanged()
    await openOrder()
  }

  return {
    page,
    orderId,
    dataId,
    judge,
    goBack: () => (getStorage('action') ? openOrder() : page.navigateBack()),
  }
}
