import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { ApplianceBrand } from '@/domain/records/brand'
import { move } from '../../backend/core/orders'
import { decide } from '../../backend/core/plans'
import { press, receive } from '../../backend/samples/aligners'
import { sampleExpander } from '../../backend/samples/appliance'
import { paidOrder } from '../../backend/samples/paidOrder'
import { expect, test } from './fixture'
import { caseOf, loseLine, press as tapButton, sent, step, tap, tell } from './page'

test('an expander with accessories of the dentist is ordered and paid', async ({ page, backend }) => {
  await backend.as('13800000002')
  const brand = backend.state.brands[PRODUCT.appliance][0] as ApplianceBrand
  const [expander, ...others] = brand.product!
  brand.product = [{ ...expander, dental: [0, 1, 2], applicableAcce: ['弹簧', '挂钩'] }, ...others]
  brand.accessory = [...brand.accessory!, { ...brand.accessory![0], name: '挂钩', price: 20, dental: [2] }]
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
  await page.goto('/#/create/removeAppliance/create')
  await button('下一步').click()
  await expect(page.getByText('请添加矫治产品')).toBeVisible()

  await page.getByRole('button', { name: '添加矫治产品' }).click()
  await button('确认').click()
  await expect(page.getByText('请选择产品类型')).toBeVisible()
  await page.getByRole('checkbox', { name: '扩弓器' }).click()
  await button('确认').click()
  await button('下一步').click()
  await expect(page.getByText('产品 扩弓器 未选择制作牙颌')).toBeVisible()

  await page.getByRole('radio', { name: '上颌' }).click()
  await page.getByText('自选', { exact: true }).click()
  await page.getByRole('checkbox', { name: '弹簧' }).click()
  await button('确认').click()
  await expect(page.getByText(/总价：/)).toContainText('510.00')
  await page.getByRole('radio', { name: '全颌' }).click()
  await page.getByRole('button', { name: '添加配件' }).click()
  await page.getByRole('checkbox', { name: '挂钩' }).click()
  await button('确认').click()
  await expect(page.getByText(/总价：/), 'what is offered for one jaw alone stays').toContainText('530.00')
  await button('下一步').click()

  await page.getByText('频泰口扫', { exact: true }).last().click()
  await button('下一步').click()
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await page.getByText('男', { exact: true }).last().click()
  await button('暂 存').click()
  await expect(page.getByText('暂存成功')).toBeVisible()
  await button('下一步').click()
  await expect(page.getByText('530.00')).toBeVisible()
  await button('提 交').dblclick()
  await expect(page).toHaveURL(/confirmOrder\/index\?orderType=removeAppliance/)
  await expect(page.getByText('530.00').last()).toBeVisible()
  const order = backend.state.orders.at(-1)!
  expect(order.stages[0].diagnosis?.applianceProduct).toMatchObject([
    {
      name: '扩弓器',
      dentalJaw: 2,
      rubberTrayColor: { name: '天蓝色' },
      accessoryList: [{ name: '弹簧', num: 1 }, { name: '挂钩' }],
    },
  ])
})

test('who has typed only a remark is asked on the way back', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/create/removeAppliance/create')
  await page.getByRole('textbox', { name: '补充说明' }).fill('请尽快')
  await tapButton(page, '返回')
  await tapButton(page, '保存')
  await expect(page).toHaveURL(/home/)
  expect(backend.state.orders.at(-1)!.stages[0].diagnosis).toMatchObject({ remark: '请尽快' })
})

test('who has only looked through the steps leaves no draft', async ({ page, backend }) => {
  await backend.as('13800000002')
  await page.goto('/#/create/removeAppliance/create')
  for (const name of ['模型信息', '基本信息', '产品信息']) {
    await step(page, name).click()
    await expect(page.locator('[aria-current="step"]')).toContainText(name)
  }
  expect(sent(backend, '/order/save')).toEqual([])
})

test('of a refused expander that was paid, what decides its price stays', async ({ page, backend }) => {
  await backend.as('13800000004', '丁门诊')
  const sample = { name: '示例患者付', mobile: '13900000098', orderType: PRODUCT.appliance, brandSerie: '标准' }
  const { order } = paidOrder(backend, sample, { diagnosis: { applianceProduct: [sampleExpander()], remark: '' } })
  backend.lab.step(order.orderId, '不通过')
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}`)
  await tapButton(page, '完善资料')
  await expect(page.getByText('已支付，产品、制作牙颌和配件不可更改')).toBeVisible()
  await expect(page.getByRole('button', { name: '添加矫治产品' })).toHaveCount(0)
  await expect(page.getByRole('radio', { name: '下颌' })).toBeDisabled()
  await expect(page.getByRole('radio', { name: '不添加' })).toBeDisabled()
  await expect(page.getByLabel('补充说明')).toBeEditable()
})

test('a delivered expander that does not fit is sent back with its reasons', async ({ page, backend }) => {
  await backend.as('13800000004', '丁门诊')
  const { clock, state } = backend
  clock.ago(9 * 24 * 3600_000, () => {
    const sample = { name: '示例患者返', mobile: '13900000099', orderType: PRODUCT.appliance, brandSerie: '标准' }
    const at = paidOrder(backend, sample, {
      diagnosis: { applianceProduct: [sampleExpander(), { ...sampleExpander(), dentalJaw: 1 }], remark: '' },
    })
    press(at, '通过', '设计', '送审')
    decide(backend, state.plans.at(-1)!.id, true)
    press(at, '排产')
    receive(at)
  })
  const order = state.orders.at(-1)!
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}`)
  await page.getByRole('button', { name: '返工', exact: true }).click()
  const [upper, lower] = ['上颌', '下颌'].map((jaw) =>
    page.getByRole('checkbox', { name: '扩弓器' }).filter({ hasText: jaw }),
  )
  await lower.click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await page.getByRole('button', { name: '修改返工产品' }).click()
  await expect(upper).not.toBeChecked()
  await expect(lower).toBeChecked()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  const card = page.locator('section.card').filter({ hasText: '配件需求' })
  await expect(card).toHaveCount(1)
  const send = page.getByRole('button', { name: '确认提交' })
  await send.click()
  await expect(page.getByText('扩弓器未选择配件需求')).toBeVisible()
  await card.getByRole('button', { name: '配件需求' }).click()
  await page.getByText('不添加', { exact: true }).last().click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await card.getByRole('button', { name: '返工原因' }).click()
  await page.getByRole('checkbox', { name: '固位不良' }).click()
  await page.getByRole('checkbox', { name: '就位困难' }).click()
  await expect(page.getByText('预估费用：')).toContainText('80.50')
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await page.reload()
  await expect(card).toContainText('就位困难')
  await page.getByText('原模型返工').click()
  await send.dblclick()
  await expect(page).toHaveURL(/order\/detail\/index/)
  const stage = order.stages.at(-1)!
  expect(stage.name).toContain('返工')
  const reasons = [{ reason: '固位不良' }, { reason: '就位困难' }]
  expect(stage.diagnosis?.applianceProduct).toMatchObject([{ dentalJaw: 1, accessory: 0, reworkItem: reasons }])

  backend.lab.step(order.orderId, '不通过')
  await page.reload()
  await tapButton(page, '完善资料')
  await expect(card, 'what was sent before').toContainText('就位困难')
  await page.getByRole('button', { name: '修改返工产品' }).click()
  await expect(upper).not.toBeChecked()
  await upper.click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await send.click()
  await expect(page.getByText('扩弓器未选择配件需求')).toBeVisible()
  await expect(card).toHaveCount(2)
})

test('an appliance of a full-cycle case is made anew once, though the answer is lost', async ({ page, backend }) => {
  await backend.as('13800000004')
  const order = caseOf(backend, '示例患者庚')
  const stage = order.stages.find(({ orderType }) => orderType === PRODUCT.appliance)!
  const before = order.stages.length
  await page.goto(`/#/order/invisiblePages/detail/detail?orderId=${order.orderId}`)
  await tap(page, '活动矫治器', '售后返工')
  await tell(page, '当前没有可返工的产品')
  for (const status of [STATUS.received, STATUS.toAccept, STATUS.accepted]) move({ backend, order, stage }, status)
  await tap(page, '售后返工')
  await page.getByRole('button', { name: '配件需求' }).click()
  await tap(page, '不添加', '确认')
  await page.getByRole('button', { name: '返工原因' }).click()
  await page.getByRole('checkbox', { name: '固位不良' }).click()
  await tap(page, '确认', '原模型返工')
  await loseLine(page, /appliance\/rework/)
  await tapButton(page, '确认提交')
  await tell(page, '网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await page.reload()
  await tapButton(page, '确认提交')
  await tell(page, '上次已提交成功，本次未重复提交')
  await expect(page).toHaveURL(/invisiblePages\/detail\/detail/)
  expect(order.stages).toHaveLength(before + 1)
})
