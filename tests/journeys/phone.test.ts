import { expect, test } from './fixture'
import { lookAway, press, shown, tap, tell } from './page'

test('a tapped tab lights up before its page has come', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/pages/create/create')
  const cases = page.getByRole('button', { name: '病例', exact: true })
  await expect(cases).toBeVisible()
  let release = () => {}
  const held = new Promise<void>((resolve) => (release = resolve))
  await page.route(/\.js$/, async (route) => (await held, route.continue()))
  await cases.click()
  await expect(cases).toHaveAttribute('aria-current', 'page')
  await expect(page).toHaveURL(/#\/pages\/create\/create$/)
  release()
  await expect(page).toHaveURL(/#\/pages\/orderList\/orderList$/)
})

test('what is tapped without a line comes once the line is back', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/components/accountSetting/accountSetting')
  await page.waitForLoadState('networkidle')
  // `page.route` would switch off the browser's cache, in which the app's files have to lie.
  await page.context().setOffline(true)
  await tap(page, '修改密码')
  await tell(page, '页面加载失败，请检查网络后重试')
  await page.context().setOffline(false)
  await tap(page, '修改密码')
  await expect(page.getByPlaceholder('请输入旧密码')).toBeVisible()
  // Older browsers than this one never ask again for a module that was lost: it has to be fetched first.
  const ways = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name }) => name.includes('/modifypass-'))
      .map(({ initiatorType }) => initiatorType),
  )
  expect(ways).toContain('fetch')
})

test('pulling down ends, also where there is nothing to refresh', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/pages/mall/index')
  const track = page.locator('.van-pull-refresh__track')
  const touch = (name: string, clientY: number) =>
    track.dispatchEvent(name, { touches: [{ identifier: 0, clientX: 100, clientY }], bubbles: true, cancelable: true })
  await touch('touchstart', 100)
  await touch('touchmove', 400)
  await expect(track).toContainText('释放即可刷新')
  await touch('touchend', 400)
  await expect(track).not.toContainText(/刷新|加载中/)
})

test('back goes back one step of the sign-in, then home, however often', async ({ page }) => {
  await page.goto('/#/pages/home/home')
  for (let time = 0; time < 2; time++) {
    await page.getByRole('button', { name: '我的', exact: true }).click()
    await page.getByText('账号密码登录').click()
    await expect(page.getByPlaceholder('请输入密码')).toBeVisible()
    await page.goBack()
    await expect(page.getByText('账号密码登录')).toBeVisible()
    await page.goBack()
    await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  }
})

for (const [problem, message] of [
  ['QuotaExceededError', '手机存储空间不足'],
  ['SecurityError', '请允许浏览器保存数据'],
] as const) {
  test(`a browser that keeps nothing (${problem}) is told of`, async ({ page }) => {
    await page.addInitScript((name) => {
      const fail = () => {
        throw new DOMException('', name)
      }
      if (name === 'SecurityError') Object.defineProperty(window, 'localStorage', { get: fail })
      else Storage.prototype.setItem = fail
    }, problem)
    await page.goto('/')
    await expect(page.getByText(message)).toBeVisible()
  })
}

test('a phone that has become full shows the cases all the same', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/pages/create/create')
  await page.waitForLoadState('networkidle')
  await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })
  await press(page, '病例')
  await expect(shown(page).locator('[data-row]').first()).toBeVisible()
})

test("an app that has lain open over night goes by today's days", async ({ page, backend }) => {
  backend.reset('2026-05-06 17:30:00')
  await backend.as('13800000004')
  for (const [address, evening, morning] of [
    ['mailimodel/mailimodel', '05-06（今天）', '05-07（今天）'],
    ['clinicData/balanceData', '2026-04-06 - 2026-05-06', '2026-04-07 - 2026-05-07'],
  ]) {
    await page.clock.setFixedTime('2026-05-06T17:30:00+08:00')
    await page.goto(`/#/components/${address}`)
    await expect(shown(page)).toContainText(evening)
    await page.clock.setFixedTime('2026-05-07T08:30:00+08:00')
    await lookAway(page)
    await expect(shown(page)).toContainText(morning)
  }
})

test("the phone's back key closes a menu or the ways to share before their page", async ({ page, backend }) => {
  await backend.as('13800000004')
  const goods = `/shoppingMall/productDetail?productId=${backend.state.goods[0].productId}`
  for (const [address, opener, entry] of [
    ['/components/baseEmployee/baseEmployee', '就职状态', '离职'],
    [goods, '分享', '复制链接'],
  ]) {
    await page.goto(`/#${address}`)
    await page.getByRole('button', { name: opener, exact: true }).click()
    const choice = page.getByText(entry, { exact: true })
    await expect(choice).toBeVisible()
    await page.goBack()
    await expect(choice).toBeHidden()
    await expect(page).toHaveURL(`/#${address}`)
  }
})
