import { expect, test } from './fixture'
import { shown } from './page'

/** What a page says in place of figures and lists that have not come: never that there are none. */
const CASES = [
  ['/components/clinicData/balanceData', /getClinicConsumeData/, '门诊余额￥--'],
  ['/components/clinicData/quotaData', /home\/my/, '账期额度 ￥--'],
  ['/components/points/accountPoint', /myIntegration/, '我的积分：--'],
  ['/components/mailimodel/mailimodel', /modelSend\/list/, '加载失败，重新加载'],
  ['/components/mailimodel/mailimodel', /listAddress/, '地址加载失败，点击重试'],
  ['/components/manageMent/manageMent', /vip\/rights/, '加载失败 重新加载'],
] as const

for (const [address, request, text] of CASES) {
  test(`${address} without an answer to ${request.source}`, async ({ page, backend }) => {
    await backend.as('13800000004')
    backend.switches.disconnect(request)
    await page.goto(`/#${address}`)
    await expect(shown(page)).toContainText(text)
  })
}

test('what has opened without a line comes once it is back', async ({ page, context, backend }) => {
  await backend.as('13800000004')
  await page.goto('/#/pages/mall/index')
  await page.getByRole('button', { name: /^商城订单/ }).click()
  await expect(page).toHaveURL(/shoppingMall\/orderList/)
  await expect(shown(page)).toContainText('硅橡胶印模材料')
  await page.goBack()
  await context.setOffline(true)
  await page.getByRole('button', { name: /^商城订单/ }).click()
  await expect(shown(page)).toContainText('加载失败')
  await context.setOffline(false)
  await expect(shown(page)).toContainText('硅橡胶印模材料')
})

test('the app asks again for its style sheet, and does not begin without it', async ({ page }) => {
  const style = /assets\/index-.*\.css/
  await page.route(style, (route) => route.abort(), { times: 1 })
  await page.goto('/')
  await expect(page.locator('.phone')).toHaveCSS('position', 'fixed')
  await page.route(style, (route) => route.abort())
  await page.reload()
  await expect(page.getByText('加载失败，点击重试')).toBeVisible()
  await page.unroute(style)
  await page.getByText('加载失败，点击重试').click()
  await expect(page.locator('.phone')).toHaveCSS('position', 'fixed')
})

test('a script that never comes is told of after a minute, and asked for again', async ({ page }) => {
  await page.clock.install()
  let hangs = true
  // A route that is taken away lets go what hangs.
  await page.route(/assets\/index-.*\.js/, (route) => (hangs ? undefined : route.continue()))
  await page.goto('/', { waitUntil: 'commit' })
  await page.locator('.splash').waitFor()
  await page.clock.runFor(59_000)
  const retry = page.getByText('加载失败，点击重试')
  await expect(retry).toBeHidden()
  await page.clock.runFor(1000)
  const again = page.waitForRequest(/\.js/)
  await retry.click()
  await again
  hangs = false
  await expect(retry).toBeHidden()
  await page.clock.runFor(10_000)
  await expect(page.locator('.phone')).toBeVisible()
  await page.clock.runFor(60_000)
  await expect(retry).toBeHidden()
})

test('so is the first page, where its own script never comes', async ({ page, backend }) => {
  await backend.as('13800000004')
  await page.clock.install()
  let hangs = true
  await page.route(/assets\/accountPoint-.*\.js/, (route) => (hangs ? undefined : route.continue()))
  await page.goto('/#/components/points/accountPoint', { waitUntil: 'commit' })
  await page.locator('.phone .splash').waitFor()
  await page.clock.runFor(60_000)
  hangs = false
  // A click would wait for the page to hold still, which loads anew at once.
  await page.getByText('加载失败，点击重试').dispatchEvent('click')
  await expect(shown(page)).toContainText('我的积分')
})
