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
