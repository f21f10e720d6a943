import { type QueryInput, getCurrentPages, usePage } from '@/host'
import { useFresh } from '@/api/sendOnce'
import type { Id } from '@/utils/values'

/** How many pages lie above the order's own one; none where that one is not open. */
export function pagesAboveOrder(orderPage: string, orderId: Id | null): number | undefined {
  const pages = getCurrentPages()
  const place = pages.findLastIndex((one) => `/${one.route}` === orderPage && one.query.orderId === String(orderId))
  return place < 0 ? undefined : pages.length - 1 - place
}

/**
 * For a page beside an order. Mostly the order's own page lies below. Where a link has opened this one, "back" leads to
 * the order as soon as something has changed.
 */
export function useOrderBelow(orderPage: string, query: () => { orderId: Id | null } & QueryInput) {
  const page = usePage()
  let hasChanged = false
  useFresh(() => (hasChanged = true))

  async function openOrder(): Promise<void> {
    const above = pagesAboveOrder(orderPage, query().orderId)
    await (above ? page.navigateBack(above) : page.redirectTo(orderPage, query()))
  }

  return { openOrder, goBack: () => (hasChanged ? openOrder() : page.navigateBack()) }
}
