import type { Browser } from '@playwright/test'
import { PAY } from '@/domain/pay/payTypes'
import { pay } from '../../backend/core/payments'
import { expect, noteRefusedTaps, test } from './fixture'
import { caseOf, lookAway, press, shown, signIn, tell } from './page'

/*
 * Two people of one clinic, each on a device of his own.
 */

async function colleague(browser: Browser) {
  const context = await browser.newContext()
  await noteRefusedTaps(context)
  const page = await context.newPage()
  await page.goto('/#/login/login/login')
  await signIn(page, '13800000005')
  await expect(page).toHaveURL(/pages\/home\/home/)
  return page
}

test('a cart at the checkout of two devices is ordered once', async ({ page, browser, backend }) => {
  const { state } = backend
  await backend.as('13800000004')
  const other = await colleague(browser)
  const before = state.shopOrders.length
  for (const one of [page, other]) {
    await one.goto('/#/shoppingMall/shoppingCart')
    await shown(one)
      .getByRole('checkbox', { name: /正畸护理漱口水/ })
      .click()
    await shown(one)
      .getByRole('checkbox', { name: /牙套收纳盒/ })
      .click()
    await press(one, '结算')
    await expect(shown(one).getByText('正畸护理漱口水')).toBeVisible()
  }
  await press(other, '提交订单')
  await expect(other).toHaveURL(/paymentMode/)

  await press(page, '提交订单')
  await tell(page, '购物车已变更')
  await expect(page).toHaveURL(/shoppingCart/)
  await expect(shown(page).getByText('牙套收纳盒')).toHaveCount(0)
  expect(state.shopOrders).toHaveLength(before + 1)
  await other.context().close()
})

test('an order that is looked at again tells how it stands now', async ({ page, backend }) => {
  await backend.as('13800000004')
  const { orderId } = caseOf(backend, '示例患者辰')
  await page.goto(`/#/order/detail/index?orderId=${orderId}`)
  const status = shown(page)
    .getByText(/^方案待/)
    .first()
  await expect(status).toHaveText('方案待调整')
  for (const label of ['重新设计', '送审']) backend.lab.step(orderId, label)
  await lookAway(page)
  await expect(status).toHaveText('方案待审核')
  const progress = shown(page).getByText('方案审核【方案2】')
  await expect(progress).toBeVisible()

  // What was known can still be read where the line is gone.
  backend.switches.disconnect(/order\/progress/)
  await lookAway(page)
  await expect(shown(page).getByText('进度未更新，重新加载')).toBeVisible()
  await expect(progress).toBeVisible()
})

test('who orders extra pieces hears of those that a colleague has just ordered, and pays nothing twice', async ({
  page,
  browser,
  backend,
}) => {
  const { state } = backend
  await backend.as('13800000004')
  const other = await colleague(browser)
  const { orderId, stages } = caseOf(backend, '示例患者丁')
  const query = new URLSearchParams({ orderId, stageId: String(stages[0].id), series: '极光版' })
  for (const one of [page, other]) {
    await one.goto(`/#/order/invisiblePages/create/attachProduction?${query}`)
    await one.getByRole('textbox', { name: '保持器下颌步数' }).fill('20')
  }
  const due = () => state.sheets.filter((sheet) => sheet.orderId === orderId && sheet.produceId && !sheet.paid)
  await press(other, '提交生产单')
  await expect(other).toHaveURL(/confirmOrder/)
  await press(page, '提交生产单')
  await expect(page.getByText('已有待付款的附加生产，是否继续提交？')).toBeVisible()
  await press(page, '取消')
  expect(due()).toHaveLength(1)

  const [{ payInfoId }] = due()
  const payment = { orderPayId: String(payInfoId), orderTypeKey: 'additionalProduction', orderId }
  await page.goto(`/#/components/confirmOrder/paymentMode?${new URLSearchParams(payment)}`)
  await expect(shown(page).getByText('支付金额')).toBeVisible()
  pay(backend, due()[0], { payType: PAY.balance })
  await press(page, '立即支付')
  await expect(page.getByRole('alertdialog')).toContainText('支付成功')
  await press(page, '确定')
  await expect(page).toHaveURL(new RegExp(`orderId=${orderId}`))
  await other.context().close()
})
