import type { Page } from '@playwright/test'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { DentureBrand } from '@/domain/records/brand'
import type { CrownRow, DentureRequirement, ImplantRow } from '@/domain/records/requirement'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder, statusOf } from '../../backend/core/orders'
import { expect, stillPage, test } from './fixture'
import { button, card, press, sent, step, tap, tell, tooth } from './page'
import { offerCrowns } from './processingOrder'

const PATIENT = '请输入诊断患者姓名'
const REMARK = '请输入内容，限制在500字内'

const crown = (more: Partial<CrownRow> = {}): CrownRow => ({
  ...{ id: 501, position: '13-12-11', count: 3, texture: '高透', textureType: '全瓷冠甲', price: 500, cutting: true },
  ...{ implantAddPrice: 0, porcelainCost: 30, tryIn: false, specification: '邻接稍紧', implantTeeth: [] },
  ...{ hasPorcelain: false, porcelainTeeth: [], hasOpaque: false, opaqueTeeth: [] },
  color: { 11: 'V29-2M2', 12: 'V29-2M2', 13: 'V29-2M2' },
  ...more,
})

const implant: ImplantRow = {
  ...{ id: 511, position: '36', count: 1, activeTab: '1', implantSystem: '示例系统', implantType: '原厂', price: 260 },
  ...{ grindCost: 50, hasAnalog: true, analog: true, analogPrice: 260, retention: '由设计师决定', edge: '齐龈' },
  adapterInfo: { adapterSeries: '标准', adapterModel: 'RC' },
}
const onImplant = crown({
  ...{ id: 502, position: '36', count: 1, textureType: '种植冠乙', price: 600, implantAddPrice: 200 },
  ...{ implantTeeth: [36], color: { 36: 'V29-根据比色图确定' } },
})

/** An order whose products have been saved. */
function savedOrder(backend: Backend, products: Partial<DentureRequirement>): Order {
  offerCrowns(backend)
  // Its plan can be shown before it is made.
  const { settings } = backend.state.brands[2].at(-1) as DentureBrand
  settings![0].cutting = true
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  move(latest(backend, order), STATUS.incomplete)
  Object.assign(order.info, { orderType: PRODUCT.denture, brandId: 5, brandSerie: '经典版' })
  const lists = { dentures: [], implants: [], postCore: [], colorimetric: [] }
  const markUp = { markUpNum: 2, percentage: 20 }
  order.stages[0].images = {
    ...{ dentureProgramDecision: true, confirmDelivery: 0, postSubs: false, dentureInfo: '{"orderProperty":"常规"}' },
    produceRequirement: JSON.stringify({ ...lists, markUp, subsDeposit: 100, ...products }),
  }
  return order
}

/** Nothing is missing in it. */
function wholeOrder(backend: Backend): Order {
  const order = savedOrder(backend, { dentures: [crown()] })
  const patient = backend.state.patients.find(({ name }) => name === '测试患者丙')!
  Object.assign(order.info, { patientId: patient.patientId, doctorName: '测试医生' })
  Object.assign(order.stages[0].images!, { postModel: true, expressType: 2, produceRemark: '不急' })
  return order
}

/** Opens the order at one of its steps, as if its first product had just been chosen in the catalogue. */
async function open(page: Page, { orderId }: Order, step: string) {
  await page.goto('/#/shoppingMall/productList')
  const product = { brandId: 5, orderType: PRODUCT.denture, detailId: 501, detailType: 1 }
  await page.evaluate((value) => sessionStorage.setItem('product', value), JSON.stringify(product))
  await page.goto(`/#/shoppingMall/productCreate/index?orderId=${orderId}`)
  await expect(page.getByRole('button', { name: /^牙位/ })).toBeVisible()
  await tap(page, step)
}

test.beforeEach(({ backend }) => backend.as('13800000002'))

test('patient and models complete an order, which is read through and sent once', async ({ page, backend }) => {
  const order = savedOrder(backend, { dentures: [crown()] })
  const { orderId } = order
  await open(page, order, '预览提交')
  await expect(page.getByText('您还有以下信息待完善，请确认无误后在提交')).toBeVisible()
  await expect(page.getByRole('main').locator('section')).toHaveText([/^患者信息\s*诊断医生\s*患者信息\s*数字模型$/])
  await tap(page, '提交')
  await tell(page, '请先完善资料后再提交')

  await tap(page, '数字模型', '下一步')
  await tell(page, '请选择患者')
  await page.getByPlaceholder(PATIENT).fill('测试患者甲')
  await tap(page, '下一步')
  await tell(page, '请选择患者性别')
  await tap(page, '男', '下一步')
  await tell(page, '请至少选择一种模型类型')
  expect(sent(backend, '/order/save')).toEqual([])
  expect(backend.requests.filter(({ path }) => path.includes('/central/create'))).toEqual([])

  await tap(page, '硅橡胶印模/石膏模型', '合并寄件')
  await page.getByPlaceholder(REMARK).fill('●急')
  await button(page, '下一步').dblclick()
  await expect(card(page, '高透（全瓷冠甲）')).toContainText(/牙位：13-12-11.*13：2M2.*设计要求：邻接稍紧/s)
  await expect(card(page, '其他设计要求')).toContainText('•急')

  const created = backend.requests.filter(({ path }) => path.includes('/central/create'))
  expect(created.map(({ body }) => body)).toMatchObject([{ name: '测试患者甲', gender: 0 }])
  const { patientId } = order.info
  expect(sent(backend, '/order/save')).toEqual([
    expect.objectContaining({
      orderId,
      orderType: PRODUCT.denture,
      patientId,
      brandId: 5,
      brandSerie: '经典版',
      stageType: 1,
    }),
  ])
  const [images, ...more] = sent(backend, '/image/image/save') as { produceRequirement: string }[]
  expect(more).toEqual([])
  expect(images).toMatchObject({ orderId, stageId: null, postModel: true, expressType: 2, produceRemark: '•急' })
  expect(JSON.parse(images.produceRequirement)).toMatchObject({ dentures: [crown()], subsDeposit: 100 })

  await expect(page.getByText('合计金额')).toHaveText('合计金额：￥1800.00')
  await page.getByRole('checkbox', { name: '匠心服务包' }).click()
  await expect(page.getByText('合计金额')).toHaveText('合计金额：￥1899.50')
  await button(page, '提交').dblclick()
  await expect(page).toHaveURL(`/#/components/confirmOrder/index?orderType=dentureTeeth&orderId=${orderId}`)
  const submissions = backend.requests.filter(({ path }) => path.includes('/order/submit/'))
  expect(submissions.map(({ path }) => path.split('?')[1])).toEqual(['urgent=false&source=1&equityPackageId=1'])
  expect(statusOf(order)).toBe(STATUS.unpaid)
})

test('an order follows its crown into another series', async ({ page, backend }) => {
  const order = savedOrder(backend, { dentures: [crown()] })
  order.info.brandSerie = '臻瓷'
  await open(page, order, '下一步')
  await expect.poll(() => order.info.brandSerie).toBe('经典版')
})

test('an order on an implant is parked without its shade photo, and says what it lacks', async ({ page, backend }) => {
  const order = savedOrder(backend, { dentures: [onImplant], implants: [implant] })
  await open(page, order, '患者信息')
  await expect(page.getByText('替代体/押金：￥100.00')).toBeVisible()
  await tap(page, '自寄替代体')
  await expect(page.getByText('替代体/押金：￥100.00')).toBeHidden()
  await tap(page, '上一步')
  await expect(page.getByText('合计金额：'), 'without the deposit').toHaveText('合计金额：￥1060.00')
  await step(page, '患者信息').click()
  await page.getByPlaceholder(PATIENT).fill('测试患者乙')
  await tap(page, '男', '频泰口扫', '预览提交')
  await expect(page.getByRole('main').locator('section')).toHaveText([/^患者信息\s*比色图照片\s*扫描杆品牌$/])
  await step(page, '患者信息').click()
  await tap(page, '暂存')
  await expect(page).toHaveURL(/#\/components\/stagingbox\/stagingbox$/)
  await expect(page.getByText('测试患者乙')).toBeVisible()
  expect(order.stages[0].images).toMatchObject({ postSubs: true })
})

test('what was typed stays until it is saved, and makes no patient before', async ({ page, backend }) => {
  const order = savedOrder(backend, { dentures: [crown()] })
  await open(page, order, '患者信息')
  await page.getByPlaceholder(PATIENT).fill('测试患者壬')
  await tap(page, '女', '我确认后再发货', '确认3D方案后再生产')
  await page.getByPlaceholder(REMARK).fill('请尽快')

  const isKept = async () => {
    await expect(page.getByPlaceholder(PATIENT)).toHaveValue('测试患者壬')
    await expect(page.getByPlaceholder(REMARK)).toHaveValue('请尽快')
    await expect(page.getByText('我确认后再发货')).toHaveAttribute('aria-checked', 'true')
    await expect(page.getByText('确认3D方案后再生产')).toHaveAttribute('aria-checked', 'true')
  }
  await tap(page, '上一步')
  await expect(page.getByText('添加更多产品')).toBeVisible()
  await tap(page, '患者信息')
  await isKept()
  await page.reload()
  await isKept()

  await tap(page, '本地上传')
  const upload = page.frameLocator('iframe').getByRole('button', { name: '上传上下颌模型' })
  await upload.waitFor()
  await stillPage(page)
  await upload.click()
  await expect(page.getByText(/\.stl$/)).toHaveCount(2)
  await isKept()
  expect(backend.requests.filter(({ path }) => path.includes('/central/create'))).toEqual([])

  await button(page, '返回').click()
  await expect(page.getByText('未保存的更改将会丢失，是否确认保存？')).toBeVisible()
  await button(page, '保存').click()
  await expect(page).toHaveURL(/#\/components\/stagingbox\/stagingbox$/)
  expect(order.info.patientId).toBeTruthy()
  expect(order.stages[0].images).toMatchObject({
    ...{ confirmDelivery: 1, dentureProgramDecision: false, produceRemark: '请尽快' },
    imageInfoList: [{ photoName: 'fileMaxilla' }, { photoName: 'fileMandible' }],
  })
})

test('the way to the review leads over a step that was left without a save', async ({ page, backend }) => {
  const order = wholeOrder(backend)
  await open(page, order, '患者信息')
  await page.getByPlaceholder(REMARK).fill('请尽快')
  await tap(page, '我确认后再发货', '上一步', '预览提交')
  await tell(page, '请先确认患者信息')
  await expect(page.getByPlaceholder(REMARK)).toHaveValue('请尽快')
  await tap(page, '预览提交')
  await expect(card(page, '其他设计要求')).toContainText('请尽快')
  expect(order.stages[0].images).toMatchObject({ confirmDelivery: 1, produceRemark: '请尽快' })
})

test('a saved order keeps what is changed in it', async ({ page, backend }) => {
  const order = wholeOrder(backend)

  await open(page, order, '患者信息')
  await page.getByPlaceholder(REMARK).fill('请尽快')
  await page.getByPlaceholder('请输入联系方式').fill('13800001234')
  await tap(page, '暂存')
  await expect(page).toHaveURL(/stagingbox/)

  await open(page, order, '患者信息')
  await tap(page, '我确认后再发货', '下一步')
  await expect(card(page, '其他设计要求')).toContainText('请尽快')

  await page.reload()
  await open(page, order, '产品信息')
  await page.getByRole('button', { name: /^牙位/ }).click()
  await tooth(page, 21).click()
  await press(page, '确认')
  await press(page, '返回')
  await press(page, '保存')
  await expect(page).toHaveURL(/stagingbox/)
  expect(order.info).toMatchObject({ doctorMobile: '13800001234' })
  expect(order.stages[0].images).toMatchObject({ confirmDelivery: 1, produceRemark: '请尽快' })
  expect(JSON.parse(order.stages[0].images!.produceRequirement!).dentures).toHaveLength(2)
})
