import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../../backend/area'
import { placeTreatment } from '../../backend/areas/fullCycle'
import { latest, move, openStage } from '../../backend/core/orders'
import { decide, planAt } from '../../backend/core/plans'
import { beginFullCycle } from '../../backend/core/treatments'
import { orderAligners, payPlan, receive, sendCase } from '../../backend/samples/aligners'
import { sampleExpander } from '../../backend/samples/appliance'
import { expect, stillPage, test } from './fixture'
import { addPhoto, button, loseAnswer, press, shown, tell } from './page'

test.beforeEach(({ backend }) => backend.as('13800000004'))

const caseOf = ({ state }: Backend) => {
  const { patientId } = state.patients.find((one) => one.name === '示例患者庚')!
  return state.orders.find(({ info }) => info.patientId === patientId)!
}
const planOf = ({ state }: Backend, orderId: string, type: number) =>
  state.plans.findLast((one) => one.orderId === orderId && one.type === type)!

/** A case of its own, sent off. */
function newCase(backend: Backend) {
  const at = sendCase(backend, 'c4', '测试患者甲', '')
  at.order.info.brandSerie = '全周期版'
  beginFullCycle(at)
  return at
}

const scheduleOf = (orderId: string, treatment: number) =>
  `/#/order/invisiblePages/detail/orderSchedule?orderId=${orderId}&stageOrderType=${treatment}`
const panel = (page: Page, title: string) =>
  page.locator('section:has(> [aria-expanded])').filter({ has: page.getByRole('button', { name: title, exact: true }) })
const sent = (backend: Backend, path: string) =>
  backend.requests.filter((one) => one.path.startsWith(`/tayuline-api${path}`)).map(({ body }) => body)

test('the plan of the whole treatment is paid before its aligners', async ({ page, backend }) => {
  const { orderId } = caseOf(backend)
  const [report, aligners] = [planOf(backend, orderId, 4), planOf(backend, orderId, 1)]
  await page.goto(scheduleOf(orderId, 1))
  await press(page, '立即下单')
  await expect(page.getByText('请您先支付【矫治计划确认单】，再进行隐形正畸支付排产')).toBeVisible()
  await press(page, '查看报告')
  await expect(page.getByRole('tab', { name: '矫治计划确认单' })).toHaveAttribute('aria-selected', 'true')

  const plan = panel(page, '矫治计划【计划A】')
  await press(page, '矫治计划【计划A】')
  await expect(plan).toContainText('【模型质检不合格】')
  await plan.getByRole('button', { name: '立即处理' }).click()
  await expect(page.getByText('缺陷详情（共1项）')).toBeVisible()
  await press(page, '我已知晓风险，继续生产')
  await expect(page.getByText('已确认知晓风险，继续生产')).toBeVisible()
  await expect(plan).toContainText('【模型质检已处理】')
  await expect(plan).toContainText('模型质检不合格-已处理（知晓风险，继续生产）')
  expect(sent(backend, `/stealth-order/handleReportQc/0/${report.id}`)).toHaveLength(1)
  await plan.getByRole('button', { name: '立即查看' }).click()
  await expect(page.getByText('缺陷详情（共1项）')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交新资料' })).toHaveCount(0)
  await press(page, '关闭')

  await panel(page, '付款生产').getByRole('button', { name: '立即下单' }).click()
  await expect(page.getByText('生产信息')).toHaveCount(0)
  await press(page, '提交')
  await expect
    .poll(() => sent(backend, '/stealth-order/save-pay-info'))
    .toMatchObject([{ programId: String(report.id), produceInfo: '' }])
  await page.getByRole('checkbox', { name: '余额支付' }).click()
  await press(page, '立即支付')
  await page.getByPlaceholder('请输入支付密码').fill('123456')
  await press(page, '确认')
  await press(page, '确定')

  await page.getByRole('button', { name: '查看全部' }).first().click()
  await press(page, '立即下单')
  await expect(page).toHaveURL(
    `/#/components/confirmOrder/index?orderType=invisibleOrder&orderId=${orderId}&programId=${aligners.id}`,
  )

  // Who has paid without ordering aligners finds them where the treatment is followed.
  payPlan(planAt(backend, aligners.id))
  await page.goto(scheduleOf(orderId, 1))
  await panel(page, '生产下单').getByRole('button', { name: '生产下单' }).last().click()
  await expect(page).toHaveURL(/create\/placeProduction/)
})

test('aligners that are passed in the viewer wait for the plan of the whole treatment, too', async ({
  page,
  backend,
}) => {
  const at = newCase(backend)
  const { orderId } = at.order
  const work = (...labels: string[]) => labels.forEach((label) => backend.lab.step(orderId, label))
  work('通过', '待设计', '设计中', '送审')
  decide(backend, planOf(backend, orderId, 4).id, true)
  placeTreatment(at, { orderType: PRODUCT.aligner })
  work('通过', '待设计', '设计中', '送审')
  await page.goto(scheduleOf(orderId, 1))
  await press(page, '查看3D方案')
  const pass = page.frameLocator('iframe').getByRole('button', { name: '确认方案' })
  await pass.waitFor()
  await stillPage(page)
  await pass.click()
  await press(page, '查看报告')
  await expect(page).toHaveURL(new RegExp(`orderSchedule\\?orderId=${orderId}&stageOrderType=-1`))
  expect(planOf(backend, orderId, 1).decision).toBe(1)
})

test('models that failed their check are sent anew, and their plan is withdrawn', async ({ page, backend }) => {
  const at = newCase(backend)
  const { orderId } = at.order
  for (const label of ['通过', '待设计', '设计中', '模型质检']) backend.lab.step(orderId, label)
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)
  await page.getByRole('button', { name: '查看全部' }).first().click()
  await press(page, '立即处理')
  await press(page, '提交新资料')
  await tell(page, '已确认提交新资料')
  await press(page, '完善资料')
  await expect(page.getByText('1.数字模型')).toBeVisible()
  expect(planOf(backend, orderId, 4).decision).toBe(-1)
  await press(page, '下一步')
  await press(page, '提 交')
  await tell(page, '提交成功')
})

test("a refused child's product is corrected where it was ordered, and followed to its receipt", async ({
  page,
  backend,
}) => {
  const order = caseOf(backend)
  const { orderId } = order
  placeTreatment(latest(backend, order), {
    orderType: PRODUCT.child,
    childProduct: backend.state.childProducts.slice(0, 1).map((product) => ({ ...product, num: 1 })),
  })
  const stage = order.stages.at(-1)!
  backend.lab.step(orderId, '不通过')
  // A viewer or a payment leads here.
  await page.goto(`/#/order/detail/index?orderId=${orderId}`)
  await expect(page.getByText('订单进度：不通过')).toBeVisible()
  await page.getByRole('button', { name: '查看全部' }).first().click()
  await press(page, '完善资料')
  await expect(page.getByRole('checkbox', { name: '硅胶产品A' })).toBeChecked()
  await page.getByRole('checkbox', { name: '硅胶产品B' }).click()
  await page.reload()
  await expect(page.getByRole('checkbox', { name: '硅胶产品B' })).toBeChecked()
  await page.getByRole('checkbox', { name: '硅胶产品C' }).click()
  await tell(page, '不可超出剩余可制作数量')
  await press(page, '提交')
  await tell(page, '提交成功')
  expect(order.stages.at(-1)).toBe(stage)
  expect(stage.diagnosis).toMatchObject({ childProduct: [{ productName: '硅胶产品A' }, { productName: '硅胶产品B' }] })

  for (const label of ['通过', '待设计', '设计中', '送审']) backend.lab.step(orderId, label)
  decide(backend, backend.state.plans.at(-1)!.id, true)
  for (const label of ['排产', '发货']) backend.lab.step(orderId, label)
  await page.goto(scheduleOf(orderId, PRODUCT.child))
  await expect(page.getByText('硅胶产品B；数量：1')).toBeVisible()
  await press(page, '确认收货')
  await press(page, '确定')
  await tell(page, '确认收货成功')
  await page.goto(
    `/#/order/invisiblePages/detail/detailInfo?detailType=dataDetail&orderId=${orderId}&stageId=${stage.id}`,
  )
  await expect(shown(page)).toContainText('标准型（B-1）')
})

test('a case shows the treatment that waits for the clinic, though another one has begun since', async ({
  page,
  backend,
}) => {
  const order = caseOf(backend)
  const [product] = backend.state.childProducts
  const child = { orderType: PRODUCT.child, childProduct: [{ ...product, num: 1 }] }
  placeTreatment(latest(backend, order), child)
  backend.lab.step(order.orderId, '不通过')
  // Of the same kind, and of another one.
  placeTreatment(latest(backend, order), child)
  openStage(latest(backend, order), '阶段重启', STATUS.submitted, { orderType: PRODUCT.aligner })
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}`)
  await expect(page.getByText('订单进度：不通过')).toBeVisible()
  await page.getByRole('button', { name: '查看全部' }).first().click()
  await expect(page.getByRole('button', { name: '完善资料' })).toBeVisible()
  // Also for who looks at another one first.
  for (const name of ['活动矫治器', '儿童早矫']) await page.getByRole('tab', { name }).click()
  await press(page, '完善资料')
  await press(page, '提交')
  await tell(page, '提交成功')
  await expect(page.getByText('订单进度：生产治疗方案')).toBeVisible()
})

test('refused photos of an appliance are corrected beside its models', async ({ page, backend }) => {
  const at = newCase(backend)
  const { orderId, stages } = at.order
  const { images } = stages[0]
  placeTreatment(at, { orderType: PRODUCT.appliance, applianceProduct: [sampleExpander()] }, { ...images })
  backend.lab.step(orderId, '不通过')
  await page.goto(scheduleOf(orderId, PRODUCT.appliance))
  await press(page, '完善资料')
  await expect(page.locator('[data-photo] img').first()).toBeVisible()
  // Nothing was changed, so nothing is asked.
  await button(page, '返回').click()
  await press(page, '完善资料')
  await expect(page.locator('[data-photo] img').first()).toBeVisible()
  await press(page, '提 交')
  await tell(page, '提交成功')
  expect(stages.at(-1)!.images).toMatchObject({ scanOrderInfo: images!.scanOrderInfo })
  expect(stages.at(-1)!.images!.imageInfoList).toHaveLength(images!.imageInfoList!.length)
})

test('refused aligners are corrected with the models that their order asked for', async ({ page, backend }) => {
  const at = newCase(backend)
  const { orderId, stages } = at.order
  const [{ images, diagnosis }] = stages
  // Models of the rebuilt jaw position belong to the plan of the whole treatment.
  Object.assign(diagnosis!.diagnosisInfo as object, { isUsedJawPosition: 1, addJawPosition: 1 })
  placeTreatment(at, { orderType: PRODUCT.aligner }, { ...images })
  backend.lab.step(orderId, '不通过')
  await page.goto(scheduleOf(orderId, 1))
  await press(page, '完善资料')
  await expect(page.locator('[data-photo] img').first()).toBeVisible()
  await press(page, '下一步')
  await expect(page.getByText('诊断信息')).toBeVisible()
  await expect(page.getByText('颌位重建后咬合记录')).toHaveCount(0)
})

test('the next production begins without photos, also after a reload', async ({ page, backend }) => {
  await page.goto(`/#/order/invisiblePages/detail/cycle/placeOrder?orderId=${newCase(backend).order.orderId}`)
  await expect(page.getByText('本次治疗倾向')).toBeVisible()
  await page.reload()
  await page.getByRole('radio', { name: '隐形正畸' }).click()
  await expect(page.getByText('正面微笑照')).toBeVisible()
  await expect(page.locator('[data-photo] img')).toHaveCount(0)
})

test('an appliance is received and accepted within its case', async ({ page, backend }) => {
  const { orderId, stages } = caseOf(backend)
  const { id: stageId } = stages.find(({ orderType }) => orderType === PRODUCT.appliance)!
  await page.goto(scheduleOf(orderId, 7))
  await expect(page.getByText('扩弓器-初诊阶段')).toBeVisible()
  await press(page, '确认收货')
  await press(page, '确定')
  // What was open stays so beside what comes next.
  await expect(page.getByRole('button', { name: '生产下单' })).toHaveAttribute('aria-expanded', 'true')
  await press(page, '验收合格')
  await press(page, '确定')
  await tell(page, '确认验收合格成功')
  await expect(panel(page, '产品验收').getByText('验收合格')).toBeVisible()
  expect(sent(backend, '/appliance/rework')).toEqual([{ checkStatus: true, stageId }])
})

test('aligners that have arrived are the last ones, though an appliance was made anew after them', async ({
  page,
  backend,
}) => {
  const order = caseOf(backend)
  const { orderId, stages } = order
  const [, appliance, aligners] = stages.map((stage) => ({ backend, order, stage }))
  move(appliance, STATUS.accepted)
  for (const type of [4, 1]) payPlan(planAt(backend, planOf(backend, orderId, type).id))
  orderAligners(aligners, 0, 20)
  receive(aligners)
  openStage(appliance, '返工阶段', STATUS.accepted)
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${orderId}&type=home`)
  await expect(page.getByText('订单进度：验收合格')).toBeVisible()
  await page.getByRole('tab', { name: '隐形正畸' }).click()
  await press(page, '结束治疗')
  await press(page, '确定')
  await expect(page).toHaveURL(/overTreatCreate/)
  expect(stages.at(-1)).toMatchObject({ name: '结束治疗', orderType: PRODUCT.aligner })
})

test('what was ordered is no longer left, also for who does not wait for the answer', async ({ page, backend }) => {
  // Nobody is asked for an address that is on its way.
  backend.switches.delay(/deliveryAddress/, 500)
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${caseOf(backend).orderId}&type=home`)
  await press(page, '后续生产')
  await page.getByRole('radio', { name: '儿童早矫' }).click()
  await page.getByRole('checkbox', { name: '硅胶产品A' }).click()
  const answer = backend.switches.hang(/stealth-order\/placeOrder/)
  await press(page, '提交')
  await page.goBack()
  await expect(page.getByText('（剩余2个）')).toBeVisible()
  answer()
  await expect(page.getByText('（剩余1个）')).toBeVisible()
})

test('what never arrived is not called done, though the laboratory moves the case meanwhile', async ({
  page,
  backend,
}) => {
  const order = caseOf(backend)
  await page.route(/order\/(archive|placeOrder)/, async (route) => {
    move(latest(backend, order), STATUS.designUnderWay)
    await route.abort()
  })
  const lost = page.getByText('网络请求失败，请先检测网络！')
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${order.orderId}&type=home`)
  await press(page, '忽略病例')
  await press(page, '确定')
  await expect(lost).toBeVisible()
  await expect(lost).toBeHidden()

  await press(page, '后续生产')
  await page.getByRole('radio', { name: '儿童早矫' }).click()
  await page.getByRole('checkbox', { name: '硅胶产品A' }).click()
  await press(page, '提交')
  await expect(lost).toBeVisible()
  await expect(page).toHaveURL(/cycle\/placeOrder/)
  expect(sent(backend, '/stealth-order/placeOrder')).toEqual([])
})

test('a report on the treatment is read and sent back with what is to be changed', async ({ page, backend }) => {
  const { orderId } = newCase(backend).order
  for (const label of ['通过', '待设计', '设计中', '送审']) backend.lab.step(orderId, label)
  const { id: programId } = planOf(backend, orderId, 4)

  const report = `/#/order/invisiblePages/detail/cycle/correctiveReport?orderId=${orderId}&programId=${programId}`
  await page.goto(report)
  await press(page, '提交修改意见')
  await press(page, '提交')
  await expect(page.getByText('修改意见或图片至少填写一项')).toBeVisible()
  await page.getByPlaceholder('请输入修改意见').fill('先排齐下颌')

  await press(page, '全周期矫治器报告 查看详情')
  await expect(page.locator('iframe')).toBeVisible()
  await press(page, '返回')
  await expect(page.getByPlaceholder('请输入修改意见')).toHaveValue('先排齐下颌')

  await addPhoto(page, button(page, '照片'))
  await press(page, '提交')
  await loseAnswer(page, /change-plan/)
  await press(page, '确定')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(sent(backend, '/stealth-order/change-plan')).toEqual([
    { programId: String(programId), content: '先排齐下颌', images: expect.stringMatching(/^[^;]+$/) },
  ])

  // The page leaves itself.
  await expect(page).not.toHaveURL(report)
  await page.goto(report)
  await expect(page.getByText('治疗计划报告描述')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' })).toHaveCount(0)
})
