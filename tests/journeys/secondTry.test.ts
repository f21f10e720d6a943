import type { Page } from '@playwright/test'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest } from '../../backend/core/orders'
import { enter } from '../../backend/core/purse'
import { beginFullCycle } from '../../backend/core/treatments'
import { sendCase } from '../../backend/samples/aligners'
import { expect, test } from './fixture'
import { button, caseOf, loseLine, press, sent, shown, tap, tell } from './page'

/*
 * Nobody knows whether the first try has arrived, or still will, when the user tries again: the same, or something else.
 */

const LOST = '网络请求失败，请先检测网络！'
const AGAIN = '上次已提交成功，本次未重复提交'
const CHANGED = '上次已提交成功，本次内容有变化，是否再次提交？'
const LOOKING = '正在确认上次是否已提交…'

const CREATE = '/integrationProduct/createIntegrationOrder'

test.beforeEach(async ({ page, backend }) => {
  await page.clock.install()
  enter(backend, { clinicId: 'c1', purse: 'points', type: 6, tayuvon: false, amount: 9000 })
  await backend.as('13800000001')
})

/** Submits, and loses the answer together with the line for a while. */
async function submitInVain(page: Page, path: RegExp, submit: () => Promise<void>): Promise<void> {
  await loseLine(page, path)
  await submit()
  await tell(page, LOST)
  await page.context().setOffline(false)
}

/** The product with the number on the page where it is ordered. */
async function chooseGift(page: Page, backend: Backend, num = 1): Promise<void> {
  await page.goto(`/#/components/pointsMall/productDetails?id=${backend.state.gifts[0].id}`)
  await press(page, '立即兑换')
  for (let more = 1; more < num; more++) await press(page, '增加')
  await press(page, '添加兑换')
  await expect(shown(page).getByText('示例路1号')).toBeVisible()
}

const exchanges = ({ state }: Backend) =>
  state.exchanges.filter(({ clinicId }) => clinicId === 'c1').map(({ num }) => num)

test('another treatment is ordered although the answer for the first one was lost', async ({ page, backend }) => {
  const { order } = sendCase(backend, 'c4', '示例患者亥', '13900000099')
  order.info.brandSerie = '全周期版'
  beginFullCycle(latest(backend, order))
  // The laboratory tells events apart by their second.
  backend.clock.set(backend.clock.text(60_000))
  await backend.as('13800000004')
  await page.goto(`/#/order/invisiblePages/detail/cycle/placeOrder?orderId=${order.orderId}`)
  await page.getByRole('radio', { name: '儿童早矫' }).click()
  await page.getByRole('checkbox', { name: '硅胶产品' }).first().click()
  await submitInVain(page, /stealth-order\/placeOrder/, () => press(page, '提交'))

  await page.getByRole('radio', { name: '活动矫治器' }).click()
  await page.getByRole('checkbox', { name: '斜面导板' }).click()
  await tap(page, '频泰口扫', '请选择胶托颜色')
  await page.getByRole('radio', { name: '天蓝色' }).click()
  await press(page, '确认')
  await press(page, '提交')
  await expect(page.getByText(CHANGED)).toBeVisible()
  await press(page, '再次提交')
  await tell(page, '提交成功')
  expect(order.stages.slice(1).map(({ orderType }) => orderType)).toEqual([PRODUCT.child, PRODUCT.appliance])
})

test('extra pieces that were corrected after a lost answer are not paid for as they were before', async ({
  page,
  backend,
}) => {
  await backend.as('13800000004')
  const { orderId, stages } = caseOf(backend, '示例患者丁')
  const query = new URLSearchParams({ orderId, stageId: String(stages[0].id), series: '极光版' })
  await page.goto(`/#/order/invisiblePages/create/attachProduction?${query}`)
  const last = page.getByRole('textbox', { name: '矫治器-A/软膜上颌结束步数', exact: true })
  await last.fill('12')
  await submitInVain(page, /attachPlace/, () => press(page, '提交生产单'))
  await last.fill('3')
  await press(page, '提交生产单')
  await expect(page.getByText(CHANGED)).toBeVisible()
  await press(page, '再次提交')
  await expect(page).toHaveURL(/confirmOrder\/index/)
  const placed = backend.state.batches.filter((batch) => batch.orderId === orderId && batch.type === 2)
  expect(placed.map(({ content }) => content)).toMatchObject([
    { activeAUp: { stepEnd: 12 } },
    { activeAUp: { stepEnd: 3 } },
  ])
  expect(page.url()).toContain(String(placed[1].id))
})

test('points are spent once by who reloads, and taps in a second tab, while the first try is on its way', async ({
  page,
  backend,
}) => {
  await chooseGift(page, backend)
  const answer = backend.switches.hang(/createIntegrationOrder/)
  await press(page, '确认兑换')
  await expect.poll(() => sent(backend, CREATE)).toHaveLength(1)
  const other = await page.context().newPage()
  await chooseGift(other, backend)
  await page.reload()
  for (const tab of [page, other]) {
    await press(tab, '确认兑换')
    await tell(tab, LOOKING)
  }
  await page.clock.runFor(15_000)
  answer()
  for (const tab of [page, other]) await expect(shown(tab).getByText('兑换成功')).toBeVisible()
  expect(exchanges(backend)).toEqual([1])
})

test('a request that the laboratory still works on after the line broke is waited for', async ({ page, backend }) => {
  await chooseGift(page, backend)
  const answer = backend.switches.hang(/createIntegrationOrder/)
  await page.route(/createIntegrationOrder/, async (route) => {
    void route.fetch()
    await expect.poll(() => sent(backend, CREATE)).toHaveLength(1)
    await route.abort()
  })
  await press(page, '确认兑换')
  await tell(page, LOST)
  await press(page, '确认兑换')
  await tell(page, LOOKING)
  answer()
  await tell(page, AGAIN)
  expect(exchanges(backend)).toEqual([1])
})

test('a memo is written although another one, given up since, is still on its way', async ({ page, backend }) => {
  await backend.as('13800000004')
  await page.goto(`/#/order/detail/index?orderId=${caseOf(backend, '示例患者丑').orderId}&type=home`)
  await press(page, '备忘录')
  const field = page.getByPlaceholder('请填写病例备忘录内容')
  const answer = backend.switches.hang(/order-remark$/, { times: 1 })
  await press(page, '添加备注')
  await field.fill('对金属过敏')
  await press(page, '保存')
  await page.clock.runFor(10_000)
  await page.goBack()
  await press(page, '备忘录')
  await expect(field).toHaveValue('对金属过敏')
  await press(page, '取消')
  await press(page, '添加备注')
  await field.fill('复诊改期')
  await press(page, '保存')
  await tell(page, '新建备忘录成功')
  answer()
  await expect.poll(() => backend.state.memos.map(({ remark }) => remark).sort()).toEqual(['复诊改期', '对金属过敏'])
})

test('a coupon that never came is not taken for another one', async ({ page, backend }) => {
  const offer = { value: 8000, from: 0, suitType: '2', period: false, total: 10, limit: 1 }
  backend.state.couponOffers = [
    { ...offer, id: 70 },
    { ...offer, id: 71, value: 500 },
  ]
  backend.switches.disconnect(/coupon\/scan/, { times: 1 })
  await page.goto('/#/components/makeCoupon?id=70')
  await expect(shown(page).getByText('加载失败')).toBeVisible()
  await page.goto('/#/components/receiveCoupon/receiveCoupon')
  await button(page, '立即领取').click()
  await tell(page, LOOKING)
  await page.clock.runFor(5000)
  await tell(page, '领取成功')
  await page.goto('/#/components/makeCoupon?id=70')
  await expect(shown(page).getByText('领取成功')).toBeVisible()
  expect(backend.state.clinicCoupons.slice(-2).map(({ offerId }) => offerId)).toEqual([71, 70])
})

test('who wants three after the answer for one was lost gets three', async ({ page, backend }) => {
  await chooseGift(page, backend)
  await submitInVain(page, /createIntegrationOrder/, () => press(page, '确认兑换'))
  await chooseGift(page, backend, 3)
  await press(page, '确认兑换')
  await expect(page.getByText(CHANGED)).toBeVisible()
  await press(page, '再次提交')
  await tell(page, '兑换成功')
  expect(exchanges(backend)).toEqual([1, 3])
})

test('who has cancelled what a lost try had ordered gets the same again', async ({ page, backend }) => {
  await chooseGift(page, backend)
  await submitInVain(page, /createIntegrationOrder/, () => press(page, '确认兑换'))
  await page.goto('/#/components/pointsMall/pointsreCords')
  await press(page, '取消兑换')
  await press(page, '确定')
  await tell(page, '取消兑换成功')
  await chooseGift(page, backend)
  await press(page, '确认兑换')
  await tell(page, '兑换成功')
  expect(exchanges(backend)).toEqual([1, 1])
})

test('a parcel goes where it was sent last, though the change before that is still on its way', async ({
  page,
  backend,
}) => {
  const { state } = backend
  const home = state.addresses.find(({ clinicId }) => clinicId === 'c1')!
  for (const name of ['测试医生丙', '测试医生丁']) {
    state.addresses.push({ ...home, id: backend.newId(), name, isMain: 0, isDefault: 0 })
  }
  await chooseGift(page, backend)
  await press(page, '确认兑换')
  await press(page, '查看订单')
  const sendTo = async (name: string) => {
    await press(page, '修改地址')
    await press(page, '切换地址')
    await page.getByRole('button', { name }).click()
    await expect(page.getByRole('dialog', { name: '修改地址' })).toContainText(name)
    await press(page, '确认')
  }
  const answer = backend.switches.hang(/integrationProduct\/address/, { times: 1 })
  await sendTo('测试医生丙')
  await expect.poll(() => sent(backend, '/integrationProduct/address')).toHaveLength(1)
  await page.clock.runFor(10_000)
  await page.goBack()
  await press(page, '查看订单')
  await sendTo('测试医生丁')
  await tell(page, LOOKING)
  answer()
  await expect.poll(() => sent(backend, '/integrationProduct/address')).toHaveLength(2)
  await expect.poll(() => state.exchanges.at(-1)!.address).toMatchObject({ name: '测试医生丁' })
})
