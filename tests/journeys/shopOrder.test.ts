import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/area'
import { expect, test } from './fixture'
import { button, loseAnswer, loseLine, shown } from './page'

const tap = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).last().click()
const tick = (page: Page, name: RegExp | string) => shown(page).getByRole('checkbox', { name }).click()
const tell = (page: Page, text: string) => expect(page.getByRole('status')).toHaveText(text)

test.beforeEach(async ({ backend }) => {
  backend.state.clinicCoupons = []
  await backend.as('13800000004')
})

test('goods go from the cart through checkout and payment, once, with a coupon taken off', async ({
  page,
  backend,
}) => {
  const [offer] = backend.state.couponOffers
  Object.assign(offer, { value: 500, from: 3000, days: 0 })
  const receiveTime = backend.clock.text()
  backend.state.clinicCoupons = [{ id: 71, clinicId: 'c4', userId: 'u4', offerId: offer.id, receiveTime }]
  const own = () => backend.state.shopOrders.length
  const before = own()

  await page.goto('/#/shoppingMall/shoppingCart')
  await tap(page, '结算')
  await tell(page, '请勾选结算商品')
  await tick(page, /正畸护理漱口水/)
  await expect(shown(page).locator('.sum')).toHaveText('合计：￥39.90')
  await shown(page).getByRole('button', { name: '增加' }).first().click()
  await expect(shown(page).locator('.sum')).toHaveText('合计：￥79.80')
  await tap(page, '结算')

  await expect(shown(page).getByText('1张可用')).toBeVisible()
  await shown(page).getByText('1张可用').click()
  await shown(page).getByText('满30减5').click()
  await tap(page, '确 认')
  await expect(shown(page).locator('.footer .sum')).toHaveText('￥74.80已减￥5.00')

  // The order is made, but nobody hears of it.
  await loseAnswer(page, /order\/create/)
  await tap(page, '提交订单')
  await expect(page).toHaveURL(/paymentMode\?.*price=79.8&orderTypeKey=shoppingMall/)
  await expect(shown(page).locator('.sum')).toHaveText('￥74.80支付金额')
  expect(own()).toBe(before + 1)

  // The way back leads to the order, which can still be changed there, and paid.
  await page.goBack()
  await expect(shown(page).getByText('等待付款')).toBeVisible()
  await tap(page, '立即支付')
  await expect(shown(page).locator('.sum')).toHaveText('￥74.80支付金额')
  expect(own()).toBe(before + 1)

  // Other goods are another order, although a reload has cut off the first checkout.
  await page.reload()
  await tap(page, '返回')
  await page.evaluate(() => location.assign('#/shoppingMall/shoppingCart'))
  await tick(page, /牙套收纳盒/)
  await tap(page, '结算')
  await tap(page, '提交订单')
  await expect(shown(page).locator('.sum')).toHaveText('￥38.40支付金额')
  expect(own()).toBe(before + 2)

  // Once it is paid, the way back does not ask for money again.
  await shown(page).getByRole('checkbox', { name: '余额支付' }).click()
  await tap(page, '立即支付')
  await page.getByPlaceholder('请输入支付密码').fill('123456')
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/orderList/)
  await page.goBack()
  await expect(page).not.toHaveURL(/orderConfirm|paymentMode/)
})

test('an order that got lost from sight is not made twice by who goes back and orders the same again', async ({
  page,
  backend,
}) => {
  const { state } = backend
  const before = state.shopOrders.length
  const { productId } = state.goods.find(({ name }) => name === '牙套收纳盒')!
  const choose = async () => {
    await tap(page, '立即购买')
    const sheet = page.getByRole('dialog', { name: '选择规格' })
    await sheet.getByRole('button', { name: '增加' }).first().click()
    await sheet.getByRole('button', { name: '立即购买' }).click()
  }
  await page.goto(`/#/shoppingMall/productDetail?productId=${productId}`)
  await choose()
  await shown(page).getByText('请编辑留言信息').click()
  await shown(page).getByPlaceholder('请编辑留言信息').fill('请周五前送达')
  await tap(page, '确定')
  await loseLine(page, /order\/create/)
  await tap(page, '提交订单')
  await tell(page, '网络请求失败，请先检测网络！')
  expect(state.shopOrders).toHaveLength(before + 1)

  await page.context().setOffline(false)
  await page.goBack()
  await choose()
  await expect(shown(page).getByText('请周五前送达')).toBeVisible()
  await tap(page, '提交订单')
  await tell(page, '上次已提交成功，本次未重复提交')
  await expect(shown(page).getByText('等待付款')).toBeVisible()
  expect(state.shopOrders).toHaveLength(before + 1)

  // Whoever wants the same once more gets it, without what was written for the first one.
  await page.goBack()
  await choose()
  await expect(shown(page).getByText('请编辑留言信息')).toBeVisible()
  await tap(page, '提交订单')
  await expect(page).toHaveURL(/paymentMode/)
  expect(state.shopOrders).toHaveLength(before + 2)
})

test('the cart keeps what was counted and taken out of it on a bad line', async ({ page, backend }) => {
  const { requests, state, switches } = backend
  await page.goto('/#/shoppingMall/shoppingCart')
  const row = shown(page).locator('.line', { hasText: '正畸护理漱口水' })
  const { cartId } = state.cartLines.find(({ num }) => num === 1)!
  const count = () => state.cartLines.find((line) => line.cartId === cartId)?.num
  const more = row.getByRole('button', { name: '增加' })

  switches.disconnect(/increase-decrease/, { times: 1 })
  await more.click({ clickCount: 2 })
  await expect.poll(count).toBe(3)
  await expect(row.getByRole('textbox')).toHaveValue('3')

  switches.disconnect(/increase-decrease/, { times: 2 })
  await more.click()
  await tell(page, '网络请求失败，请先检测网络！')
  await expect(row.getByRole('textbox')).toHaveValue('3')

  await tap(page, '管理')
  await row.getByRole('button', { name: '删除' }).click()
  await loseAnswer(page, /delete-cart/)
  await page.getByRole('button', { name: '删除', exact: true }).last().click()
  await tell(page, '删除成功')
  await expect(row).toHaveCount(0)
  expect(count()).toBeUndefined()

  // What was deleted leaves, though the new list does not come.
  const rows = shown(page).locator('.line')
  const before = await rows.count()
  const answer = switches.hang(/delete-cart/)
  await rows.first().getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '删除', exact: true }).last().click()
  await expect.poll(() => requests.filter(({ path }) => path.endsWith('/delete-cart'))).toHaveLength(2)
  switches.disconnect(/cart\/app\/list/)
  answer()
  await expect(rows).toHaveCount(before - 1)
  await expect(shown(page).getByText('购物车未更新')).toBeVisible()
  switches.clear()
  await tap(page, '重新加载')
  await expect(shown(page).getByText('购物车未更新')).toHaveCount(0)
})

/** The clinic holds a coupon of 5 yuan for a sum from so much on (in cents), and has ticked what costs 39.90. */
async function fillCart(page: Page, { state, clock }: Backend, from: number) {
  const [offer] = state.couponOffers
  Object.assign(offer, { value: 500, from, days: 1 })
  state.clinicCoupons = [{ id: 71, clinicId: 'c4', userId: 'u4', offerId: offer.id, receiveTime: clock.text() }]
  await page.goto('/#/shoppingMall/shoppingCart')
  await tick(page, /正畸护理漱口水/)
  return offer
}

test('a checkout whose coupon or prices have changed shows the new sum and sends it next time', async ({
  page,
  backend,
}) => {
  await fillCart(page, backend, 1000)
  await tap(page, '结算')
  await shown(page).getByText('1张可用').click()
  await shown(page).getByText('满10减5').click()
  await tap(page, '确 认')
  backend.clock.advance(2 * 24 * 3600_000)
  await tap(page, '提交订单')
  await tell(page, '优惠券已失效，请重新选择')
  await expect(shown(page).getByText('暂无可用')).toBeVisible()
  await expect(shown(page).locator('.footer .sum')).toHaveText('￥39.90')

  backend.state.goods.find(({ name }) => name === '正畸护理漱口水')!.specs[0].price = 4250
  await tap(page, '提交订单')
  await tell(page, '商品价格已变更，请确认后重新提交')
  await expect(shown(page).locator('.footer .sum')).toHaveText('￥42.50')
  await expect(button(page, '提交订单')).toHaveAttribute('aria-busy', 'false')
  await tap(page, '提交订单')
  await expect(page).toHaveURL(/paymentMode/)
})

test('coupons are known before an order is sent, and one that its order no longer allows is taken off', async ({
  page,
  backend,
}) => {
  const offer = await fillCart(page, backend, 3000)
  backend.switches.disconnect(/mall-order-coupon/, { times: 2 })
  await tap(page, '结算')
  await shown(page).getByText('加载失败，点击重试').click()
  await expect(shown(page).getByText('加载失败，点击重试')).toBeVisible()
  await tap(page, '提交订单')
  await tell(page, '有1张优惠券可用，请确认后提交')
  await shown(page).getByText('1张可用').click()
  await shown(page).getByText('满30减5').click()
  await tap(page, '确 认')
  await tap(page, '提交订单')
  await expect(shown(page).locator('.sum')).toHaveText('￥34.90支付金额')

  // What the order has taken goes only when the laboratory says so.
  offer.from = 5000
  await page.goBack()
  await expect(shown(page).getByText('实付：￥34.90')).toBeVisible()
  await tap(page, '立即支付')
  await tell(page, '优惠券已失效，请重新选择')
  await expect(shown(page).getByText('实付：￥39.90')).toBeVisible()
  await tap(page, '立即支付')
  await expect(shown(page).locator('.sum')).toHaveText('￥39.90支付金额')

  // It is paid also where the laboratory refuses to tell of any.
  backend.switches.refuse(/mall-order-coupon/)
  await page.goBack()
  await expect(shown(page).getByText('加载失败，点击重试')).toBeVisible()
  await tap(page, '立即支付')
  await expect(shown(page).locator('.sum')).toHaveText('￥39.90支付金额')
})

test('what is sold out stays in the cart when the rest is ordered', async ({ page, backend }) => {
  const { goods } = backend.state
  backend.lab.sellOut(goods.find(({ name }) => name === '牙套收纳盒')!.productId)
  const answer = backend.switches.hang(/cart\/app\/list/)
  await page.goto('/#/shoppingMall/shoppingCart')
  await expect(shown(page).getByRole('button', { name: '结算' })).toBeDisabled()
  answer()
  await tick(page, '全选')
  await tap(page, '结算')
  await tell(page, '牙套收纳盒 浅绿缺货，未参与结算')
  await expect(page).toHaveURL(/orderConfirm/)
  await expect(shown(page).getByText('牙套收纳盒')).toHaveCount(0)
  await expect(shown(page).getByText('正畸护理漱口水')).toBeVisible()
})

test('who leaves the checkout too early hears that the order is made', async ({ page, backend }) => {
  await page.goto('/#/shoppingMall/shoppingCart')
  await tick(page, /正畸护理漱口水/)
  await tap(page, '结算')
  const answer = backend.switches.hang(/order\/create/)
  const asked = page.waitForRequest(/order\/create/)
  await tap(page, '提交订单')
  await asked
  await page.goBack()
  await expect(page).toHaveURL(/shoppingCart/)
  answer()
  await tell(page, '下单成功')
  await expect(page).toHaveURL(/shoppingCart/)
})

test('who does not wait for a slow order and submits again has made one', async ({ page, backend }) => {
  const before = backend.state.shopOrders.length
  await page.goto('/#/shoppingMall/shoppingCart')
  await tick(page, /正畸护理漱口水/)
  await tap(page, '结算')
  const answer = backend.switches.hang(/order\/create/)
  const asked = page.waitForRequest(/order\/create/)
  await tap(page, '提交订单')
  await asked
  await page.goBack()
  await tap(page, '结算')
  const { address } = backend.state.addresses.find(({ clinicId }) => clinicId === 'c4')!
  await expect(shown(page).getByText(address)).toBeVisible()
  await tap(page, '提交订单')
  await tell(page, '正在确认上次是否已提交…')
  answer()
  await expect(shown(page).getByText('等待付款')).toBeVisible()
  expect(backend.state.shopOrders).toHaveLength(before + 1)
})

test('an order is moved to another address, cancelled, received and bought again', async ({ page, backend }) => {
  const { state } = backend
  const home = { ...state.addresses.find(({ clinicId }) => clinicId === 'c4')!, id: 901, isMain: 0, isDefault: 0 }
  state.addresses.push({ ...home, name: '测试收件人' })
  const [received, sent, unpaid] = state.shopOrders
  const cardOf = (orderNo: string) => shown(page).getByRole('article').filter({ hasText: orderNo })

  await page.goto('/#/shoppingMall/orderList')
  await cardOf(unpaid.orderNo).getByRole('button', { name: '修改地址' }).click()
  await shown(page).getByText('测试收件人').click()
  await tell(page, '修改成功')
  expect(unpaid.address.name).toBe('测试收件人')

  await cardOf(unpaid.orderNo).getByRole('button', { name: '取消订单' }).click()
  await tap(page, '确定')
  await tell(page, '请选择取消原因')
  await shown(page).getByRole('radio', { name: '暂时不需要了' }).click()
  await loseAnswer(page, /update-order-status/)
  await tap(page, '确定')
  await tell(page, '订单已取消')
  await expect(cardOf(unpaid.orderNo)).toContainText('已关闭')

  const [{ specId }] = unpaid.lines
  sent.lines = [{ specId, num: 1, makes: [{ id: 2, num: 1 }] }]
  sent.parcels[0].specIds = [specId]
  await cardOf(sent.orderNo).getByRole('button', { name: '查看物流' }).click()
  await expect(shown(page).getByText('顺丰SF1001')).toBeVisible()
  await expect(shown(page).getByText('礼盒包装')).toBeVisible()
  await page.goBack()
  await cardOf(sent.orderNo).getByRole('button', { name: '确认收货' }).click()
  await tap(page, '确定')
  await tell(page, '收货成功')

  await cardOf(received.orderNo).getByRole('button', { name: '加入购物车' }).click()
  await expect(shown(page).getByRole('checkbox', { name: /正畸专用牙刷/ })).toBeChecked()
})

test('who comes back from an order finds the list where he has left it, however late more rows come', async ({
  page,
  backend,
}) => {
  const [sample] = backend.state.shopOrders
  for (let at = 0; at < 20; at++) {
    backend.state.shopOrders.push({ ...structuredClone(sample), orderId: 900 + at, orderNo: `M${at}` })
  }
  await page.goto('/#/shoppingMall/orderList')
  const rows = shown(page).getByRole('article')
  await expect(rows).toHaveCount(10)
  await rows.last().scrollIntoViewIfNeeded()
  const order = backend.state.shopOrders.find(({ orderNo }) => orderNo === 'M5')!
  const row = rows.filter({ hasText: order.orderNo })
  await row.locator('header').click()
  await expect(page).toHaveURL(/orderDetail/)
  order.lines = order.lines.map((line) => ({ ...line, num: 77 }))
  // Only the first answer comes.
  let asked = 0
  await page.route(/find-order-list/, (route) => (asked++ ? undefined : route.continue()))
  await page.goBack()
  await expect(row).toContainText('77')
  await expect(row).toBeInViewport()
})

test('an unpaid order keeps the message that was not sent yet, and is paid with it', async ({ page, backend }) => {
  const unpaid = backend.state.shopOrders[2]
  await page.goto(`/#/shoppingMall/orderDetail?orderNo=${unpaid.orderNo}`)
  await shown(page).getByText('请编辑留言信息').click()
  await shown(page).getByPlaceholder('请编辑留言信息').fill('请周五前送达')
  await tap(page, '确定')
  await page.reload()
  await expect(shown(page).getByText('请周五前送达')).toBeVisible()
  await tap(page, '立即支付')
  await expect(page).toHaveURL(/paymentMode/)
  expect(unpaid.message).toBe('请周五前送达')
})
