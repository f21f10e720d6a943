import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder, statusOf } from '../../backend/core/orders'
import { decide, sendPlan } from '../../backend/core/plans'
import { beginFullCycle } from '../../backend/core/treatments'
import { expect, stillPage, test } from './fixture'

const list = '/#/components/programme/programme'

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
})

function addCase(backend: Backend, orderType: OrderType, plans: number): string {
  const order = newOrder(backend, 'c3', orderType, 'u2')
  order.info = { orderType, brandId: backend.state.brands[orderType][0].id }
  const at = latest(backend, order)
  move(at, STATUS.submitted)
  for (let count = 0; count < plans; count++) sendPlan(at)
  return order.orderId
}

const visible = (page: Page, selector: string, hasText?: string | RegExp) =>
  page.locator(selector, { hasText }).locator('visible=true')
const asked = ({ requests }: Backend) => requests.filter(({ path }) => path.endsWith('/list4ProgramV2')).length

test('what waits for the dentist is counted by type, and goes once it is answered', async ({ page, backend }) => {
  const aligner = addCase(backend, 1, 3)
  const denture = addCase(backend, 2, 1)
  await page.goto(list)
  const tabs = page.getByRole('tab')
  await expect(tabs).toHaveText(['全部(2)', '隐形正畸(1)', '固定义齿(1)'])

  const card = visible(page, '.card', aligner)
  await expect(card.getByText(/^方案\d/)).toHaveCount(2)
  await card.getByRole('button', { name: '查看全部方案' }).click()
  await expect(card.getByText(/^方案\d/)).toHaveCount(3)
  await card.getByRole('button', { name: '收起' }).click()
  await expect(card.getByText(/^方案\d/)).toHaveCount(2)

  await visible(page, '.card', denture).getByText('方案1').click()
  const pass = page.frameLocator('iframe').getByRole('button', { name: '确认方案' })
  await pass.waitFor()
  await stillPage(page)
  await pass.click()
  await expect(page).toHaveURL(new RegExp(`/order/detail/index\\?orderId=${denture}`))
  const before = asked(backend)
  await page.goBack()
  await expect(visible(page, '.card', denture)).toHaveCount(0)
  await expect(tabs).toHaveText(['全部(1)', '隐形正畸(1)'])
  expect(asked(backend)).toBe(before)

  await card.getByText(aligner).click()
  await expect(page).toHaveURL(new RegExp(`/detail/detail\\?orderId=${aligner}&type=programme`))

  // Whoever has left the payment of a passed plan finds it there.
  decide(backend, backend.state.plans.find(({ orderId }) => orderId === aligner)!.id, true)
  await page.reload()
  await page.getByRole('button', { name: '立即下单' }).click()
  await expect(page).toHaveURL(new RegExp(`orderType=invisibleOrder&orderId=${aligner}&programId=`))
})

test('the report on a whole treatment is confirmed where it is read, and then paid', async ({ page, backend }) => {
  const orderId = addCase(backend, 1, 0)
  const at = latest(backend, backend.state.orders.at(-1)!)
  at.order.info.brandSerie = '全周期版'
  beginFullCycle(at)
  move(at, STATUS.submitted)
  for (const label of ['通过', '待设计', '设计中', '送审']) backend.lab.step(orderId, label)
  await page.goto(list)
  await visible(page, '.card', orderId).getByText('计划A').click()
  const pass = page.frameLocator('iframe').getByRole('button', { name: '确认方案' })
  await pass.waitFor()
  await stillPage(page)
  await pass.click()
  await expect(page).toHaveURL(new RegExp(`confirmOrder/index\\?orderType=invisibleOrder&orderId=${orderId}`))
  expect(statusOf(at.order)).toBe(STATUS.planPassed)
})

test('the home tab shows the first of them, and nothing when none is left', async ({ page, backend }) => {
  const { userId } = backend.state.accounts.find(({ phone }) => phone === '13800000002')!
  backend.state.homeChoices = [{ userId, clinicId: 'c3', moduleNum: '4', orderNum: '' }]
  for (const type of [1, 1, 1, 2] as const) addCase(backend, type, 1)
  await page.goto('/#/pages/home/home')
  const module = page.locator('section', { has: page.getByRole('heading', { name: /^待确认方案/ }) })
  const cases = module.getByText('初诊阶段')
  await expect(cases).toHaveCount(2)
  await module.getByRole('radio', { name: '固定义齿(1)' }).click()
  await expect(cases).toHaveCount(1)

  // The last one of the chosen type is answered elsewhere.
  backend.state.orders.at(-1)!.aside = 29
  await module.getByRole('radio', { name: '固定义齿(1)' }).click()
  await expect(module.getByText('暂无数据')).toBeVisible()

  backend.state.orders = []
  await page.getByText('创建病例').last().click()
  await page.getByText('首页').click()
  await expect(module).toHaveCount(0)
})

test('a demo case opens in the shared viewer, with a key of its own', async ({ page, backend }) => {
  const [demo] = backend.state.demoCases
  const key = `/tayuline-api/stealth-order/get-access-key/${demo.orderId}/${demo.programId}`
  await page.goto('/#/pages/home/home')
  backend.switches.refuse(key, { times: 1 })
  const row = page.getByRole('button', { name: demo.name })
  await row.click()
  await expect(page.getByText('操作失败')).toBeVisible()
  await expect(page).toHaveURL(/home/)

  backend.switches.refuse(key, { code: 200, data: { accessKey: 'K1', token: 'T1' } })
  await row.click()
  await expect(page.frameLocator('iframe').getByText('key：K1')).toBeAttached()
})
