import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { judge } from '../../backend/core/acceptance'
import { latest } from '../../backend/core/orders'
import { decide } from '../../backend/core/plans'
import { held } from '../../backend/core/purse'
import { pay } from '../../backend/core/payments'
import { clinicOf } from '../unit/backend/payOrder'
import { expect, test } from './fixture'
import { caseOf, loseAnswer, press } from './page'

test.beforeEach(({ backend }) => backend.as('13800000004', '丁门诊'))

/** The first one of the page that is seen. */
const card = (page: Page) => page.locator('.page-layer').last().locator('.card').first()

const orderOf = (backend: Backend, id: string) => backend.state.orders.find(({ orderId }) => orderId === id)!

const openRecords = (page: Page, query: Record<string, string | number>) =>
  page.goto(
    `/#/order/detail/detailInfo?${new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)]))}`,
  )

test('a cancelled denture is paid back, and its records say where to', async ({ page, backend }) => {
  const orderId = await clinicOf(backend).sendDenture()
  const { payInfoId } = backend.state.sheets.at(-1)!
  pay(backend, backend.state.sheets.at(-1)!, { payType: 4 })
  const balance = held(backend, 'c4', 'balance')

  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  await press(page, '取消订单')
  await press(page, '确认')
  await expect(page.getByText('请输入取消原因', { exact: true })).toBeVisible()
  await page.getByRole('checkbox', { name: '订单重复' }).click()
  await page.getByRole('checkbox', { name: '牙位选错' }).click()
  await page.getByPlaceholder('请输入取消原因').fill('患者要求')
  await press(page, '确认')
  await expect(page.locator('.status').first()).toHaveText('订单已取消')
  await expect(page.getByRole('button', { name: '取消订单' })).toHaveCount(0)
  expect(backend.requests.findLast(({ path }) => path.endsWith('/cancelOrder'))?.body).toMatchObject({
    reason: '订单重复;牙位选错患者要求',
  })

  await page.getByRole('button', { name: '付款信息' }).click()
  await expect(card(page)).toContainText('固定义齿订单')
  await expect(card(page)).toContainText('已退款')
  await press(page, '退款详情')
  await expect(page.getByRole('dialog')).toContainText('门诊余额：￥678.00')
  expect(backend.requests.findLast(({ path }) => path.endsWith('/refundDetail'))?.body).toEqual([String(payInfoId)])
  expect(held(backend, 'c4', 'balance') - balance).toBe(67_800)
})

test('of a denture that is made anew, only the price of the rework is still to be paid', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者子')
  judge(latest(backend, order), false)
  for (const label of ['返工报价', '不通过']) backend.lab.step(order.orderId, label)
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}&type=home`)
  await press(page, '立即付款')
  await expect(page.locator('.footer').last()).toContainText('合计：￥80.50')
})

/** Pays for an order with goods, and leads it until its product is on the way. */
async function shipDenture(backend: Backend): Promise<string> {
  const clinic = clinicOf(backend)
  const orderId = await clinic.sendDenture()
  const [{ productId, specs }] = backend.state.goods
  await clinic.saveDenture(orderId, {
    productData: [{ productId, specId: specs[0].id, num: 2, price: 60, amount: 120 }],
  })
  pay(backend, backend.state.sheets.at(-1)!, { payType: 4 })
  for (const label of ['通过', '设计', '送审']) backend.lab.step(orderId, label)
  decide(backend, backend.state.plans.at(-1)!.id, true)
  for (const label of ['排产', '发货']) backend.lab.step(orderId, label)
  return orderId
}

test('a parcel is received among the records, and no stage shows what was made for another', async ({
  page,
  backend,
}) => {
  const orderId = await shipDenture(backend)
  await openRecords(page, { detailType: 'productRecord', orderId, orderType: PRODUCT.denture })
  await expect(card(page)).toContainText('冠：13-12-11')
  await press(page, '查看商品')
  await expect(page.getByRole('dialog')).toContainText('轻体 50mlx2')
  await press(page, '确定')

  // The receipt arrives, its answer does not.
  await loseAnswer(page, /confirmGoods/)
  await press(page, '确认收货')
  await press(page, '确定')
  await expect(card(page)).toContainText('已签收')
  await press(page, '返回')
  await expect(page.locator('.status').last()).toHaveText('待验收')

  judge(latest(backend, orderOf(backend, orderId)), false)
  await openRecords(page, { detailType: 'productRecord', orderId, orderType: PRODUCT.denture })
  await expect(card(page)).toContainText('冠：13-12-11')
  await page.getByRole('tab', { name: '返工阶段' }).click()
  await expect(page.getByText('暂无生产信息')).toBeVisible()
  await expect(page.getByText('冠：')).toHaveCount(0)
})

test('a plan waits until the plan of the whole treatment is paid; then its sheet leads to its payment', async ({
  page,
  backend,
}) => {
  const sheet = backend.state.sheets.find(({ clinicId, kind, paid }) => clinicId === 'c4' && kind === 1 && !paid)!
  const { orderId, stageId, planId, payInfoId } = sheet
  const query = { detailType: 'payRecord', orderId, stageId: stageId!, orderType: PRODUCT.aligner }
  backend.switches.refuse(/check-plan-pay/, { times: 1, code: 200, data: true })
  await openRecords(page, query)
  await press(page, '支付')
  await expect(page.getByText('请您先支付【矫治计划确认单】')).toBeVisible()
  await press(page, '查看报告')
  await expect(page).toHaveURL(new RegExp(`orderSchedule\\?orderId=${orderId}&stageOrderType=-1`))

  await openRecords(page, query)
  await press(page, '支付')
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=invisibleOrder&/)
  expect(page.url()).toContain(`&orderId=${orderId}&payInfoId=${payInfoId}&programId=${planId}`)
})
