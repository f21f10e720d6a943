import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { DentureBrand } from '@/domain/records/brand'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder, statusOf } from '../../backend/core/orders'
import { pay } from '../../backend/core/payments'
import { type Sheet, newSheet } from '../../backend/core/sheets'
import { sampleBridge } from '../../backend/samples/denture'
import { expect, test } from './fixture'
import { button, card, caseOf, sent, tap, tell } from './page'

const WIZARD = '/#/create/dentureTeeth/create'

const steps = (page: Page) => page.getByRole('navigation').getByRole('button')

/** A bridge from 13 to 11, as the product step saves it. */
const bridge = () => ({
  produceRequirement: JSON.stringify(sampleBridge()),
  dentureInfo: '{"orderProperty":"常规","dentalIssues":""}',
  ...{ dentureProgramDecision: true, confirmDelivery: 0, postSubs: null, produceRemark: '邻接稍紧' },
})

function savedCase(backend: Backend, images: object = bridge()): Order {
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { orderType: PRODUCT.denture, brandId: 3, brandSerie: '经典版' })
  order.stages[0].images = images
  return order
}

test.beforeEach(({ backend }) => backend.as('13800000002'))

test('a draft is taken up from the staging box, completed, read through and sent to its payment', async ({
  page,
  backend,
}) => {
  const order = savedCase(backend)
  const { orderId } = order
  await page.goto('/#/components/stagingbox/stagingbox')
  await tap(page, '编辑')
  await expect(page).toHaveURL(new RegExp(`#/create/dentureTeeth/create\\?orderId=${orderId}.*&brandId=3$`))
  await tap(page, '预览提交')
  await expect(page.getByText('您尚未提交以下资料，请确认资料完善后再提交')).toBeVisible()
  await expect(page.getByRole('main').locator('section')).toHaveText([
    /^基本信息\s*选择患者\s*诊断医生$/,
    /^模型信息\s*数字模型$/,
  ])
  await tap(page, '提 交')
  await tell(page, '请先完善资料后再提交')

  await tap(page, '数字模型')
  await tap(page, '下一步')
  await tell(page, '请至少选择一种模型类型')
  await tap(page, '频泰口扫', '下一步')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  const { produceRequirement, postSubs, ...rest } = bridge()
  const saved = sent(backend, '/image/image/save').at(-1) as { produceRequirement: string; postSubs?: boolean }
  expect(saved).toMatchObject({ ...rest, orderId, modelChecked: [8], scanOrderInfo: '{"scanType":6}' })
  expect(saved.postSubs ?? null).toBe(postSubs)
  expect(JSON.parse(saved.produceRequirement)).toMatchObject(JSON.parse(produceRequirement))
  await tap(page, '下一步')
  await tell(page, '请选择患者性别')
  await tap(page, '男', '下一步')

  await expect(card(page, '设计单详情')).toContainText(/牙位：13-12-11.*数量：3.*材料费用：￥678\.00.*总价：￥678\.00/s)
  const { patientId } = order.info
  expect(sent(backend, '/order/save')).toEqual([
    expect.objectContaining({
      orderId,
      orderType: PRODUCT.denture,
      patientId,
      brandId: 3,
      brandSerie: '经典版',
      stageType: 1,
    }),
  ])
  expect(order.info.doctorName).toBe('测试医生乙')
  await page.getByRole('checkbox', { name: '匠心服务包' }).click()
  await page.reload()
  await button(page, '提 交').dblclick()
  await expect(page).toHaveURL(`/#/components/confirmOrder/index?orderType=dentureTeeth&orderId=${orderId}`)
  const submissions = backend.requests.filter(({ path }) => path.includes('/order/submit/'))
  expect(submissions.map(({ path }) => path.split('?')[1])).toEqual(['urgent=false&source=1&equityPackageId=1'])
  expect(statusOf(order)).toBe(STATUS.unpaid)
})

test("a case of the partner's brand begins with its series, and keeps it", async ({ page, backend }) => {
  const partner = backend.state.brands[2].find(({ brandName }) => brandName === 'vazu') as DentureBrand
  const [crown] = partner.settings!
  partner.series = ['晶透', '晶韧', '停产']
  partner.settings = [
    { ...crown, series: '晶韧' },
    { ...crown, series: '晶韧', texture: '超透' },
    { ...crown, series: '停产', enable: false },
    crown,
  ]
  partner.seriesInt!.晶韧 = { seriesTips: '1:医生推荐;2:五年质保;3:强度高;4:合作厂区' }

  await page.goto(`${WIZARD}?brandId=${partner.id}`)
  await expect(steps(page)).toHaveText([/系列选择/, /产品信息/, /模型信息/, /基本信息/, /预览提交/])
  await expect(button(page, '暂 存')).toHaveCount(0)
  const cards = page.getByRole('main').getByRole('button')
  await expect(cards).toHaveText([
    /^晶透\s*$/,
    /^晶韧.*医生推荐.*五年质保.*强度高.*支持产品\s*高透\s*超透.*合作厂区\s*$/s,
  ])
  await expect(cards.first()).toHaveAttribute('aria-pressed', 'true')
  await cards.last().click()
  await tap(page, '下一步', '上一步')
  await expect(cards.last()).toHaveAttribute('aria-pressed', 'true')
  expect(sent(backend, '/order/save')).toEqual([])

  const order = backend.state.orders.at(-1)!
  order.stages[0].images = bridge()
  await tap(page, '模型信息', '频泰口扫', '下一步')
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toBeVisible()
  const posts = backend.requests.filter(({ method, path }) => method === 'POST' && path.endsWith('/save'))
  const { orderId } = order
  expect(posts.map(({ body }) => body)).toMatchObject([
    { orderId, brandId: partner.id, brandSerie: '晶韧', patientId: '', doctorName: '' },
    { orderId, produceRequirement: bridge().produceRequirement },
  ])

  await tap(page, '系列选择')
  await expect(cards).toHaveText([/^晶韧/])
  await expect(cards).toBeDisabled()
  await tap(page, '预览提交')
  await expect(page.getByText('诊断医生')).toBeVisible()
})

test('implants that were forgotten keep a case from being sent, and crowns that may be a bridge are asked about', async ({
  page,
  backend,
}) => {
  const [crown] = sampleBridge().dentures
  const dentures = ['11', '21'].map((position) => ({ ...crown, position, count: 1, color: { [position]: 'V29-A2' } }))
  const order = savedCase(backend, {
    ...bridge(),
    produceRequirement: JSON.stringify({ ...sampleBridge(), dentures }),
    ...{ postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] },
  })
  const patient = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  Object.assign(order.info, { patientId: patient.patientId, doctorName: '测试医生' })

  await page.goto(`${WIZARD}?orderId=${order.orderId}`)
  await page.getByRole('radio', { name: '种植' }).click()
  await tap(page, '预览提交', '提 交')
  await tell(page, '请先完善资料后再提交')
  // The phone has thrown the page away meanwhile.
  await page.reload()
  await tap(page, '种植单详情')
  await expect(page.getByRole('radio', { name: '种植' })).toBeChecked()
  await page.getByRole('radio', { name: '常规' }).click()

  await tap(page, '预览提交', '提 交', '继续编辑')
  await expect(page.getByRole('radio', { name: '常规' })).toBeChecked()
  expect(statusOf(order)).toBe(STATUS.incomplete)
  await tap(page, '下一步', '确认无误')
  await expect(page.getByText('频泰口扫')).toBeVisible()
  await tap(page, '预览提交', '提 交')
  await expect(page).toHaveURL(/confirmOrder/)
})

test('a case that was paid once can change its models alone', async ({ page, backend }) => {
  const order = savedCase(backend, {
    ...bridge(),
    postModel: false,
    scanOrderInfo: '{"scanType":6}',
    modelChecked: [8],
  })
  const patient = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  Object.assign(order.info, { patientId: patient.patientId, doctorName: '测试医生' })
  const paid = { time: '2026-05-06 10:30:00' } as Sheet['paid']
  newSheet(backend, { orderId: order.orderId, clinicId: order.clinicId, paid })
  move(latest(backend, order), STATUS.dataRefused)

  await page.goto(`${WIZARD}?orderId=${order.orderId}`)
  const notice = page.getByText('仅模型信息支持编辑')
  await expect(page.getByText('频泰口扫')).toHaveAttribute('aria-checked', 'true')
  await expect(notice).toBeHidden()
  await tap(page, '基本信息')
  await expect(notice).toBeVisible()
  await expect(page.getByPlaceholder('请输入诊断患者姓名')).toBeDisabled()
  await tap(page, '预览提交')
  await expect(notice).toBeVisible()
  const equity = page.getByRole('checkbox', { name: '匠心服务包' })
  await equity.click()
  await expect(equity).not.toBeChecked()
})

test('a sample denture that is refused once it was paid can be sent again', async ({ page, backend }) => {
  await backend.as('13800000004')
  const order = caseOf(backend, '示例患者壬')
  pay(
    backend,
    backend.state.sheets.find(({ orderId }) => orderId === order.orderId)!,
    { payType: 0 },
  )
  backend.lab.step(order.orderId, '不通过')
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}`)
  await tap(page, '完善资料', '预览提交', '提 交')
  await tell(page, '提交成功')
  expect(statusOf(order)).toBe(STATUS.submitted)
})

test('nothing is saved of a case without teeth, and the patient is left without a question', async ({
  page,
  backend,
}) => {
  await page.goto('/#/pages/create/create')
  await expect(button(page, '固定义齿')).toBeVisible()
  await page.goto(WIZARD)
  await tap(page, '模型信息', '频泰口扫', '下一步')
  await tell(page, '请选择牙位')
  await tap(page, '暂 存')
  await tell(page, '请先选择牙位再暂存')
  await tap(page, '基本信息', '上一步')
  await expect(page.getByText('频泰口扫')).toHaveAttribute('aria-checked', 'true')
  await tap(page, '基本信息')
  await page.getByPlaceholder('请输入诊断患者姓名').fill('测试患者甲')
  await button(page, '返回').click()
  await expect(page).toHaveURL(/#\/pages\/create\/create$/)
  expect(backend.requests.filter(({ path }) => path.endsWith('/save'))).toEqual([])
})
