import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PAY } from '@/domain/pay/payTypes'
import type { Backend } from '../../backend/area'
import { latest, openStage } from '../../backend/core/orders'
import { orderAligners } from '../../backend/samples/aligners'
import { expect, test } from './fixture'
import { caseOf, loseAnswer, loseLine } from './page'

test.beforeEach(({ backend }) => backend.as('13800000004'))

const open = (page: Page, orderId: string) =>
  page.goto(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click()

test('the next aligners wait for the receipt of those before', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者丙')
  const { orderId } = order
  orderAligners(latest(backend, order), 0, 21)

  // The tap comes before the course of the case is known.
  const free = backend.switches.hang(/order\/progress/)
  await open(page, orderId)
  await tap(page, '生产下单')
  await expect(page.getByText('加载中...')).toBeVisible()
  free()
  await expect(page.getByText('当前已有排产中订单，请勿重复下单')).toBeVisible()

  backend.lab.step(orderId, '发货')
  await page.reload()
  await tap(page, '生产下单')
  await expect(page.getByText('矫治步数暂未确认收货')).toBeVisible()

  await expect(page.getByRole('button', { name: '生产阶段（0步～21步）' })).toBeVisible()
  await tap(page, '确认收货')
  await expect(page.getByRole('alertdialog', { name: '确认已收货' })).toBeVisible()
  await tap(page, '确定')
  await expect(page.getByText('确认收货成功')).toBeVisible()
  await expect(page.locator('.status')).toHaveText('已签收')
  await tap(page, '生产下单')
  const stageId = order.stages[0].id
  await expect(page).toHaveURL(
    `/#/order/invisiblePages/create/placeProduction?orderId=${orderId}&stageId=${stageId}&period=0&fullPay=1`,
  )

  // What is left of the first plan is given up as the treatment begins anew.
  openStage(latest(backend, order), '阶段重启1', STATUS.incomplete)
  await open(page, orderId)
  await page.getByRole('tab', { name: '初诊阶段' }).click()
  const produce = page.getByRole('button', { name: '生产下单', exact: true })
  await produce.last().click()
  await produce.last().click()
  await expect(page.getByText('请前往最新阶段操作')).toBeVisible()
})

test('the last instalment is paid before a treatment begins anew', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者戊')
  await open(page, orderId)
  const question = page.getByRole('dialog', { name: '提示' })
  await tap(page, '阶段重启')
  await expect(question).toContainText('尾款金额：￥7500.00')
  await page
    .locator('.van-overlay')
    .last()
    .click({ position: { x: 5, y: 5 } })
  await expect(question).toBeHidden()

  await tap(page, '阶段重启')
  await tap(page, '去付款')
  const sheet = backend.state.sheets.find((one) => one.orderId === orderId && !one.paid)!
  await expect(page).toHaveURL(new RegExp(`programId=${sheet.planId}&payInfoId=${sheet.payInfoId}&actionValue=3$`))
  await page.goBack()
  await expect(page.getByText('操作功能')).toBeVisible()
  await expect(question).toBeHidden()
})

test('a restart that got no answer is found again, and goes on in its wizard', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者己')
  order.stages.pop()
  await open(page, order.orderId)
  await loseAnswer(page, /stage-restart/)
  await tap(page, '阶段重启')
  await expect(page.getByRole('alertdialog')).toContainText(order.orderId)
  await tap(page, '确定')
  await expect(page).toHaveURL(/stageRestart\/restartCreate/)
  const [, { id }, ...more] = order.stages
  await expect(page).toHaveURL(new RegExp(`orderId=${order.orderId}&stageId=${id}$`))
  expect(more).toEqual([])
})

test('a restart goes on though the laboratory refuses all that is asked beside it', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者己')
  order.stages.pop()
  await open(page, order.orderId)
  await expect(page.locator('.status')).toBeVisible()
  backend.switches.refuse(/getWarrantyInfo|list-pay-info|getEndFirstStageId|findInfo/)
  await tap(page, '阶段重启')
  await tap(page, '确定')
  await expect(page.getByText('保留原有的全部附件')).toBeVisible()
})

/** Two are free. */
function withoutFreeRestart(backend: Backend) {
  const order = caseOf(backend, '示例患者己')
  const [treated] = order.stages
  order.stages = [1, 2].map((time) => ({ ...treated, id: treated.id + time, name: `阶段重启${time}` }))
  return order
}

test('a restart that costs a fee leads to its payment, whether that is listed yet or not', async ({
  page,
  backend,
}) => {
  const { orderId, stages } = withoutFreeRestart(backend)
  const { id } = stages[1]
  await page.route(/list-pay-info/, (route) => route.fulfill({ json: { code: 200, data: [], extra: {} } }))
  await open(page, orderId)
  await tap(page, '阶段重启')
  await tap(page, '确定')
  await expect(page).toHaveURL(new RegExp(`orderType=invisibleRestart&orderId=${orderId}&stageId=${id}$`))
})

test('a restart that costs a fee is made once, and paid before its data are asked for', async ({ page, backend }) => {
  const order = withoutFreeRestart(backend)
  await open(page, order.orderId)
  await loseLine(page, /stage-restart/)
  await tap(page, '阶段重启')
  await tap(page, '确定')
  await expect(page.getByText('网络请求失败，请先检测网络！')).toBeVisible()
  await page.context().setOffline(false)
  for (let time = 0; time < 2; time++) {
    await tap(page, '阶段重启')
    await expect(page).toHaveURL(/confirmOrder\/index\?orderType=invisibleRestart/)
    await page.goBack()
  }
  expect(order.stages).toHaveLength(3)

  // The data can be filled in while a transfer is awaited.
  backend.state.sheets.at(-1)!.choice.payType = PAY.transfer
  await tap(page, '阶段重启')
  await expect(page).toHaveURL(/stageRestart\/restartCreate/)
})
