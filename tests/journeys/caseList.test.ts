import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { newToken } from '../../backend/core/accounts'
import { clinicIds } from '../../backend/core/clinics'
import { latest, move, newOrder, openStage } from '../../backend/core/orders'
import { pause } from '../../backend/core/pause'
import { expect, test } from './fixture'
import { lookAway, loseAnswer, press, tell } from './page'

const clinicId = 'c3'
const list = '/#/pages/orderList/orderList'

test.beforeEach(async ({ backend }) => {
  await backend.as('13800000002')
})

function addCase(backend: Backend, status: number, { orderType = 1 as OrderType, clinic = clinicId } = {}): string {
  const order = newOrder(backend, clinic, orderType, 'u2')
  order.info = { orderType, brandId: backend.state.brands[orderType][0].id }
  move(latest(backend, order), status)
  return order.orderId
}

const card = (page: Page, text: string) => page.locator('.card', { hasText: text }).locator('visible=true')
const tab = (page: Page, name: string) => page.getByRole('tab', { name })
const asked = (backend: Backend) =>
  backend.requests.filter(({ path }) => path.endsWith('/list4phone')).map(({ body }) => body as Record<string, unknown>)

test('a case is found by its status, and only its row changes with it', async ({ page, backend }) => {
  const [refused, other] = [addCase(backend, STATUS.dataRefused), addCase(backend, STATUS.dataRefused)]
  await page.goto(list)
  await tab(page, '待处理').click()
  await expect(tab(page, '待处理')).toContainText('2')
  await card(page, refused).getByText(refused).click()
  await expect(page).toHaveURL(`/#/order/invisiblePages/detail/detail?orderId=${refused}&type=home`)

  const order = backend.state.orders.find(({ orderId }) => orderId === refused)!
  move(latest(backend, order), STATUS.submitted)
  const before = asked(backend).length
  await page.getByRole('button', { name: '返回' }).locator('visible=true').click()
  await expect(card(page, refused)).toHaveCount(0)
  await expect(card(page, other)).toHaveCount(1)
  expect(asked(backend).slice(before)).toEqual([expect.objectContaining({ orderId: refused, status: 1 })])

  // The phone's own key leads back as well.
  await card(page, other).getByText(other).click()
  await expect(page).toHaveURL(/detail/)
  backend.state.orders.find(({ orderId }) => orderId === other)!.urgent = true
  await page.goBack()
  await expect(card(page, other)).toContainText('加急')
})

test('a draft goes on in its wizard or is deleted; one of a paused treatment waits', async ({ page, backend }) => {
  const fresh = addCase(backend, STATUS.incomplete)
  const paused = addCase(backend, STATUS.received)
  const order = backend.state.orders.find(({ orderId }) => orderId === paused)!
  openStage(latest(backend, order), '阶段重启1', STATUS.incomplete)
  pause(backend, order)

  await page.goto(list)
  await tab(page, '待提交').click()
  await expect(card(page, '编辑')).toHaveCount(2)
  expect(asked(backend).at(-1)).toMatchObject({ status: '', holdBox: true, stageRestart: false })
  await expect(card(page, paused).getByRole('button', { name: '删除' })).toHaveCount(0)
  await card(page, paused).getByText(paused).click()
  await expect(page.getByRole('button', { name: /恢复治疗/ })).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).first().click()

  await card(page, fresh).getByText(fresh).click()
  await expect(page).toHaveURL(`/#/create/invisiblePages/create/create?orderId=${fresh}&stageId=`)
  await page.goBack()
  await card(page, fresh).getByRole('button', { name: '删除' }).click()
  const question = page.getByRole('alertdialog')
  await expect(question.locator('p')).toHaveText('此操作将永久删除该条病例信息，是否继续')
  await question.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(card(page, fresh)).toHaveCount(0)
  expect(backend.state.orders.some(({ orderId }) => orderId === fresh)).toBe(false)

  await tab(page, '重启/返工').click()
  await expect(card(page, paused)).toHaveCount(1)
  expect(asked(backend).at(-1)).toMatchObject({ status: '', holdBox: false, stageRestart: true })
})

test('no patient of the former clinic stays listed', async ({ page, backend }) => {
  await backend.as('13800000004', '戊门诊')
  await page.goto(list)
  await tab(page, '待处理').click()
  await expect(card(page, '不通过')).toHaveCount(10)

  // Another clinic is chosen on another tab, and one of its cases opened from there.
  const { userId } = backend.state.accounts.find(({ phone }) => phone === '13800000004')!
  const clinic = backend.state.clinics.find(({ clinicName }) => clinicName === '己门诊')!
  const own = addCase(backend, STATUS.submitted, { clinic: clinic.clinicId })
  const values = { token: newToken(backend, userId, clinic.clinicId), ...clinicIds(clinic) }
  await page.getByRole('button', { name: '创建病例' }).click()
  await page.evaluate((storage) => {
    for (const [key, value] of Object.entries(storage)) localStorage.setItem(key, JSON.stringify(value))
    sessionStorage.setItem('Refreshnot', '"1"')
  }, values)
  await page.getByRole('button', { name: '病例', exact: true }).click()
  await expect(card(page, '病例ID')).toHaveCount(1)
  await expect(card(page, own)).toContainText('待审核')
  await expect(tab(page, '全部')).toHaveAttribute('aria-selected', 'true')

  // A shortcut on another tab names the cases that it is about, once.
  addCase(backend, STATUS.incomplete, { clinic: clinic.clinicId })
  await page.getByRole('button', { name: '创建病例' }).click()
  await page.evaluate(() => {
    sessionStorage.setItem('stytype', '5')
  })
  await page.getByRole('button', { name: '病例', exact: true }).click()
  await expect(tab(page, '待提交')).toHaveAttribute('aria-selected', 'true')
  await expect(card(page, '编辑')).toHaveCount(1)
  await tab(page, '全部').click()
  await expect(card(page, own)).toBeVisible()
  await page.getByRole('button', { name: '创建病例' }).click()
  await page.getByRole('button', { name: '病例', exact: true }).click()
  await expect(tab(page, '全部')).toHaveAttribute('aria-selected', 'true')
})

test('no case is passed over when others leave the list', async ({ page, backend }) => {
  const orders = Array.from({ length: 23 }, () => addCase(backend, STATUS.incomplete))
  await page.goto(list)
  await tab(page, '待提交').click()
  await expect(card(page, '编辑')).toHaveCount(10)
  await loseAnswer(page, /order\/cancel/)
  for (const left of [22, 21, 20]) {
    await card(page, '编辑').first().getByRole('button', { name: '删除' }).click()
    await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
    await expect(page.getByRole('alertdialog')).toHaveCount(0)
    await expect(tab(page, '待提交')).toContainText(String(left))
  }
  await expect(async () => {
    await page.mouse.move(180, 500)
    await page.mouse.wheel(0, 3000)
    await expect(card(page, '编辑')).toHaveCount(20, { timeout: 500 })
  }).toPass()
  await expect(card(page, orders[0])).toHaveCount(1)
})

test('what colleagues do leaves no case out, and shows to who comes back', async ({ page, backend }) => {
  const add = () => addCase(backend, STATUS.dataRefused)
  const orders = Array.from({ length: 25 }, add)
  const sendOff = (gone: string[]) => {
    for (const orderId of gone)
      move(
        latest(
          backend,
          backend.state.orders.find((one) => one.orderId === orderId)!,
        ),
        STATUS.submitted,
      )
  }
  await page.goto(list)
  await tab(page, '待处理').click()
  await expect(card(page, '病例ID')).toHaveCount(10)
  sendOff(orders.splice(-4))
  await card(page, '病例ID').last().scrollIntoViewIfNeeded()
  await expect(card(page, orders[10])).toHaveCount(1)
  for (const orderId of orders.slice(10)) await expect(card(page, orderId)).toHaveCount(1)

  const third = card(page, orders[12])
  await third.scrollIntoViewIfNeeded()
  sendOff(orders.splice(0, 2))
  await press(page, '我的')
  await press(page, '病例')
  await expect(tab(page, '待处理')).toContainText('19')
  await expect(third).toBeInViewport()
  for (const orderId of orders) await expect(card(page, orderId)).toHaveCount(1)
  orders.push(add())
  await lookAway(page)
  await expect(card(page, orders.at(-1)!)).toHaveCount(1)
})

test('a case that was begun meanwhile stands in the list', async ({ page, backend }) => {
  addCase(backend, STATUS.incomplete)
  await page.goto(list)
  await tab(page, '待提交').click()
  await expect(card(page, '编辑')).toHaveCount(1)
  await press(page, '我的')
  await press(page, '病例')

  await press(page, '创建病例')
  await expect(page).toHaveURL(/create\/create/)
  await page.getByRole('button', { name: '隐形正畸' }).locator('visible=true').last().click()
  await page.getByRole('button', { name: '极光版' }).click()
  await press(page, '下一步')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('患者新')
  await press(page, '返回')
  await press(page, '保存')
  await press(page, '病例')
  await expect(card(page, '编辑')).toHaveCount(2)
})

test('a case shows what was done with it, though the answer comes after the user', async ({ page, backend }) => {
  const ignored = addCase(backend, STATUS.submitted, { orderType: PRODUCT.denture })
  await page.goto(list)
  await expect(card(page, ignored)).toContainText('待审核')
  await card(page, ignored).click()
  const answer = backend.switches.hang(/archive/)
  await press(page, '忽略病例')
  await press(page, '确定')
  await expect.poll(() => backend.requests.some(({ path }) => path.includes('archive'))).toBe(true)
  const before = asked(backend).length
  await page.goBack()
  await expect.poll(() => asked(backend).length).toBe(before + 1)
  answer()
  await tell(page, '忽略病例成功')
  await expect(card(page, ignored)).not.toContainText('待审核')
})

test('a draft that was gone on with elsewhere moves nobody among the cases', async ({ page, backend }) => {
  const restarted = addCase(backend, STATUS.received)
  const order = backend.state.orders.find(({ orderId }) => orderId === restarted)!
  openStage(latest(backend, order), '阶段重启1', STATUS.incomplete)
  const orders = Array.from({ length: 25 }, () => addCase(backend, STATUS.submitted))
  await page.goto('/#/components/stagingbox/stagingbox?type=2')
  await press(page, '编辑')
  await expect(page).toHaveURL(/stageRestart/)
  await page.goBack()
  await press(page, '返回')
  await press(page, '病例')
  await expect(card(page, '病例ID')).toHaveCount(10)
  await card(page, '病例ID').last().scrollIntoViewIfNeeded()
  await expect(card(page, '病例ID')).toHaveCount(20)
  const seen = card(page, orders[8])
  await seen.scrollIntoViewIfNeeded()

  const added = addCase(backend, STATUS.submitted)
  await press(page, '我的')
  await press(page, '病例')
  await expect(card(page, added)).toHaveCount(1)
  await expect(seen).toBeInViewport()
})
