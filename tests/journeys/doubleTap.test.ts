import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder } from '../../backend/core/orders'
import { sendCase } from '../../backend/samples/aligners'
import { expect, stillPage, test } from './fixture'
import { button, caseOf, press, sheet, shown, stopClock } from './page'

/** A finger at one place, as often as it likes: unlike a locator, it doesn't look where it taps. */
async function fingerOn(page: Page, name: string): Promise<() => Promise<void>> {
  await button(page, name).click({ trial: true })
  const { x, y, width, height } = (await button(page, name).boundingBox())!
  return () => page.touchscreen.tap(x + width / 2, y + height / 2)
}

/** Lets time go on step by step, and no longer than until this has come up. */
const runUntil = (page: Page, comesUp: () => Promise<boolean>) =>
  expect(async () => {
    await page.clock.runFor(20)
    expect(await comesUp()).toBe(true)
  }).toPass({ intervals: [0], timeout: 15_000 })

/** A complete case that was not sent. */
function draft(backend: Backend): string {
  const at = sendCase(backend, 'c4', '测试患者甲', '13900000001')
  const more = { crowdRemovalMethod: [1], repairSpaceForSmall: 1, repairSpaceForMissing: 2, prioritizeBeautyOrFunc: 2 }
  Object.assign(at.stage.diagnosis!.diagnosisInfo!, more)
  move(at, STATUS.incomplete)
  return at.order.orderId
}

/** A case whose models lie ready in the clinic. */
function waitingModels(backend: Backend): string {
  const order = newOrder(backend, 'c4', PRODUCT.denture)
  Object.assign(order.info, { orderType: PRODUCT.denture, brandId: 3, brandSerie: '经典版' })
  order.stages[0].images = { imageInfoList: [], postModel: true, expressType: 2 }
  move(latest(backend, order), STATUS.submitted)
  return order.orderId
}

for (const { tapped, address, opener, comesUp, answer } of [
  {
    tapped: '下一步',
    address: (backend: Backend) => `/create/invisiblePages/create/create?stepNum=3&orderId=${draft(backend)}`,
    comesUp: (page: Page) => expect(page.getByRole('heading', { name: '测试患者甲' })).toBeVisible(),
    answer: '上一步',
  },
  {
    tapped: '删除',
    address: (backend: Backend) => (draft(backend), '/components/stagingbox/stagingbox'),
    comesUp: (page: Page) => expect(button(page, '确定')).toBeVisible(),
    answer: '取消',
  },
  {
    tapped: '确 定',
    address: (backend: Backend) => `/components/mailimodel/mailimodel?orderId=${waitingModels(backend)}`,
    opener: /^取件时间/,
    comesUp: (page: Page) => expect(sheet(page, '时间选择')).toBeHidden(),
    answer: '立即寄送',
  },
]) {
  test(`the second tap on "${tapped}" does nothing with what the first one has brought`, async ({ page, backend }) => {
    await backend.as('13800000004')
    await page.goto(`/#${address(backend)}`)
    if (opener) await page.getByRole('button', { name: opener }).click()
    const tap = await fingerOn(page, tapped)
    await tap()
    await comesUp(page)
    const before = backend.requests.length
    await tap()
    // Who has read it taps again, and gets it.
    await press(page, answer)
    const changes = backend.requests.slice(before).filter(({ path }) => /submit|delete|delivery/.test(path))
    expect(changes).toEqual([])
  })
}

test('a tap after a long wait does nothing with what comes up at that moment', async ({ page, backend }) => {
  await page.clock.install()
  await backend.as('13800000004')
  await page.goto(`/#/create/invisiblePages/create/create?stepNum=3&orderId=${draft(backend)}`)
  const tap = await fingerOn(page, '下一步')
  await stopClock(page)
  const answer = backend.switches.hang(/^(POST|PUT) /)
  const before = backend.requests.length
  await tap()
  await page.clock.runFor(5000)
  answer()
  await runUntil(page, () => page.getByRole('heading', { name: '测试患者甲' }).isVisible())
  await tap()
  await page.clock.resume()
  await press(page, '上一步')
  expect(backend.requests.slice(before).filter(({ path }) => path.includes('submit'))).toEqual([])
})

test('a tap after a long wait confirms no order whose price has only just come', async ({ page, backend }) => {
  await page.clock.install()
  await backend.as('13800000004')
  const order = backend.state.orders.find(({ orderType }) => orderType === PRODUCT.sportsBraces)!
  backend.state.sheets = []
  move(latest(backend, order), STATUS.incomplete)
  await page.goto(`/#/createB/sportsBraces/create?stepNum=2&orderId=${order.orderId}`)
  const tap = await fingerOn(page, '提 交')
  await stopClock(page)
  const answer = backend.switches.hang(/order-pay-info/)
  await tap()
  await runUntil(page, () => page.getByRole('heading', { name: '确认订单' }).isVisible())
  await stillPage(page)
  // Longer than the place of a tap is watched where nothing is loading.
  await page.clock.runFor(5000)
  answer()
  await runUntil(page, () => page.locator('.confirm .van-button--primary:enabled').isVisible())
  const isRefused = page.evaluate(
    () =>
      new Promise((done) => {
        window.addEventListener('click', (event) => done(event.defaultPrevented), { capture: true, once: true })
      }),
  )
  await tap()
  expect(await isRefused).toBe(true)
})

test('a payment is confirmed as soon as its password is typed', async ({ page, backend }) => {
  await backend.as('13800000004')
  const { orderId } = caseOf(backend, '示例患者壬')
  const { payInfoId } = backend.state.sheets.find((one) => one.orderId === orderId)!
  const query = `orderType=2&orderPayId=${payInfoId}&price=1.00&orderTypeKey=dentureTeeth&orderId=${orderId}`
  await page.goto(`/#/components/confirmOrder/paymentMode?${query}`)
  await page.getByRole('checkbox', { name: '余额支付' }).click()
  const tap = await fingerOn(page, '立即支付')
  await tap()
  await expect(page.getByPlaceholder('请输入支付密码')).toBeFocused()
  await button(page, '确认').scrollIntoViewIfNeeded()
  await page.keyboard.type('123456')
  await tap()
  await expect(page.getByText('余额支付成功')).toBeVisible()
})

test('a count goes up as fast as it is tapped', async ({ page, backend }) => {
  await backend.as('13800000004')
  await page.goto('/#/shoppingMall/shoppingCart')
  const count = shown(page).getByRole('textbox').last()
  const tap = await fingerOn(page, '增加')
  const before = Number(await count.inputValue())
  for (let time = 0; time < 4; time++) await tap()
  await expect(count).toHaveValue(String(before + 4))
})

test('a sheet that grows under the finger adds none of the goods that it recommends', async ({ page, backend }) => {
  await backend.as('13800000004')
  await page.goto(`/#/shoppingMall/productDetail?productId=${backend.state.goods[0].productId}`)
  await press(page, '加入购物车')
  const tap = await fingerOn(page, '增加')
  await tap()
  await page.waitForFunction(() => document.body.innerText.includes('推荐搭配'))
  await tap()
  const counts = page.getByRole('dialog').getByRole('textbox')
  await expect(counts).toHaveCount(3)
  await expect(counts.nth(1)).toHaveValue('1')
  await expect(counts.last()).toHaveValue('0')
})

test('a wheel turns on as fast as it is tapped', async ({ page, backend }) => {
  await backend.as('13800000004')
  await page.goto('/#/components/accountSetting/accountSetting')
  await page.getByRole('button', { name: /^出生日期/ }).click()
  // Each time the day below the chosen one, at the same place.
  for (const day of ['02', '03', '04']) await (await fingerOn(page, day))()
  await expect(page.locator('.van-picker-column__item--selected').last()).toHaveText('04')
})
