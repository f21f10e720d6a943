import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { alignerPlan } from '../../backend/core/alignerPlan'
import { latest, move, newOrder } from '../../backend/core/orders'
import { decide, sendPlan } from '../../backend/core/plans'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { expect, test } from './fixture'
import { button, loseAnswer, press, sheet, tell } from './page'

const clinicId = 'c3'

test.beforeEach(async ({ page, backend }) => {
  await page.clock.setFixedTime('2026-05-06T10:30:00+08:00')
  backend.reset('2026-05-06 10:30:00')
  await backend.as('13800000002')
})

/** An order that waits for its payment; a price in cents. */
function owe(backend: Backend, orderType: OrderType, details: Partial<Sheet>): Sheet {
  const order = newOrder(backend, clinicId, orderType, 'u2')
  const [brand] = backend.state.brands[orderType]
  const [patient] = backend.state.patients.filter((one) => one.clinicId === clinicId)
  order.info = { orderType, brandId: brand.id, patientId: patient.patientId }
  const at = latest(backend, order)
  move(at, STATUS.unpaid)
  return newSheet(backend, { clinicId, orderId: order.orderId, stageId: at.stage.id, ...details })
}

/** A treatment whose plan the dentist has passed, and can pay. */
function approvedPlan(backend: Backend, orderType: OrderType) {
  const { orderId } = owe(backend, orderType, {})
  const { id } = sendPlan(latest(backend, backend.state.orders.at(-1)!), { ...alignerPlan(40), price: 31_200 })
  decide(backend, id, true)
  return { orderId, programId: String(id) }
}

function giveCoupon({ state }: Backend) {
  state.couponOffers.push({ id: 70, value: 5000, from: 50_000, suitType: '2', period: false, total: 1, limit: 1 })
  state.clinicCoupons.push({ id: 71, clinicId, userId: 'u2', offerId: 70, receiveTime: '2026-05-01 00:00:00' })
}

function givePoints({ state }: Backend, amount: number) {
  const entry = { id: 72, clinicId, purse: 'points', tayuvon: false, type: 6, amount } as const
  state.entries.push({ ...entry, createTime: '2026-05-01 00:00:00' })
}

const open = (page: Page, query: Record<string, unknown>) =>
  page.goto(`/#/components/confirmOrder/index?${new URLSearchParams(query as Record<string, string>)}`)

const line = (page: Page, label: string) => page.locator('.row').filter({ has: page.getByText(label, { exact: true }) })
const saves = (backend: Backend) => backend.requests.filter(({ path }) => /save(-pay-info)?$/.test(path))

test('a price that has changed is shown before it is paid, and one discount takes the place of another', async ({
  page,
  backend,
}) => {
  const { state } = backend
  const sheet = owe(backend, 2, { price: 60_000 })
  const { orderId } = sheet
  const discount = { id: 8, clinicId, tenths: 9.5, name: '年度折扣', suitType: '2' }
  state.clinicDiscounts.push({ ...discount, startTime: '2026-01-01 00:00:00', endTime: '2027-01-01 00:00:00' })
  giveCoupon(backend)
  givePoints(backend, 1000)

  await open(page, { orderType: 'dentureTeeth', orderId })
  const footer = page.locator('.footer')
  await expect(line(page, '运费')).toHaveText(/满1000元包邮\s*￥12.00/)
  await expect(line(page, '优惠')).toHaveText(/已自动选最优\s*优惠券\s*-￥50.00/)
  await expect(footer).toContainText('合计：￥562.00')
  await expect(footer).toContainText('已减 ￥50.00')

  const agreement = page.getByRole('checkbox', { name: '同意付款须知' })
  await agreement.click()
  await press(page, '提交')
  await expect(page.getByText('请阅读收费协议再支付')).toBeVisible()
  expect(saves(backend)).toEqual([])
  await agreement.click()

  sheet.price = 67_800
  await press(page, '提交')
  await expect(page.getByText('价格已变更')).toBeVisible()
  expect(saves(backend)[0].body).toMatchObject({ couponUserId: 71 })
  await expect(footer).toContainText('合计：￥640.00')
  await expect(line(page, '优惠')).toContainText('优惠券')

  await page.getByRole('checkbox', { name: '使用1000积分，抵扣￥10.00' }).click()
  await expect(footer).toContainText('合计：￥630.00')
  await line(page, '优惠').click()
  await page.getByText('门诊专属').click()
  await press(page, '确 认')
  await expect(page.getByText('已切换门诊折扣，优惠券已取消')).toBeVisible()
  await expect(footer).toContainText('合计：￥646.10')
  await expect(footer).toContainText('已减 ￥43.90')
  await page.reload()
  await expect(footer).toContainText('合计：￥646.10')

  await press(page, '提交')
  const { payInfoId } = sheet
  await expect(page).toHaveURL(
    `/#/components/confirmOrder/paymentMode?orderType=2&orderPayId=${payInfoId}&price=646.10&orderTypeKey=dentureTeeth&orderId=${orderId}`,
  )
  const addressId = state.addresses.find((one) => one.clinicId === clinicId)!.id
  expect(saves(backend).at(-1)!.body).toMatchObject({
    ...{ orderId, couponUserId: 0, discountConfigId: 8, useIntegration: 1000, addressId, equityPackageId: null },
  })
})

for (const [part, request] of [
  ['parcel fee', /areaExpressFee/],
  ['address', /listAddress/],
] as const)
  test(`no sum is saved before discount and ${part} have come and it was seen`, async ({ page, backend }) => {
    const { orderId } = owe(backend, 2, { price: 60_000 })
    giveCoupon(backend)
    backend.switches.disconnect(request, { times: 1 })
    const free = backend.switches.hang(/coupon\/order/)
    await open(page, { orderType: 'dentureTeeth', orderId })
    await expect(page.getByText('价格未加载完整，合计可能有变')).toBeVisible()
    await expect(page.locator('.footer')).toContainText('合计：￥--')
    await expect(button(page, '提交')).toBeDisabled()
    free()
    await expect(page.locator('.footer')).toContainText('合计：￥550.00')
    // The tap asks for what was lost.
    await press(page, '提交')
    await tell(page, '支付金额已变更，请确认后重新支付')
    await expect(page.locator('.footer')).toContainText('合计：￥562.00')
    expect(saves(backend)).toEqual([])
    await press(page, '提交')
    await expect(page).toHaveURL(/price=562.00/)
  })

test('points pay for all but the parcel, which needs no invoice', async ({ page, backend }) => {
  const sheet = owe(backend, 3, { price: 1000 })
  givePoints(backend, 1234)
  await open(page, { orderType: 'sportsBraces', orderId: sheet.orderId })
  const footer = page.locator('.footer')
  await expect(footer).toContainText('合计：￥22.00')
  await page.getByRole('checkbox', { name: '使用1000积分，抵扣￥10.00' }).click()
  await expect(footer).toContainText('合计：￥12.00')
  await expect(footer).toContainText('已减 ￥10.00')
  await press(page, '提交')
  await expect(page).toHaveURL(/paymentMode/)
  expect(saves(backend).at(-1)!.body).toMatchObject({ useIntegration: 1000, invoicing: false })
})

test('every kind of payment is saved in its own way', async ({ page, backend }) => {
  const order = (orderType: OrderType) => ({ orderId: owe(backend, orderType, { price: 10_000 }).orderId })
  const sheet = (orderType: OrderType, kind: Sheet['kind']) => {
    const { orderId, payInfoId } = owe(backend, orderType, { price: 8050, kind })
    return { orderId, payInfoId: String(payInfoId) }
  }
  const difference = sheet(7, 9)
  const id = backend.newId()
  const { orderId, stageId } = owe(backend, 1, { price: 8050, kind: 2, produceId: id })
  const batch = { id, orderId, stageId: stageId!, type: 2, createTime: '' }
  backend.state.batches.push({ ...batch, status: 0, content: { activePrice: 80.5 } })
  const restart = sheet(1, 3)
  const addressId = backend.state.addresses.find((one) => one.clinicId === clinicId)!.id

  const kinds: [kind: string, query: Record<string, string>, path: string, body: object][] = [
    [
      'invisibleOrder',
      approvedPlan(backend, 1),
      '/stealth-order/save-pay-info',
      { addressId: '', produceInfo: expect.stringMatching(`"begin":0,"end":20,.*"addressId":${addressId}`) },
    ],
    ['invisibleRestart', restart, '/stealth-order/stage-restart/save-pay-info', { id: Number(restart.payInfoId) }],
    [
      'additionalProduction',
      { orderId, produceId: String(id) },
      '/stealth-place-order/attachPlace/save-pay-info',
      { produceId: String(id) },
    ],
    ['expertServices', sheet(1, 9), '/order-pay-info/diff/save', {}],
    ['invisibleSeriesUpgrade', sheet(1, 13), '/order-pay-info/diff/save', {}],
    ['invisibleExceedLimitStep', sheet(1, 15), '/order-pay-info/diff/save', {}],
    ['priceDifference', { ...difference, type: '7' }, '/order-pay-info/diff/save', {}],
    ['priceDifference', { ...sheet(2, 9), type: '2' }, '/order-pay-info/diffDenture/save', {}],
    ['dentureTeeth', order(2), '/order-pay-info/denture/save', { addressId, warrantyType: 0 }],
    ['sportsBraces', order(3), '/order-pay-info/brace/save', { addressId }],
    ['whiteBraces', order(4), '/order-pay-info/brace/save', { addressId }],
    ['retainer', order(5), '/order-pay-info/brace/save', { addressId }],
    ['bracketGuide', order(6), '/order-pay-info/bracket/save', { addressId }],
    ['removeAppliance', order(7), '/order-pay-info/appliance/save', { addressId }],
    ['childCorrect', approvedPlan(backend, 8), '/order-pay-info/child/save', { addressId }],
    ['removeDenture', order(9), '/order-pay-info/removable/save', { addressId }],
  ]
  for (const [orderType, query, path, body] of kinds) {
    await test.step(orderType, async () => {
      await open(page, { orderType, ...query })
      await press(page, '提交')
      await expect(page).toHaveURL(new RegExp(`paymentMode.*orderTypeKey=${orderType}`))
      const saved = saves(backend).at(-1)!
      expect(saved.path).toBe(`/tayuline-api${path}`)
      expect(saved.body).toMatchObject({ orderId: query.orderId, ...body })
    })
  }
  // Only the denture itself is sold with a package of rights.
  expect(backend.requests.filter(({ path }) => path.includes('/equity-packages/'))).toHaveLength(1)
})

test('nothing is saved while the treatment is paused or the parcel has no address', async ({ page, backend }) => {
  const plan = approvedPlan(backend, 1)
  Object.assign(backend.state.orders.at(-1)!, { aside: 59, pause: { from: '2026-05-05 10:30:00' } })
  const answer = backend.switches.hang(/programDetail/)
  await open(page, { orderType: 'invisibleOrder', ...plan })
  await expect(page.getByText('价格明细')).toBeVisible()
  await expect(button(page, '提交')).toBeDisabled()
  answer()
  await press(page, '提交')
  await expect(page.getByText('暂停到期时间：')).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).first().click()

  backend.state.addresses = []
  const { orderId } = owe(backend, 3, { price: 1000 })
  await open(page, { orderType: 'sportsBraces', orderId })
  await expect(page.getByText(`ID：${orderId}`)).toBeVisible()
  await press(page, '提交')
  await expect(page.getByText('请选择收货地址')).toBeVisible()
  expect(saves(backend)).toEqual([])
})

test('a bad line neither doubles a payment nor loses a choice', async ({ page, backend }) => {
  backend.state.vipRights[clinicId]!.urgentProduce = 2
  const { orderId, programId } = approvedPlan(backend, 8)
  backend.switches.disconnect(/child\/check/, { times: 1 })
  await open(page, { orderType: 'childCorrect', orderId, programId })
  await press(page, '重新加载')
  await expect(page.locator('.footer')).toContainText('合计：￥324.00')
  await page.getByRole('checkbox', { name: '生产加急' }).click()

  // The choice arrives, its answer does not.
  await loseAnswer(page, /child\/save/)
  const failed = page.waitForEvent('requestfailed')
  await page.getByRole('button', { name: '提交' }).click()
  await failed
  await expect(page.locator('[aria-busy=true]')).toHaveCount(0)
  await page.getByRole('button', { name: '提交' }).dblclick()
  await expect(page).toHaveURL(/paymentMode/)
  const { payInfoId } = backend.state.sheets.find(({ planId }) => planId === Number(programId))!
  expect(saves(backend)).toHaveLength(2)
  expect(saves(backend)[1].body).toMatchObject({ payInfoId, id: payInfoId, produceUrgent: true })

  // Whoever leaves while it hangs is not led to the payment.
  await page.goBack()
  const free = backend.switches.hang(/child\/save/)
  await press(page, '提交')
  await expect.poll(() => saves(backend).length).toBe(3)
  await press(page, '返回')
  await expect(page).toHaveURL(new RegExp(`order/detail/index\\?orderId=${orderId}&type=home`))
  free()
  await page.waitForTimeout(300)
  await expect(page).toHaveURL(/order\/detail\/index/)
})

test('who goes back without paying finds the order and the list as he has left them', async ({ page, backend }) => {
  const { orderId } = owe(backend, 2, { price: 1000 })
  await page.goto('/#/pages/orderList/orderList')
  const chosen = page.getByRole('radio', { name: '固定义齿' })
  await chosen.click()
  await page.getByText(orderId).click()
  await press(page, '立即付款')
  await expect(page.getByText('价格明细')).toBeVisible()

  await press(page, '返回')
  await expect(page).toHaveURL(new RegExp(`order/detail/index\\?orderId=${orderId}`))
  await press(page, '返回')
  await expect(page).toHaveURL(/orderList/)
  await expect(chosen).toBeChecked()
})

test('a payment of nothing leads back to the order', async ({ page, backend }) => {
  const { orderId, payInfoId } = owe(backend, 4, { price: 0, kind: 9 })
  await open(page, { orderType: 'priceDifference', orderId, payInfoId, type: 4 })
  await press(page, '确认下单')
  await expect(page).toHaveURL(new RegExp(`order/detail/index\\?orderId=${orderId}&type=home`))

  // Whoever has left learns of it too.
  const other = owe(backend, 4, { price: 0, kind: 9 })
  await open(page, { orderType: 'priceDifference', ...other, type: 4 })
  const answer = backend.switches.hang(/diff\/save/)
  await press(page, '确认下单')
  await expect.poll(() => saves(backend)).toHaveLength(2)
  await page.goBack()
  answer()
  await tell(page, '提交成功')
  await expect(page).not.toHaveURL(new RegExp(other.orderId))
})

test('an unpaid order shows what was saved with it, also that its coupon was taken off', async ({ page, backend }) => {
  backend.state.vipRights[clinicId]!.urgentProduce = 2
  const { orderId } = owe(backend, 2, { price: 60_000 })
  giveCoupon(backend)
  await open(page, { orderType: 'dentureTeeth', orderId })
  const footer = page.locator('.footer')
  const urgent = page.getByRole('checkbox', { name: '生产加急' })
  await expect(footer).toContainText('合计：￥562.00')
  await line(page, '优惠券').click()
  await sheet(page, '选择优惠券').getByText('满500减50').click()
  await press(page, '确 认')
  await urgent.click()
  await press(page, '提交')
  await expect(page).toHaveURL(/price=612.00/)

  await page.goBack()
  await press(page, '返回')
  await press(page, '立即付款')
  await expect(urgent).toBeChecked()
  await expect(footer).toContainText('合计：￥612.00')
  await press(page, '提交')
  await expect(page).toHaveURL(/price=612.00/)
  expect(saves(backend)).toHaveLength(2)
  expect(saves(backend)[1].body).toMatchObject({ produceUrgent: true, couponUserId: 0 })
})

test('what costs nothing is ordered though the user leaves right after the tap', async ({ page, backend }) => {
  const { orderId } = owe(backend, 2, { price: 0 })
  await page.goto('/#/pages/orderList/orderList')
  await open(page, { orderType: 'dentureTeeth', orderId })
  await expect(button(page, '确认下单')).toBeEnabled()
  const answer = backend.switches.hang(/listAddress/)
  await press(page, '确认下单')
  await page.goBack()
  await expect(page).toHaveURL(/orderList/)
  answer()
  await tell(page, '提交成功')
  expect(saves(backend)).toMatchObject([{ body: { orderId } }])
})

test('who leaves before the payment has begun finds the address that he has chosen', async ({ page, backend }) => {
  const own = backend.state.addresses.find((one) => one.clinicId === clinicId)!
  backend.state.addresses.push({ ...own, id: 9001, isMain: 0, isDefault: 0, address: '远方路8号' })
  const order = { orderType: 'dentureTeeth', orderId: owe(backend, 2, { price: 1000 }).orderId }
  await page.goto('/#/pages/orderList/orderList')
  await open(page, order)
  await page.getByText(own.address).click()
  await page.getByText('远方路8号').click()
  await expect(button(page, '提交')).toBeEnabled()
  const answer = backend.switches.hang(/listAddress/)
  await press(page, '提交')
  await page.goBack()
  await expect(page).toHaveURL(/orderList/)
  const answered = page.waitForResponse(/listAddress/)
  answer()
  await answered
  await open(page, order)
  await expect(page.getByText('远方路8号')).toBeVisible()
})

test('what is ordered at a fixed price goes straight to the payment', async ({ page }) => {
  await open(page, { orderType: 'childAttachPlace', orderId: 5, payInfoId: 7 })
  await expect(page).toHaveURL(/paymentMode\?orderType=21&orderPayId=7&orderTypeKey=childAttachPlace&orderId=5$/)
})
