import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { latest, move, newOrder } from '../../backend/core/orders'
import { newSheet } from '../../backend/core/sheets'
import { sampleDesign } from '../../backend/samples/bracketGuide'
import { expect, test } from './fixture'
import { caseOf } from './page'

test.beforeEach(async ({ page, backend }) => {
  await page.clock.setFixedTime('2027-05-06T10:30:00+08:00')
  backend.reset('2027-05-06 10:30:00')
  await backend.as('13800000004')
})

const open = (page: Page, query: Record<string, unknown>) =>
  page.goto(`/#/components/confirmOrder/index?${new URLSearchParams(query as Record<string, string>)}`)

const line = (page: Page, label: string) => page.locator('.row').filter({ has: page.getByText(label, { exact: true }) })
const saves = (backend: Backend) => backend.requests.filter(({ path }) => path.endsWith('save-pay-info'))

/** The laboratory tells more about a payment than the local one knows. */
const tell = (page: Page, more: object) =>
  page.route(/stealth-order\/check-pay-info/, async (route) => {
    const response = await route.fetch()
    const answer = await response.json()
    await route.fulfill({ response, json: { ...answer, data: { ...answer.data, ...more } } })
  })

test('a plan is paid whole or by instalments, with the aligners that go with it', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者乙')
  const plan = backend.state.plans.findLast((one) => one.orderId === orderId)!
  await open(page, { orderType: 'invisibleOrder', orderId, programId: plan.id })

  const end = page.getByRole('textbox', { name: '数量' })
  const footer = page.locator('.footer')
  await expect(end).toHaveValue('20')
  await expect(page.getByText('矫治器：80个')).toBeVisible()
  await expect(line(page, '后续步数下单提醒：')).toContainText('2028-03-01')

  // Too few steps are no batch.
  await end.fill('3')
  await end.blur()
  await expect(end).toHaveValue('5')
  await end.fill('12')
  await expect(page.getByText('矫治器：48个')).toBeVisible()

  await page.getByRole('radio', { name: '分期付款' }).click()
  await expect(page.getByText('第0步至第5步')).toBeVisible()
  await expect(line(page, '分期付款（0步-5步）：').locator('.due')).toHaveText('￥3000.00')
  await expect(footer).toContainText('合计：￥2800.00')
  await page.getByRole('radio', { name: '全额付款' }).click()
  await expect(end).toHaveValue('12')

  await page.getByRole('checkbox', { name: '生产加急' }).click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page).toHaveURL(/paymentMode/)
  const { produceInfo } = saves(backend)[0].body as { produceInfo: string }
  expect(JSON.parse(produceInfo)).toMatchObject({
    ...{ begin: 0, end: 12, remindDate: '2027-11-02', produceUrgent: true, orderId },
  })

  await page.goBack()
  await expect(end).toHaveValue('12')
  await page.reload()
  await expect(end).toHaveValue('12')
})

test('the next aligners go with the last instalment, once their plan has come', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者戊')
  const { id: programId } = backend.state.plans.find((one) => one.orderId === orderId)!
  await tell(page, { signFinish: true })
  backend.switches.disconnect(/programDetail/, { times: 1 })
  await open(page, { orderType: 'invisibleOrder', orderId, programId })
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('生产开始步数不能为空')).toBeVisible()

  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('第6步至第')).toBeVisible()
  await expect(line(page, '尾款：').locator('.due')).toHaveText('￥7500.00')
  await page.getByPlaceholder('请输入生产留言备注').fill('请尽快')
  await page.getByRole('button', { name: '减少' }).click()
  await page.reload()
  await expect(page.getByPlaceholder('请输入生产留言备注')).toHaveValue('请尽快')
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page).toHaveURL(/paymentMode/)
  expect(saves(backend)).toHaveLength(1)
  expect(saves(backend)[0].body).toMatchObject({
    produceInfo: expect.stringContaining('"begin":6,"end":24,"remark":"请尽快"'),
  })
})

test('the last instalment is paid also where the laboratory refuses to tell what was made', async ({
  page,
  backend,
}) => {
  const { orderId } = caseOf(backend, '示例患者戊')
  const { id: programId } = backend.state.plans.find((one) => one.orderId === orderId)!
  await tell(page, { signFinish: true })
  backend.switches.refuse(/findInfo|maxActiveStep/)
  await open(page, { orderType: 'invisibleOrder', orderId, programId })
  await expect(page.getByText('第6步至第')).toBeVisible()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page).toHaveURL(/paymentMode/)
})

test('what the laboratory still charges for does not count as paid', async ({ page, backend }) => {
  const { orderId } = caseOf(backend, '示例患者乙')
  const { id: programId } = backend.state.plans.findLast((one) => one.orderId === orderId)!
  await tell(page, { price: 0, isSeparate: false })
  await open(page, { orderType: 'invisibleOrder', orderId, programId })
  await page.getByRole('button', { name: '确认下单' }).click()
  await expect(page).toHaveURL(/paymentMode/)
  await expect(page.getByText('￥10000.00')).toBeVisible()
})

test('a restart pays for the aligners that its series does not include', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者乙')
  const { id: programId } = backend.state.plans.find(({ orderId }) => orderId === order.orderId)!
  order.stages[0].name = '阶段重启1'
  const limit = { product: { applianceType: 1, applianceNum: 60 }, activePrice: 80.5, activeTotal: 10 }
  await tell(page, { ...limit, price: 300 })
  await open(page, { orderType: 'invisibleOrder', orderId: order.orderId, programId })
  await expect(page.getByText('极光版系列，矫治器生产限制60个，已生产10个，剩余50个')).toBeVisible()
  await expect(page.getByText('矫治器单价：￥80.50，数量：30个，小计：￥2415.00')).toBeVisible()
  await expect(line(page, '总价').last()).toContainText('￥2715.00')
  await page.getByRole('button', { name: '减少' }).dblclick()
  await expect(line(page, '总价').last()).toContainText('￥2071.00')
})

test('extra pieces, a new stage and a bracket guide are paid by what they cost', async ({ page, backend }) => {
  const order = caseOf(backend, '示例患者己')
  const of = { orderId: order.orderId, clinicId: 'c4', stageId: order.stages[0].id }

  const produceId = backend.newId()
  newSheet(backend, { ...of, kind: 2, price: 8050, produceId })
  const content = {
    ...{ activeAUp: { stepStart: 3, stepEnd: 4 }, activeANum: 2, activeAPrice: 80.5, activeAFreeNum: 1 },
    ...{ activeAUnitPrice: 80.5, retainerUp: '', retainerDown: 20, retainerNum: 1, retainerPrice: 0 },
  }
  const batch = { id: produceId, orderId: of.orderId, stageId: of.stageId, type: 2, createTime: '', content }
  backend.state.batches.push({ ...batch, status: 0 })
  await open(page, { orderType: 'additionalProduction', orderId: of.orderId, produceId })
  await expect(page.getByText('上颌：3步-4步')).toBeVisible()
  await expect(page.getByText('下颌：20步')).toBeVisible()
  await expect(page.getByText('（限免1个，超出限免数量按照￥80.50/个收费）')).toBeVisible()
  await expect(line(page, '保持器')).toContainText('免费')
  await expect(line(page, '数量')).toContainText('3')

  newSheet(backend, { ...of, kind: 3, price: 50_000 })
  await open(page, { orderType: 'invisibleRestart', orderId: of.orderId })
  await expect(page.getByText('收费，每次500.00元')).toBeVisible()

  const guide = newOrder(backend, 'c4', PRODUCT.bracketGuide, 'u4')
  guide.info = { orderType: PRODUCT.bracketGuide, brandId: 8, brandSerie: '标准版', patientId: order.info.patientId }
  const at = latest(backend, guide)
  at.stage.diagnosis = { ...sampleDesign() }
  move(at, STATUS.unpaid)
  newSheet(backend, { ...of, orderId: guide.orderId, stageId: at.stage.id })
  await open(page, { orderType: 'bracketGuide', orderId: guide.orderId })
  await expect(page.getByText('自锁托槽')).toBeVisible()
  await expect(page.getByText('下颌：由设计师分段')).toBeVisible()
  await expect(line(page, '总价').last()).toContainText('￥1560.00')

  const customBracketInfo = JSON.stringify({ bracketType: { name: '舌侧托槽', price: 88.5, num: 20 } })
  at.stage.diagnosis = { corrDental: 1, orderProperty: '{"attrType":"c"}', customBracketInfo }
  await page.reload()
  await expect(page.getByText('20颗×￥88.50')).toBeVisible()
  await expect(line(page, '总价').last()).toContainText('￥1770.00')
})
