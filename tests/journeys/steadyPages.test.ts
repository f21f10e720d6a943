import type { OrderKindKey } from '@/domain/order/orderKinds'
import type { Backend } from '../../backend/area'
import { expect, test } from './fixture'
import { caseOf } from './page'

declare global {
  interface Window {
    moved: number
  }
}

/** Above it a page counts as restless: whoever taps may hit something else. */
const MOST = 0.1

const payment = (backend: Backend, orderType: OrderKindKey, patient: string) => {
  const { orderId } = caseOf(backend, patient)
  const programId = backend.state.plans.findLast((plan) => plan.orderId === orderId)?.id ?? ''
  return `/components/confirmOrder/index?orderType=${orderType}&orderId=${orderId}&programId=${programId}`
}

const PAGES: [name: string, address: (backend: Backend) => string, last: string, late?: RegExp][] = [
  ['the account tab', () => '/pages/account/account', '设置'],
  ['the account tab, that of its clinics late,', () => '/pages/account/account', '设置', /switch-clinic/],
  ["the clinic's rights", () => '/components/manageMent/manageMent', '会员升降级'],
  ['the payment of a denture', (backend) => payment(backend, 'dentureTeeth', '示例患者壬'), '价格明细'],
  ['the payment of a plan', (backend) => payment(backend, 'invisibleOrder', '示例患者乙'), '价格明细'],
  ['the last instalment of a plan', (backend) => payment(backend, 'invisibleOrder', '示例患者戊'), '价格明细'],
]

for (const [name, address, last, late] of PAGES)
  test(`nothing moves while the answers for ${name} come one by one`, async ({ page, backend }) => {
    await backend.as('13800000004')
    await page.addInitScript(() => {
      window.moved = 0
      new PerformanceObserver((list) => {
        for (const shift of list.getEntries()) window.moved += (shift as unknown as { value: number }).value
      }).observe({ type: 'layout-shift', buffered: true })
    })
    let asked = 0
    await page.route(/-api\//, async (route) => {
      const delay = late?.test(route.request().url()) ? 1500 : 300 + 100 * (asked++ % 6)
      await new Promise((resolve) => setTimeout(resolve, delay))
      await route.continue()
    })
    await page.goto(`/#${address(backend)}`)
    await expect(page.getByText(last, { exact: true })).toBeVisible()
    await page.waitForLoadState('networkidle')
    expect(await page.evaluate(() => window.moved)).toBeLessThan(MOST)
  })
