import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { yuanText } from '@/utils/money'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder } from '../../backend/core/orders'
import { enter, held } from '../../backend/core/purse'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { caseOf, lookAway, loseLine, press, provide, sent, sheet as popup, tell } from './page'

/** 丁门诊 has money in every purse and the pay password 123456; 丙门诊 has neither. */
const rich = { phone: '13800000004', clinicId: 'c4', userId: 'u4' }
const poor = { phone: '13800000002', clinicId: 'c3', userId: 'u2' }

/** An order for sports guards that waits for ￥312.00. */
function owe(backend: Backend, { clinicId, userId }: typeof rich): Sheet {
  const order = newOrder(backend, clinicId, PRODUCT.sportsBraces, userId)
  const { patientId } = backend.state.patients.find((one) => one.clinicId === clinicId)!
  order.info = { orderType: PRODUCT.sportsBraces, brandId: backend.state.brands[3][0].id, patientId }
  const at = latest(backend, order)
  move(at, STATUS.unpaid)
  return newSheet(backend, { clinicId, orderId: order.orderId, stageId: at.stage.id, price: 31_200 })
}

const open = (page: Page, { payInfoId, orderId }: Sheet, more = {}) => {
  const query = { orderType: '3', orderPayId: String(payInfoId), price: '1.00', orderTypeKey: 'sportsBraces', orderId }
  return page.goto(`/#/components/confirmOrder/paymentMode?${new URLSearchParams({ ...query, ...more })}`)
}

const way = (page: Page, name: string) => page.getByRole('checkbox', { name })
const pay = (page: Page) => press(page, '立即支付')
const dialog = (page: Page) => page.getByRole('alertdialog')

async function enterPassword(page: Page, password = '123456') {
  await page.getByPlaceholder('请输入支付密码').fill(password)
  await press(page, '确认')
}

test('a short balance pays with a provider, once the clinic has a pay password', async ({ page, backend }) => {
  await backend.as(poor.phone)
  await provide(page)
  const { clinicId } = poor
  const amount = 10_000 - held(backend, clinicId, 'balance')
  enter(backend, { clinicId, purse: 'balance', tayuvon: false, type: 2, amount })
  const sheet = owe(backend, poor)
  await open(page, sheet)
  await expect(page.getByText('￥312.00')).toBeVisible()
  await pay(page)
  await expect(page.getByText('请选择支付方式')).toBeVisible()

  await way(page, '余额支付').click()
  await expect(page.getByText('余额不足，可组合付款')).toBeVisible()
  await pay(page)
  await expect(page.getByText('当前账户余额不足，请选择另一种方式进行组合支付')).toBeVisible()
  await way(page, '支付宝支付').click()
  await expect(way(page, '支付宝支付')).toContainText('（支付212.00元）')
  await expect(way(page, '对公支付')).toBeDisabled()

  await pay(page)
  await expect(page.getByText('设置密码')).toBeVisible()
  await press(page, '获取验证码')
  await expect(page.getByText('59后获取')).toBeVisible()
  await page.getByPlaceholder('请输入验证码').fill('123456')
  await page.getByPlaceholder('支付密码，6位数字').fill('111111')
  await page.getByPlaceholder('请确认支付密码').fill('222222')
  await press(page, '确认')
  await expect(page.getByText('两次输入的密码不一致')).toBeVisible()
  await page.getByPlaceholder('请确认支付密码').fill('111111')
  const answer = backend.switches.hang(/clinic\/checkPayInfo/)
  await press(page, '确认')
  await expect(page.getByText('密码设置成功')).toBeVisible()

  // The page learns of the password first.
  await pay(page)
  await expect(page.locator('[aria-busy=true]')).toHaveText('立即支付')
  answer()
  await enterPassword(page, '111111')
  await expect(dialog(page)).toContainText('支付成功')
  await press(page, '确定')
  await expect(page).toHaveURL(`/#/order/detail/index?orderId=${sheet.orderId}&type=home`)
  expect(sent(backend, '/pay/savePayType')).toEqual([{ orderPayId: String(sheet.payInfoId), payType: 5 }])
  expect(sent(backend, '/clinic/balancePay')).toMatchObject([{ type: 3, tayuvon: false }])
  expect(sheet.paid).toMatchObject({ payType: 5, balance: 10_000, third: 21_200 })
})

test('every way pays what the page shows', async ({ page, backend }) => {
  await backend.as(rich.phone)
  backend.switches.refuse(/checkIsPay/)
  await provide(page)
  const ways: [name: string, payType: number, told: string][] = [
    ['余额支付', 4, '余额支付成功'],
    ['账期支付', 3, '账期支付成功'],
    ['支付宝支付', 0, '支付成功'],
    ['微信支付', 1, '支付成功'],
  ]
  for (const [name, payType, told] of ways) {
    await test.step(name, async () => {
      const sheet = owe(backend, rich)
      await open(page, sheet)
      await way(page, name).click()
      await pay(page)
      if (payType > 2) await enterPassword(page)
      await expect(dialog(page)).toContainText(told)
      expect(sheet.paid).toMatchObject({ payType, sums: { payable: 31_200 } })
      await press(page, '确定')
      await expect(page).toHaveURL(/order\/detail/)
    })
  }

  const transferred = owe(backend, rich)
  await open(page, transferred)
  await way(page, '对公支付').click()
  await expect(page.getByText('0000 0000 0001')).toBeVisible()
  await pay(page)
  await expect(dialog(page)).toContainText('我们在收到银行汇款后一个工作日内审核订单')
  await press(page, '确定')
  await expect(page).toHaveURL(/order\/detail/)
  expect(transferred.choice.payType).toBe(2)
})

test('a provider is paid also where the laboratory refuses to tell what the clinic has', async ({ page, backend }) => {
  await backend.as(rich.phone)
  backend.switches.refuse(/clinic\/checkPayInfo/)
  await provide(page)
  const sheet = owe(backend, rich)
  await open(page, sheet)
  await way(page, '支付宝支付').click()
  await expect(way(page, '对公支付')).toHaveCount(0)
  await pay(page)
  await expect(dialog(page)).toContainText('支付成功')
  expect(sheet.paid).toMatchObject({ payType: 0, sums: { payable: 31_200 } })
})

test('several orders are paid at once, and only whole', async ({ page, backend }) => {
  await backend.as(rich.phone)
  const orders = [owe(backend, rich), owe(backend, rich)]
  const members = orders.map(({ payInfoId }) => payInfoId)
  const merged = newSheet(backend, { clinicId: rich.clinicId, kind: 11, members })
  const purse = { clinicId: rich.clinicId, purse: 'balance', tayuvon: false, type: 2 } as const
  enter(backend, { ...purse, amount: 62_399 - held(backend, rich.clinicId, 'balance') })
  await page.goto(`/#/components/confirmOrder/paymentMode?orderPayId=${merged.payInfoId}&orderTypeKey=mergePay`)
  await expect(page.getByText('￥624.00')).toBeVisible()
  await expect(way(page, '余额支付')).toBeDisabled()
  await expect(page.getByText('合并支付')).toHaveCount(0)

  enter(backend, { ...purse, amount: 1 })
  await page.reload()
  await way(page, '余额支付').click()
  await pay(page)
  await enterPassword(page)
  await expect(dialog(page)).toContainText('余额支付成功')
  await press(page, '确定')
  await expect(page).toHaveURL('/#/components/mergePay/index')
  expect(orders.every(({ paid }) => paid)).toBe(true)
})

test('a balance that another payment holds is told, and is there again once that has failed', async ({
  page,
  backend,
}) => {
  await backend.as(rich.phone)
  const [other, sheet] = [owe(backend, rich), owe(backend, rich)]
  const until = backend.clock.now() + 60_000
  const balance = held(backend, rich.clinicId, 'balance')
  other.atProvider = { key: 'k', payType: 6, userId: rich.userId, balance, third: 1, until }
  await open(page, sheet)
  await expect(way(page, '余额支付')).toContainText(`（已冻结￥${yuanText(balance)}）`)
  await expect(way(page, '余额支付')).toBeDisabled()
  await page.request.post('/web/done/refuse?order=key%3Dk')
  await page.reload()
  await expect(way(page, '余额支付')).toBeEnabled()
})

test('a friend pays by a link', async ({ page, backend, context }) => {
  await backend.as(rich.phone)
  const copied = new Promise<string>((resolve) => void context.exposeFunction('copied', resolve))
  await page.addInitScript(() => {
    window.phoneShell = {
      copyText: async (text) => {
        await (window as unknown as { copied(text: string): Promise<void> }).copied(text)
        return true
      },
    }
  })
  const sheet = owe(backend, rich)
  await open(page, sheet)
  await way(page, '找人代付').click()
  await pay(page)
  await expect(page.getByText(`病例编号：${sheet.orderId}`)).toBeVisible()
  await press(page, '复制支付链接')
  const [text, link] = (await copied).split('支付链接：')
  expect(text).toBe('我在棠岳云舟下单了加工产品，请帮我付个款~\n')
  expect(link).toContain(`/paymentOther?orderType=3&payInfoId=${sheet.payInfoId}&shareCode=`)

  const friend = await context.newPage()
  await friend.goto(link)
  await expect(friend.getByText('￥312.00')).toBeVisible()
  await friend.getByRole('button', { name: '付款' }).click()
  await expect(friend.getByText('付款成功')).toBeVisible()
  await friend.close()

  await press(page, '关闭')
  await way(page, '微信支付').click()
  await pay(page)
  await expect(dialog(page)).toContainText('支付成功')
  expect(sent(backend, '/pay/wxpay')).toEqual([])
})

test('nothing is charged twice, whatever is lost on the way', async ({ page, backend }) => {
  await backend.as(rich.phone)
  const balance = held(backend, rich.clinicId, 'balance')
  await open(page, owe(backend, rich))
  await way(page, '余额支付').click()
  await pay(page)
  await enterPassword(page, '654321')
  await expect(page.getByText('支付密码错误，还可以输入4次')).toBeVisible()
  await expect(page.getByPlaceholder('请输入支付密码')).toHaveValue('')

  // The money is taken, and no answer says so, not even to the question whether it was.
  await loseLine(page, /clinic\/balancePay/)
  await enterPassword(page)
  await expect(page.getByText('网络请求失败')).toBeVisible()
  await page.context().setOffline(false)
  await page.reload()
  await page.getByRole('button', { name: '立即支付' }).dblclick()
  await expect(dialog(page)).toContainText('支付成功')
  expect(sent(backend, '/clinic/balancePay')).toHaveLength(1)
  expect(held(backend, rich.clinicId, 'balance')).toBe(balance - 31_200)
  await press(page, '确定')

  // A price that has risen is looked at before it is paid, and whoever leaves pays nothing.
  const sheet = owe(backend, rich)
  await open(page, sheet)
  await way(page, '支付宝支付').click()
  backend.lab.raisePrice(sheet.payInfoId)
  await pay(page)
  await expect(page.getByText('￥343.20')).toBeVisible()
  expect(sent(backend, '/pay/alipay')).toEqual([])
  const free = backend.switches.hang(/savePayType/)
  await pay(page)
  await expect.poll(() => sent(backend, '/pay/savePayType').length).toBe(2)
  await press(page, '返回')
  free()
  await page.waitForTimeout(300)
  expect(sent(backend, '/pay/alipay')).toEqual([])
})

test('a payment can be called off until its password is confirmed, and not after', async ({ page, backend }) => {
  await backend.as(rich.phone)
  const order = owe(backend, rich)
  await open(page, order)
  await way(page, '账期支付').click()
  await pay(page)
  await press(page, '取消')
  await expect(popup(page, '账户支付密码')).toBeHidden()
  await pay(page)
  const answer = backend.switches.hang(/clinic\/checkInfo/)
  await enterPassword(page)
  await expect(popup(page, '账户支付密码')).toHaveAttribute('inert')
  await page.goBack()
  await expect(popup(page, '账户支付密码')).toBeVisible()
  expect(order.paid).toBeUndefined()
  answer()
  await expect(dialog(page)).toContainText('账期支付成功')
  expect(sent(backend, '/clinic/quotaPay')).toHaveLength(1)
})

test('who does not wait for the answer to a payment sees it in the order', async ({ page, backend }) => {
  await backend.as(rich.phone)
  await page.clock.install()
  await page.goto(`/#/order/detail/index?orderId=${owe(backend, rich).orderId}&type=home`)
  await press(page, '立即付款')
  await press(page, '提交')
  await way(page, '余额支付').click()
  await pay(page)
  const answer = backend.switches.hang(/clinic\/balancePay/)
  await enterPassword(page)
  await expect.poll(() => sent(backend, '/clinic/balancePay').length).toBe(1)
  await page.clock.fastForward(10_000)
  await page.goBack()
  await page.goBack()
  await expect(page.locator('.status').last()).toHaveText('待付款')
  answer()
  await tell(page, '余额支付成功')
  await expect(page.locator('.status').last()).toHaveText('待审核')
})

test('a payment that the provider does not confirm can be tried again', async ({ page, backend }) => {
  await backend.as(rich.phone)
  await provide(page, 'pay: 客户端未安装', '用户取消', '')
  const sheet = owe(backend, rich)
  await page.clock.install()
  await open(page, sheet)
  await way(page, '微信支付').click()
  for (const told of ['微信客户端未安装', '支付失败']) {
    await pay(page)
    await expect(dialog(page)).toContainText(told)
    await expect(page.getByText('支付中...')).toBeHidden({ timeout: 1000 })
    await press(page, '确定')
    await expect(page.locator('[aria-busy=true]')).toHaveCount(0)
  }

  // The third time it takes the money and says nothing; the user comes back by hand.
  await pay(page)
  await expect.poll(() => sheet.paid).toBeTruthy()
  await lookAway(page)
  await page.clock.runFor(3000)
  await expect(dialog(page)).toContainText('支付成功')
})

test('the second brand is paid on a page of the provider, and by WeChat in the mini program', async ({
  page,
  backend,
}) => {
  await backend.as(rich.phone)
  backend.state.orderTypes.remindTypes = [3]
  const sheet = owe(backend, rich)
  await page.addInitScript(() => {
    window.phoneShell = {
      getShareServices: async () => [{ id: 'weixin' }],
      openMiniProgram: async ({ path }) => {
        document.title = path
        return true
      },
    }
  })
  await open(page, sheet)
  await way(page, '对公支付').click()
  await expect(page.getByText('0000 0000 0002')).toBeVisible()
  await way(page, '微信支付').click()
  await pay(page)
  await expect(page).toHaveTitle(/path=\/components\/confirmOrder\/paymentMode&orderType=3.*&payMode=1&token=/)
  expect(sent(backend, '/pay/savePayType')).toEqual([])

  await way(page, '支付宝支付').click()
  await pay(page)
  await expect(page).toHaveURL('/web/payment/provider')
  await page.getByRole('button', { name: '付款' }).click()
  await expect(page.getByText('付款成功')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(`/#/order/detail/index?orderId=${sheet.orderId}&type=home`)
})

for (const isDue of [true, false]) {
  test(`extra pieces begin empty, also after a reload while the last ones were ordered; due for them: ${isDue}`, async ({
    page,
    backend,
  }) => {
    await backend.as(rich.phone)
    const { orderId, stages } = caseOf(backend, '示例患者丁')
    const { couponOffers, clinicCoupons } = backend.state
    const offer = { id: backend.newId(), value: 10_000_000, from: 0, suitType: '1', period: true, total: 0, limit: 1 }
    const coupon = { id: backend.newId(), clinicId: 'c4', userId: 'u4', receiveTime: '2026-01-01 10:00:00' }
    if (!isDue) {
      couponOffers.push(offer)
      clinicCoupons.push({ ...coupon, offerId: offer.id })
    }
    const query = new URLSearchParams({ orderId, stageId: String(stages[0].id), series: '极光版' })
    const form = `/#/order/invisiblePages/create/attachProduction?${query}`
    await page.goto(form)
    const last = page.getByRole('textbox', { name: '矫治器-A/软膜上颌结束步数', exact: true })
    await last.fill('3')
    await press(page, '提交生产单')
    await expect(page).toHaveURL(/confirmOrder\/index/)
    if (isDue) {
      await press(page, '提交')
      await expect(page).toHaveURL(/paymentMode/)
    }
    await page.reload()
    if (isDue) {
      await way(page, '余额支付').click()
      await pay(page)
      await enterPassword(page)
      await press(page, '确定')
    } else await press(page, '确认下单')
    await expect(page).toHaveURL(/detail\/detail/)
    await page.goto(form)
    await expect(last).toHaveValue('')
  })
}
