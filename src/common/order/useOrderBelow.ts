import { type QueryInput, getCurrentPages, usePage } from '@/host'
import { useFresh } from '@/api/sendOnce'
import type { Id } from '@/utils/values'

/**
 * For a page beside an order. Mostly the order's own page lies below. Where a link has opened this one, "back" leads to
 * the order as soon as something has changed.
 */
export function useOrderBelow(orderPage: string, query: () => { orderId: Id | null } & QueryInput) {
  const page = usePage()
  let hasChanged = false
  useFresh(() => (hasChanged = true))

  async function openOrder(): Promise<void> {
    const { orderId } = query()
    const pages = getCurrentPages()
    const isIts = (one: (typeof pages)[0]) => `/${one.route}` === orderPage && one.query.orderId === String(orderId)
    const above = pages.length - 1 - pages.findLastIndex(isIts)
    await (above < pages.length ? page.navigateBack(above) : page.redirectTo(orderPage, query()))
  }

  return { openOrder, goBack: () => (hasChanged ? openOrder() : page.navigateBack()) }
}
