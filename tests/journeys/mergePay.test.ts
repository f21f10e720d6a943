import type { Page } from '@playwright/test'
import { readFile } from 'node:fs/promises'
import { STATUS } from '@/domain/order/orderStatus'
import { PAY } from '@/domain/pay/payTypes'
import type { OrderType } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder } from '../../backend/core/orders'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { button, loseAnswer, press, signIn } from './page'

const clinicId = 'c3'

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
})

/** An order with something to pay, as many sheets as are given; prices in cents. */
function owe(backend: Backend, orderType: OrderType, ...sheets: Partial<Sheet>[]): string {
  const order = newOrder(backend, clinicId, orderType, 'u2')
  const [patient] = backend.state.patients.filter((one) => one.clinicId === clinicId)
  order.info = { orderType, brandId: backend.state.brands[orderType][0].id, patientId: patient.patientId }
  const at = latest(backend, order)
  move(at, STATUS.unpaid)
  for (const sheet of sheets) newSheet(backend, { clinicId, orderId: order.orderId, stageId: at.stage.id, ...sheet })
  return order.orderId
}

const card = (page: Page, orderId: string) => page.locator('.card', { hasText: orderId }).locator('visible=true')
const sheets = (page: Page, orderId: string) => card(page, orderId).getByRole('checkbox')
const sent = (backend: Backend) => backend.requests.filter(({ path }) => path.endsWith('/mergePay'))

test('what is ticked is paid alone or together', async ({ page, backend }) => {
  const denture = owe(backend, 2, { price: 12_345 }, { price: 3000, kind: 9 })
  const aligner = owe(backend, 1, { price: 8050, kind: 3 }, { price: 5000, kind: 13 })
  await page.goto('/#/components/mergePay/index')
  const footer = page.locator('.footer')

  await press(page, '结算')
  await expect(page.getByText('您还没有选择付款单')).toBeVisible()

  // Of an aligner case one payment at a time.
  await sheets(page, aligner).filter({ hasText: '系列升级' }).click()
  await sheets(page, aligner).filter({ hasText: '阶段重启' }).click()
  await expect(footer).toContainText('合计：￥80.50')
  const all = page.getByRole('checkbox', { name: '全选' })
  await expect(all).toBeChecked()
  await all.click()
  await expect(footer).toContainText('合计：￥0.00')

  // What is ticked first tells the company that is paid.
  await sheets(page, denture).filter({ hasText: '差价单' }).click()
  await all.click()
  await expect(page.getByText('棠岳澈的订单需另行支付')).toBeVisible()
  await expect(card(page, aligner)).toContainText(`${aligner} 棠岳澈`)
  await expect(footer).toContainText('合计：￥153.45')
  await all.click()
  await expect(footer).toContainText('合计：￥0.00')

  await sheets(page, denture).filter({ hasText: '差价单' }).click()
  await press(page, '结算')
  const { payInfoId } = backend.state.sheets.find(({ price }) => price === 3000)!
  await expect(page).toHaveURL(
    `/#/components/confirmOrder/index?orderType=priceDifference&type=2&orderId=${denture}&payInfoId=${payInfoId}`,
  )
  expect(sent(backend)).toEqual([])
})

test('a long list comes by page and by type, over a bad line too', async ({ page, backend }) => {
  const denture = owe(backend, 2, { price: 1000 })
  for (let count = 0; count < 24; count++) owe(backend, 3, { price: 1000 })
  backend.switches.disconnect(/unPayList/, { times: 1 })
  await page.goto('/#/components/mergePay/index')
  await press(page, '重新加载')
  const orders = page.locator('.card', { hasText: '订单' })
  await expect(orders).toHaveCount(20)
  await page.getByRole('checkbox', { name: '全选' }).click()
  await orders.last().scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 2000)
  await expect(orders).toHaveCount(25)
  await expect(page.locator('.footer')).toContainText('合计：￥200.00')

  const type = page.getByRole('tab', { name: '固定义齿' })
  await expect(type).toContainText('1')
  backend.switches.refuse(/unPayList/, { times: 1, message: '系统繁忙' })
  await type.click()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await expect(page.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
  await expect(orders).toHaveCount(25)
  await type.click()
  await expect(orders).toHaveCount(1)
  await card(page, denture).getByText('岁').click()
  await expect(page).toHaveURL(`/#/order/detail/index?orderId=${denture}&type=mergePay`)
})

test('several orders are paid for the sum that was shown', async ({ page, backend }) => {
  const { state, switches } = backend
  Object.assign(state.areaFees, { isDenture: true, dentureFee: 15, denturePostFree: 500 })
  const orders = [
    owe(backend, 2, { price: 30_000 }),
    owe(backend, 2, { price: 60_000 }),
    owe(backend, 7, { price: 5050, kind: 9 }),
  ]
  await page.goto('/#/components/mergePay/index')
  const footer = page.locator('.footer').locator('visible=true')
  await page.getByRole('checkbox', { name: '全选' }).click()

  switches.refuse(/mergePay/, { times: 1, message: '不同公司的订单不能合并支付' })
  await press(page, '结算')
  await expect(page.getByText('不同公司的订单不能合并支付')).toBeVisible()
  await expect(footer).toContainText('￥950.50')

  switches.disconnect(/areaExpressFee/, { times: 1 })
  await press(page, '结算')
  await expect(page).toHaveURL('/#/components/mergePay/savePay')
  await expect(page.getByText('示例路3号')).toBeVisible()
  // Without the price of the parcels there is no sum, and nothing is paid.
  await expect(footer).not.toContainText('￥')
  await press(page, '立即支付')
  await expect(footer).toContainText('￥965.50')
  await expect(card(page, orders[0])).toContainText('运费：￥15.00')
  await expect(card(page, orders[1])).not.toContainText('运费')

  await page.getByRole('switch', { name: '纸质发票' }).click()
  await page.getByRole('button', { name: '立即支付' }).dblclick()
  await expect(page).toHaveURL(/paymentMode\?orderPayId=\d+&price=965.50&orderTypeKey=mergePay$/)
  await expect(page.getByText('支付金额')).toContainText('￥965.50')
  const [, , ...merged] = sent(backend).map(({ body }) => body as Record<string, unknown>)
  const addressId = state.addresses.find((one) => one.clinicId === clinicId)!.id
  expect(merged).toEqual([
    expect.objectContaining({ type: 0, invoicing: true, paperInvoice: true, invoiceType: 0, addressId }),
  ])

  // What is settled can't be come back to.
  await page.getByRole('checkbox', { name: '对公支付' }).click()
  await press(page, '立即支付')
  await press(page, '确定')
  await expect(page).toHaveURL('/#/components/mergePay/index')
  await page.goBack()
  await expect(page).toHaveURL('/#/pages/home/home')
})

test('several orders are paid also where the laboratory refuses to tell what parcels cost', async ({
  page,
  backend,
}) => {
  for (const type of [2, 3] as const) owe(backend, type, { price: 3000 })
  backend.switches.refuse(/areaExpressFee/)
  await page.goto('/#/components/mergePay/index')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await press(page, '结算')
  await expect(page.locator('.footer').last()).toContainText(/￥60.00\s*运费另计/)
  await press(page, '立即支付')
  await expect(page).toHaveURL(/paymentMode/)
})

test('the sum follows an address that is corrected', async ({ page, backend }) => {
  const { areaFees, addresses } = backend.state
  Object.assign(areaFees, { isDenture: true, dentureFee: 15, denturePostFree: 500 })
  // The clinic's own one is not corrected here.
  const own = addresses.find((one) => one.clinicId === clinicId)!
  Object.assign(own, { isMain: 0, isDefault: 1 })
  owe(backend, 2, { price: 10_000 })
  owe(backend, 2, { price: 20_000 })
  await page.goto('/#/components/mergePay/index')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await press(page, '结算')
  const footer = page.locator('.footer').locator('visible=true')
  await expect(footer).toContainText('￥330.00')
  await card(page, '示例路3号').click()
  await press(page, '编辑')
  await page.getByLabel('详细地址').fill('远方路8号')
  areaFees.dentureFee = 40
  await press(page, '保存地址')
  await card(page, '远方路8号').waitFor()
  await press(page, '返回')
  await expect(footer).toContainText('￥380.00')
})

test('what was chosen waits through a reload and an expired sign-in', async ({ page, backend }) => {
  owe(backend, 2, { price: 3000, kind: 9 })
  owe(backend, 3, { price: 5050, kind: 9 })
  await page.goto('/#/components/mergePay/index')
  const all = page.getByRole('checkbox', { name: '全选' })
  await all.click()
  backend.state.signIns.clear()
  await press(page, '结算')
  await signIn(page, '13800000002')
  await expect(all).toBeChecked()
  await press(page, '结算')
  const footer = page.locator('.footer').locator('visible=true')
  await expect(page).toHaveURL('/#/components/mergePay/savePay')
  await page.reload()
  await expect(footer).toContainText('￥80.50')

  await page.waitForLoadState('networkidle')
  backend.state.signIns.clear()
  await press(page, '立即支付')
  await signIn(page, '13800000002')
  await expect(footer).toContainText('￥80.50')
  await press(page, '立即支付')
  await expect(page).toHaveURL(/price=80.50/)
})

test('who comes back sees a new price, and the list once a friend has paid', async ({ page, backend }) => {
  const orderId = owe(backend, 2, { price: 3000, kind: 9 })
  owe(backend, 3, { price: 5050, kind: 9 })
  await page.goto('/#/components/mergePay/index')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await press(page, '结算')
  await press(page, '立即支付')
  await expect(page).toHaveURL(/price=80.50/)
  backend.lab.raisePrice(backend.state.sheets.find((one) => one.orderId === orderId)!.payInfoId)
  await press(page, '返回')
  await expect(page.locator('.footer').locator('visible=true')).toContainText('￥83.50')
  await press(page, '立即支付')
  await expect(page).toHaveURL(/price=83.50/)
  backend.lab.receivePayment(backend.state.sheets.at(-1)!.payInfoId, PAY.friend)
  await press(page, '返回')
  await expect(page).toHaveURL('/#/components/mergePay/index')
  await expect(card(page, orderId)).toHaveCount(0)
})

test('an address stays with the orders that it was chosen for, also where he goes back', async ({ page, backend }) => {
  const [own] = backend.state.addresses.filter((one) => one.clinicId === clinicId)
  backend.state.addresses.push({ ...own, id: 9001, isMain: 0, isDefault: 0, address: '远方路8号' })
  const payTogether = async (...ids: string[]) => {
    for (const id of ids) await sheets(page, id).click()
    await press(page, '结算')
    await expect(page).toHaveURL(/savePay$/)
  }
  const [first, second, third, fourth] = [2, 3, 2, 3].map((type) => owe(backend, type as OrderType, { price: 1000 }))
  await page.goto('/#/components/mergePay/index')
  await payTogether(first, second)
  await card(page, own.address).click()
  await page.getByText('远方路8号').click()
  await expect(page).toHaveURL(/savePay$/)
  await page.goBack()
  await payTogether(second, third)
  await expect(card(page, '远方路8号')).toBeVisible()
  await page.goBack()
  await payTogether(first, fourth)
  await expect(card(page, own.address)).toBeVisible()
})

test('what is not sent asks for no address', async ({ page, backend }) => {
  owe(backend, 2, { price: 3000, kind: 9 })
  owe(backend, 3, { price: 5050, kind: 9 })
  await page.goto('/#/components/mergePay/index')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await press(page, '结算')
  await expect(page.getByText('电子普通发票')).toBeVisible()
  await expect(page.getByRole('button', { name: '收货地址' })).toHaveCount(0)
  await press(page, '立即支付')
  await expect(page).toHaveURL(/price=80.50/)
  expect(sent(backend).at(-1)!.body).not.toHaveProperty('addressId')
})

test('the agreement of a payment can be kept as a picture', async ({ page, backend }) => {
  const orderId = owe(backend, 2, { price: 30_000 })
  await page.goto(`/#/components/confirmOrder/index?orderType=dentureTeeth&orderId=${orderId}`)
  await press(page, '《固定义齿收费确认单》')
  await expect(page.getByText('费用：￥300.00')).toBeVisible()
  const download = page.waitForEvent('download')
  await press(page, '保存图片')
  const file = await download
  expect(file.suggestedFilename()).toBe('《固定义齿收费确认单》.png')
  const picture = await readFile(await file.path())
  // Seven lines, the last one empty, under the title.
  expect([picture.readUInt32BE(16), picture.readUInt32BE(20)]).toEqual([750, 156 + 7 * 45])
  await expect(page.getByText('已保存到相册')).toBeVisible()
  await press(page, '确认')
  await expect(page.getByText('费用：￥300.00')).toBeHidden()
})

test('neither an early tap nor a lost answer makes a payment that nobody has seen', async ({ page, backend }) => {
  owe(backend, 2, { price: 30_000 })
  owe(backend, 3, { price: 5050 })
  const answerList = backend.switches.hang(/unPayList/)
  await page.goto('/#/components/mergePay/index')
  await expect(button(page, '结算')).toBeDisabled()
  answerList()
  await page.getByRole('checkbox', { name: '全选' }).click()
  const answerAddresses = backend.switches.hang(/listAddress/)
  await press(page, '结算')
  await expect(button(page, '立即支付')).toBeDisabled()
  answerAddresses()
  await expect(page.locator('.footer').locator('visible=true')).toContainText('￥374.50')
  expect(sent(backend)).toHaveLength(1)

  // The payment is made, its answer does not arrive.
  await loseAnswer(page, /mergePay$/)
  await press(page, '立即支付')
  await expect(page.getByText('网络请求失败')).toBeVisible()
  await press(page, '立即支付')
  await expect(page.getByText('支付金额')).toContainText('￥374.50')
  expect(backend.state.sheets.filter(({ members }) => members)).toHaveLength(1)
})
