import { expect, test } from './fixture'

test('the product agreement comes first though account data are lost at the start', async ({ page, backend }) => {
  backend.state.orderTypes.remindTypes = [1]
  await backend.as('13800000002')
  backend.switches.disconnect('/tenant-api/account/info', { times: 1 })
  backend.switches.disconnect('/tayuline-api/order/open/order/name', { times: 1 })
  const loss = (path: string) => page.waitForEvent('requestfailed', (request) => request.url().endsWith(path))
  const [lostAccount, lostNames] = [loss('/account/info'), loss('/order/name')]
  await page.goto('/#/pages/home/home')
  await lostAccount
  // Another page asks for what was lost.
  await page.getByRole('button', { name: '创建病例' }).click()
  await lostNames
  await page.getByRole('button', { name: '隐形正畸', exact: true }).click()
  await expect(page.getByText('棠岳澈运营主体变更声明')).toBeVisible()
})

test('the product agreement comes first, once for each account', async ({ page, backend }) => {
  backend.state.orderTypes.remindTypes = [1]
  await backend.as('13800000002')
  const confirm = '/tenant-api/account/tayuProtocolConfirm'
  const confirmed = () => backend.requests.filter(({ path }) => path === confirm).length
  const agree = page.getByRole('button', { name: '我已知晓并同意' })
  const entry = (name: string) => page.getByRole('button', { name, exact: true })
  const tabBar = page.getByRole('button', { name: '我的' })

  await page.goto('/#/pages/create/create')
  await entry('固定义齿').click()
  await expect(page).toHaveURL(/#\/create\/dentureTeeth\/create/)
  await page.goBack()

  await entry('隐形正畸').click()
  await expect(page.getByText('棠岳澈运营主体变更声明')).toBeVisible()
  await expect(tabBar).toBeHidden()
  const tick = page.getByRole('checkbox', { name: '我已阅读并同意授权变更' })
  await expect(tick).toBeChecked()
  await tick.click()
  await agree.click()
  await expect(page.getByText('请阅读产品协议并勾选')).toBeVisible()
  expect(confirmed()).toBe(0)

  await page.getByRole('button', { name: '《棠岳澈产品协议》' }).click()
  await expect(page.frameLocator('iframe').getByRole('heading', { name: '产品协议' })).toBeVisible()
  await page.goBack()
  await expect(tabBar).toBeHidden()

  await tick.click()
  backend.switches.refuse(confirm, { times: 1 })
  await agree.click()
  await expect(page.getByText('操作失败')).toBeVisible()
  await expect(agree).toBeVisible()
  await agree.dblclick()
  await expect(page).toHaveURL(/#\/create\/invisiblePages\/create\/create/)
  expect(confirmed()).toBe(2)

  await page.goBack()
  await expect(tabBar).toBeVisible()
  await expect(agree).toBeHidden()
  await entry('隐形正畸').click()
  await expect(page).toHaveURL(/#\/create\/invisiblePages\/create\/create/)
})

test('a banner of the live broadcasts leads to the agreement too', async ({ page, backend }) => {
  backend.state.orderTypes.remindTypes = [1]
  await backend.as('13800000002')
  const banner = { picture: 'static/createBanner.png', url: '/create/invisiblePages/create/create' }
  backend.switches.refuse(/home\/open\/mall/, { code: 200, data: { liveBannerList: [banner] } })
  backend.switches.refuse(/liveBroadcast\/query/, { code: 200, data: { records: [] } })
  await page.goto('/#/pages/home/home')
  await page.locator('.offers').getByRole('button').first().click()
  await expect(page.getByText('棠岳澈运营主体变更声明')).toBeVisible()
})
