import { PRODUCT } from '@/domain/products'
import { STATUS } from '@/domain/order/orderStatus'
import { statusOf } from '../../backend/orders'
import { expect, test } from './fixture'

declare global {
  interface Window {
    moved: number
  }
}

/** Above it a page counts as restless: whoever taps may hit something else. */
const MOST = 0.1

for (const [address, last] of [
  ['/pages/account/account', '设置'],
  ['/components/manageMent/manageMent', '会员升降级'],
  ['/components/confirmOrder/index?orderType=dentureTeeth&orderId=', '价格明细'],
])
  test(`nothing moves on ${address} while its answers come one by one`, async ({ page, backend }) => {
    await backend.as('13800000004')
    const unpaid = backend.state.orders.find(
      (order) => order.orderType === PRODUCT.denture && statusOf(order) === STATUS.unpaid,
    )
    await page.addInitScript(() => {
      window.moved = 0
      new PerformanceObserver((list) => {
        for (const shift of list.getEntries()) window.moved += (shift as unknown as { value: number }).value
      }).observe({ type: 'layout-shift', buffered: true })
    })
    let asked = 0
    await page.route(/-api\//, async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 300 + 100 * (asked++ % 6)))
      await route.continue()
    })
    await page.goto(`/#${address}${address.endsWith('=') ? unpaid!.orderId : ''}`)
    await expect(page.getByText(last, { exact: true })).toBeVisible()
    await page.waitForLoadState('networkidle')
    expect(await page.evaluate(() => window.moved)).toBeLessThan(MOST)
  })
