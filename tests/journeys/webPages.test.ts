import type { Page } from '@playwright/test'
import type { PartnerEvent, PartnerPayload } from '../../src/host'
import { expect, stillPage, test } from './fixture'

const frame = (page: Page) => page.frameLocator('iframe')
async function choose(page: Page, label: string) {
  await stillPage(page)
  await frame(page).getByRole('button', { name: label }).click()
}

/** The web-view page above the account tab, with what its opener leaves for it. */
async function open(page: Page, baseURL: string, path: string, query = '', left: Record<string, unknown> = {}) {
  await page.goto('/#/pages/account/account')
  await expect(page.getByText('我的').last()).toBeVisible()
  await page.evaluate((records) => {
    for (const [key, value] of Object.entries(records)) sessionStorage.setItem(key, JSON.stringify(value))
  }, left)
  await page.goto(`/#/components/webview/index?src=${encodeURIComponent(baseURL + path)}${query}`)
  await expect(frame(page).getByText('本地后端的示例页面')).toBeVisible()
}

test.beforeEach(({ backend }) => backend.as('13800000002'))

for (const [path, query, choice, way] of [
  [
    '/web/payment/confirmPay',
    '&pathPage=push&orderId=5&orderType=2',
    '付款完成',
    '/order/detail/index?orderId=5&type=home',
  ],
  ['/web/payment/confirmPay', '', '合并支付', '/components/mergePay/index'],
  ['/web/payment/submitPay?orderTypeKey=shoppingMall', '', '付款完成', '/shoppingMall/orderList'],
  [
    '/web/viewer/child/childPhone?orderId=5&programId=7',
    '',
    '确认方案',
    '/components/confirmOrder/index?orderType=childCorrect&orderId=5',
  ],
]) {
  test(`"${choice}" on ${path} leads to ${way}`, async ({ page, baseURL }) => {
    await open(page, baseURL!, path, query)
    await choose(page, choice)
    await expect(page).toHaveURL((url) => url.hash.startsWith(`#${way}`))
  })
}

test('back and close', async ({ page, baseURL, backend }) => {
  const agreement = '/web/agreements/useragreement.html'
  await open(page, baseURL!, agreement, '&title=用户协议')
  await expect(page.getByRole('heading', { name: '用户协议' })).toBeVisible()
  await page.waitForLoadState('networkidle')
  const before = backend.requests.length
  await page.reload()
  await expect(frame(page).getByText('本地后端的示例页面')).toBeVisible()
  expect(backend.requests).toHaveLength(before)
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  await expect.poll(() => backend.requests.slice(before).map(({ path }) => path)).toContain('/tenant-api/account/info')

  await open(page, baseURL!, agreement, '', { webviewurl: 'pages/home/home' })
  await page.getByRole('button', { name: '返回', exact: true }).click()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)
  await open(page, baseURL!, agreement, '', { webviewurl: 'pages/home/home' })
  await page.goBack()
  await expect(page).toHaveURL(/#\/pages\/home\/home$/)

  await open(page, baseURL!, agreement, '&type=mergePay')
  await page.goBack()
  await expect(page).toHaveURL(/#\/components\/mergePay\/index$/)
})

test('a web page in which the user went on is left in one step', async ({ page, baseURL }) => {
  await open(page, baseURL!, '/web/agreements/useragreement.html')
  for (const part of ['a', 'b']) {
    await page
      .frames()[1]
      .evaluate((name) => Object.assign(document.createElement('a'), { href: `#${name}` }).click(), part)
    await page.waitForTimeout(100)
  }
  await page.getByRole('button', { name: '返回', exact: true }).click()
  await expect(page).toHaveURL(/#\/pages\/account\/account$/)
})

/** Earlier journeys have filled the history of their window, so that its length tells nothing any more. */
async function newWindow(page: Page) {
  await page.goto('/')
  return page.context().newPage()
}

test('a web page in which the user went on is left at once on a phone that tells nothing of its history', async ({
  page,
  baseURL,
}) => {
  const tab = await newWindow(page)
  await tab.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }))
  await tab.clock.install()
  await open(tab, baseURL!, '/web/agreements/useragreement.html')
  await tab.frames()[1].evaluate(() => history.pushState(1, ''))
  // Nothing is tried a second time.
  await tab.clock.pauseAt(Date.now() + 60_000)
  await tab.getByRole('button', { name: '返回', exact: true }).click()
  await expect(tab).toHaveURL(/#\/pages\/account\/account$/)
})

test('what a web page has led on to is left in one step', async ({ page, baseURL }) => {
  const tab = await newWindow(page)
  await open(tab, baseURL!, '/web/payment/confirmPay')
  await tab.frames()[1].evaluate(() => history.pushState(1, ''))
  await choose(tab, '合并支付')
  await expect(tab).toHaveURL(/#\/components\/mergePay\/index$/)
  await tab.goBack()
  await expect(tab).toHaveURL(/#\/pages\/account\/account$/)
})

test('the way back leads to a web page in which the user went on, not to a second one above it', async ({
  page,
  baseURL,
}) => {
  const tab = await newWindow(page)
  await open(tab, baseURL!, '/web/viewer/child/childPhone?orderId=5&programId=7')
  await tab.frames()[1].evaluate(() => {
    history.pushState(1, '')
    // As an iPhone does.
    parent.history.replaceState(null, '')
  })
  await choose(tab, '确认方案')
  await expect(tab).toHaveURL(/#\/components\/confirmOrder\/index/)
  await tab.goBack()
  await expect(tab).toHaveURL(/#\/components\/webview\/index/)
  await tab.getByRole('button', { name: '返回', exact: true }).click()
  await expect(tab).toHaveURL(/#\/pages\/account\/account$/)
})

test('a long way inside a web page leaves the way back as it was', async ({ page, baseURL }) => {
  await open(page, baseURL!, '/web/agreements/useragreement.html')
  // The browser keeps fifty steps, and drops those of the app first.
  await page.frames()[1].evaluate(async () => {
    for (let step = 0; step < 50; step++) {
      history.pushState(step, '')
      await new Promise((resolve) => setTimeout(resolve, 10))
    }
  })
  await page.getByRole('button', { name: '返回', exact: true }).click()
  await page.getByRole('button', { name: '头像' }).click()
  await expect(page).toHaveURL(/accountSetting$/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/pages\/account\/account$/)
  await expect(page.getByText('修改密码')).toBeHidden()
})

test('a web page that is opened without a line can be asked for again', async ({ page, baseURL }) => {
  const agreement = '/web/agreements/useragreement.html'
  await open(page, baseURL!, agreement)
  await page.getByRole('button', { name: '返回', exact: true }).click()
  await page.context().setOffline(true)
  await page.evaluate((src) => (location.hash = `/components/webview/index?src=${src}`), baseURL! + agreement)
  await expect(page.getByText('加载失败')).toBeVisible()
  await page.context().setOffline(false)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(frame(page).getByText('本地后端的示例页面')).toBeVisible()
})

test('a page of another host gets no token, no camera, no title and no say', async ({ page, baseURL }) => {
  const elsewhere = baseURL!.replace('localhost', '127.0.0.1')
  await open(page, elsewhere, '/web/payment/confirmPay', '&title=用户协议&pathPage=pictureAnalysis')
  expect(page.frames()[1].url()).toBe(`${elsewhere}/web/payment/confirmPay`)
  await expect(page.locator('iframe')).toHaveAttribute('allow', 'fullscreen')
  await expect(page.getByRole('heading', { name: new URL(elsewhere).host })).toBeVisible()
  await choose(page, '合并支付')
  await page.frames()[1].evaluate(() => {
    const link = Object.assign(document.createElement('a'), { href: '/web/share', target: '_top', text: '领奖' })
    document.body.prepend(link)
  })
  await frame(page).getByText('领奖').click()
  await page.waitForTimeout(300)
  await expect(page).toHaveURL(/#\/components\/webview\/index/)
})

test('models are uploaded to the data that a wizard has parked', async ({ page, baseURL }) => {
  await page.goto('/#/pages/account/account')
  const ask = (method: string, path: string, body?: object) =>
    page.evaluate(
      async ([how, where, sent]) => {
        const headers = { Authorization: JSON.parse(localStorage.token), 'Content-Type': 'application/json' }
        return (await (await fetch(`/tayuline-api/order${where}`, { method: how, headers, body: sent })).json()).data
      },
      [method, path, body && JSON.stringify(body)] as const,
    )
  const code: string = await ask('POST', '/temp-s/12', { orderId: 12, remark: '未保存' })
  await open(page, baseURL!, '/web/modelUpload', '&pathPage=modelUpload', { modelViewParams: { orderId: 12, code } })
  await expect(frame(page).getByText(`code：${code}`)).toBeAttached()
  await choose(page, '上传上下颌模型')
  await expect(page).toHaveURL(/#\/pages\/account\/account$/)
  expect(await ask('GET', `/temp-g?orderId=12&code=${code}`)).toMatchObject({
    remark: '未保存',
    imageInfoList: [{ photoName: 'fileMaxilla' }, { photoName: 'fileMandible' }],
  })
})

test("a return through the partner's app", async ({ page }) => {
  await page.addInitScript(() => {
    localStorage.setItem('pexToken', '"P1"')
    window.phoneShell = {
      getReferrerData: () => ({ token: 'P1', path: '/order/detail/index?orderId=5&type=home' }),
      onPartnerEvent: (handler) => Object.assign(window, { send: handler }),
      callPartnerHost: async (_payload: PartnerPayload) => undefined,
    }
  })
  await page.goto('/#/pages/home/home')
  await expect(page.getByText('首页').last()).toBeVisible()
  const send = (event: PartnerEvent, left: Record<string, unknown> = {}) =>
    page.evaluate(
      ([given, records]) => {
        for (const [key, value] of Object.entries(records)) sessionStorage.setItem(key, JSON.stringify(value))
        ;(window as unknown as { send: (event: PartnerEvent) => void }).send(given)
      },
      [event, left] as const,
    )
  await send({}, { pexWebType: 'details', payInfoParams: { orderId: 5, orderType: 'dentureTeeth' } })
  await expect(page).toHaveURL(/#\/order\/detail\/index\?orderId=5&type=home$/)
  expect(await page.evaluate(() => [sessionStorage.pexWebType, sessionStorage.payInfoParams])).toEqual([
    undefined,
    undefined,
  ])
  const message = { backType: 'detail', orderTypeKey: 'mergePay', orderType: 2 }
  await send({ uniObj: JSON.stringify(JSON.stringify(message)) })
  await expect(page).toHaveURL(/#\/components\/mergePay\/index$/)
})
