import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import type { DentureRequirement } from '@/domain/records/requirement'
import type { Backend } from '../../backend/area'
import { type Order, latest, move, newOrder, openStage } from '../../backend/core/orders'
import { sampleBridge } from '../../backend/samples/denture'
import { expect, stillPage, test } from './fixture'
import { addPhoto, button, loseLine, press, shown, tap, tell, tooth } from './page'

const API = '/tayuline-api/denture-order'
const received = 25
const delivered = 46
const accepted = 47

/** What the app has sent to a path, in its order. */
const sent = ({ requests }: Backend, path: string) =>
  requests.filter((one) => one.method === 'POST' && one.path === path).map(({ body }) => body)

const implant = { position: '12', count: 1, implantSystem: 'Q1', adapterInfo: {} }

function dentureOrder(backend: Backend, ordered: object = {}): Order {
  const order = newOrder(backend, 'c3', PRODUCT.denture)
  const requirement = { ...sampleBridge(), ...ordered } as DentureRequirement
  order.stages[0].images = { produceRequirement: JSON.stringify(requirement) }
  move(latest(backend, order), STATUS.incomplete)
  return order
}

test.beforeEach(async ({ backend, page }) => {
  backend.clock.set('2026-05-06 10:30:00')
  await page.clock.install({ time: new Date('2026-05-06T10:30:00+08:00') })
  await backend.as('13800000002')
})

const noMailing = {
  ...{ postModel: false, expressType: null, expressStatus: null, expressNo: null, isCollect: null },
  ...{ expressStartTime: null, expressEndTime: null },
}

for (const { name, implants, taps, refusal, expected } of [
  { name: 'needs a choice', taps: [], refusal: '请完善模型信息' },
  { name: 'goes on from the earlier model', taps: ['原模型制作'], expected: { feedbackType: 0, imageInfo: {} } },
  {
    name: 'asks for the abutment of an implant back',
    implants: [implant],
    taps: ['原模型制作'],
    refusal: '请完善邮寄模型',
  },
  {
    name: 'goes on from a new scan',
    taps: ['新模型制作', '频泰口扫'],
    expected: {
      feedbackType: 1,
      imageInfo: { ...noMailing, modelChecked: [8], modelRework: null, scanOrderInfo: '{"scanType":6}' },
    },
  },
]) {
  test(`the answer to a try-in ${name}`, async ({ page, backend }) => {
    const order = dentureOrder(backend, { implants: implants ?? [] })
    const { id: stageId } = openStage(latest(backend, order), '试戴阶段', delivered)
    const { orderId } = order
    const path = `${API}/tryOn/feedback/${orderId}`
    await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
    await tap(page, '试戴反馈')
    await expect(page).toHaveURL(`/#/create/dentureTeeth/tryOnFeedback?orderId=${orderId}&stageId=${stageId}`)
    await page.getByLabel('生产说明').fill('邻接稍紧')
    await tap(page, ...taps)
    await button(page, '确定').dblclick()
    if (refusal) {
      await tell(page, refusal)
      return expect(sent(backend, path)).toEqual([])
    }
    await tell(page, '试戴反馈成功')
    await expect(page).toHaveURL(`/#/order/detail/index?orderId=${orderId}&type=home`)
    expect(sent(backend, path)).toEqual([
      {
        checkStatus: true,
        produceRemark: '邻接稍紧',
        ...expected,
        imageInfo: expect.objectContaining(expected!.imageInfo),
      },
    ])
    await page.getByRole('tab', { name: '试戴阶段' }).click()
    await expect(page.getByRole('listitem').first()).toContainText(taps[0])
  })
}

test('who does not wait for the answer to a try-in finds it in the order all the same', async ({ page, backend }) => {
  const order = dentureOrder(backend, { implants: [] })
  openStage(latest(backend, order), '试戴阶段', delivered)
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}&type=home`)
  await tap(page, '试戴反馈')
  await page.getByLabel('生产说明').fill('邻接稍紧')
  await tap(page, '原模型制作')
  const answer = backend.switches.hang(/tryOn\/feedback/)
  await button(page, '确定').click()
  await page.goBack()
  await expect(button(page, '试戴反馈')).toBeVisible()
  answer()
  await expect(button(page, '试戴反馈')).toHaveCount(0)
})

test("what was typed into a form is there again after the phone's back key", async ({ page, backend }) => {
  const order = dentureOrder(backend, { implants: [] })
  openStage(latest(backend, order), '试戴阶段', delivered)
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}&type=home`)
  await tap(page, '试戴反馈')
  await page.getByLabel('生产说明').fill('邻接稍紧')
  await page.goBack()
  await tap(page, '试戴反馈')
  await expect(page.getByLabel('生产说明')).toHaveValue('邻接稍紧')
})

test('an accepted denture comes back, its fault marked on a photo', async ({ page, backend }) => {
  const [bridge] = sampleBridge().dentures
  const single = { ...bridge, position: '21', count: 1, color: { 21: 'V29-A2' } }
  const order = dentureOrder(backend, { dentures: [bridge, single], implants: [implant] })
  for (const status of [received, delivered, accepted]) move(latest(backend, order), status)
  const { orderId } = order
  await page.goto(`/#/create/dentureTeeth/overAgain?orderId=${orderId}&isRework=true`)
  await tap(page, '提交返工')
  await tell(page, '请选择返工牙位')
  await tooth(page, 12, 'isExplant').click()
  await expect(tooth(page, 13)).toBeDisabled()
  await expect(page.getByRole('main').locator('dl')).toHaveText('冠：13-12-11基台：12')

  await addPhoto(page, button(page, '照片'))
  await page
    .getByRole('button', { name: '照片' })
    .filter({ has: page.locator('img[src*="version="]') })
    .click()
  const editor = page.getByRole('dialog', { name: '编辑图片' })
  await editor.locator('canvas').first().waitFor()
  await page.mouse.move(120, 300)
  await page.mouse.down()
  await page.mouse.move(220, 340, { steps: 5 })
  await page.mouse.up()
  await editor.getByLabel('完成').click()
  await expect(page.getByText('保存图片编辑？')).toBeVisible()
  await tap(page, '确定')
  const uploads = () => backend.requests.filter(({ path }) => path.includes('/stealth-order/uploadFile'))
  await expect.poll(uploads).toHaveLength(2)
  const [first, second] = uploads().map(({ path }) => path.split('objectKey=')[1])
  expect(first).toMatch(new RegExp(`^tayuline/image/${orderId}/\\w{16}/rework/\\w{16}.png$`))
  expect(second).toBe(first)

  await tap(page, '提交返工')
  await tell(page, '请选择返工原因')
  await tap(page, '请选择', '确定')
  await tell(page, '至少选择一项返工原因')
  await tap(page, '偏黄', '形态', '过大', '确定')
  await page.getByPlaceholder('请输入返工设计要求').fill('加厚')
  await tap(page, '如需重新设计，我确认后再生产', '直接发货', '原模型返工', '提交返工')
  await tell(page, '提交成功')
  await expect(page).toHaveURL(`/#/order/detail/index?orderId=${orderId}&type=home`)

  const [{ imageInfo, ...body }] = sent(backend, `${API}/afterSaleRework`) as { imageInfo: ImageRecord }[]
  expect(body).toEqual({ orderId })
  const versions = [...backend.state.files.get(`obs/${first}`)!.keys()]
  expect(imageInfo).toMatchObject({
    reworkReason: '颜色：偏黄；形态：过大●返工设计要求：加厚',
    dentureProgramDecision: false,
    confirmDelivery: 0,
    modelRework: 0,
    reworkImages: [{ url: first, version: versions[1] }],
  })
  const { position, price, color } = bridge
  expect(JSON.parse(imageInfo.reworkPosition!)).toMatchObject({
    ...{ dentures: [{ position, price, color }], implants: [implant], postCore: [] },
  })
})

test('a rework keeps its answers while models are added, and is sent once though its answer is lost', async ({
  page,
  backend,
}) => {
  const order = dentureOrder(backend)
  const { orderId } = order
  move(latest(backend, order), delivered)
  await page.goto(`/#/order/detail/index?orderId=${orderId}&type=home`)
  await tap(page, '返工')
  await expect(tooth(page, 12)).toHaveAttribute('aria-pressed', 'true')
  await tap(page, '请选择', '更多原因')
  const more = page.getByPlaceholder('请输入返工原因')
  await more.fill('患者不满意')
  await page.goBack()
  await expect(more).toBeHidden()
  await tap(page, '请选择', '更多原因')
  await expect(more).toHaveValue('患者不满意')
  await page.reload()
  await tap(page, '确定', '直接生产', '我确认后再发货', '新模型返工', '本地上传')
  const upload = page.frameLocator('iframe').getByRole('button', { name: '上传上下颌模型' })
  await upload.waitFor()
  await stillPage(page)
  await upload.click()
  await expect(page.getByText('更多原因：患者不满意')).toBeVisible()

  // The request arrives, its answer does not, nor does the question what has become of it.
  await loseLine(page, /denture-order\/check/)
  await tap(page, '提交返工')
  await tell(page, '网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await tap(page, '直接发货', '提交返工')
  await tell(page, '上次已提交成功，本次修改未生效')
  await expect(page).toHaveURL(`/#/order/detail/index?orderId=${orderId}&type=home`)
  expect(sent(backend, `${API}/check/${orderId}`)).toMatchObject([
    {
      checkStatus: false,
      imageInfo: {
        reworkReason: '更多原因：患者不满意',
        dentureProgramDecision: true,
        confirmDelivery: 1,
        imageInfoList: [{ photoName: 'fileMaxilla' }, { photoName: 'fileMandible' }],
      },
    },
  ])
  expect(order.stages).toHaveLength(2)
})

test('a courier within an hour is the same wish a minute later, also after a reload', async ({ page, backend }) => {
  const order = dentureOrder(backend)
  move(latest(backend, order), delivered)
  await page.clock.setFixedTime(new Date('2027-05-06T10:23:00+08:00'))
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}&type=home`)
  await tap(page, '返工', '请选择', '偏黄', '确定', '直接生产', '直接发货', '新模型返工', '硅橡胶印模/石膏模型', '切换')
  await expect(page.getByRole('heading', { name: '邮寄地址' })).toBeVisible()
  await page.getByRole('button', { name: '机构地址' }).click()
  await page.getByRole('button', { name: '我已寄出' }).click()
  await loseLine(page, /denture-order\/check/)
  await tap(page, '提交返工')
  await tell(page, '网络请求失败，请先检测网络！')
  await page.context().setOffline(false)
  await page.clock.setFixedTime(new Date('2027-05-06T10:25:00+08:00'))
  await page.reload()
  await page.getByRole('button', { name: '我已寄出' }).click()
  await tap(page, '提交返工')
  await tell(page, '上次已提交成功，本次未重复提交')
})

test('a rework whose photo has not arrived is not sent without it, and finds it again', async ({ page, backend }) => {
  const order = dentureOrder(backend)
  move(latest(backend, order), delivered)
  await page.goto(`/#/order/detail/index?orderId=${order.orderId}&type=home`)
  await tap(page, '返工', '请选择', '偏黄', '确定', '直接生产', '直接发货', '原模型返工')
  const arrive = backend.switches.hang(/uploadFile/)
  await addPhoto(page, button(page, '照片'))
  await tap(page, '提交返工')
  await expect(page.getByText('照片上传中，请稍后...')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('照片仍在上传，现在离开将不会提交')).toBeVisible()
  await tap(page, '离开')
  arrive()
  await tap(page, '返工')
  await expect(page.getByText('颜色：偏黄')).toBeVisible()
  await tap(page, '提交返工')
  await tell(page, '提交成功')
  expect(sent(backend, `${API}/check/${order.orderId}`)).toMatchObject([{ imageInfo: { reworkImages: [{}] } }])
})

test('refused data of a rework are put right', async ({ page, backend }) => {
  const order = dentureOrder(backend)
  const { orderId } = order
  const stage = openStage(latest(backend, order), '返工阶段', STATUS.dataRefused, {
    images: {
      reworkPosition: JSON.stringify(sampleBridge()),
      reworkReason: '颜色：偏黄、偏灰；就位：翘动●返工设计要求：加厚',
      ...{ dentureProgramDecision: false, confirmDelivery: 0, modelRework: 0 },
    },
  })
  await page.goto(`/#/create/dentureTeeth/overAgain?orderId=${orderId}&stageId=${stage.id}&isReworkStage=true`)
  await tap(page, '颜色：偏黄', '偏白', '确定', '提交返工')
  await tell(page, '提交成功')
  expect(stage.images).toMatchObject({
    reworkReason: '颜色：偏黄、偏白；就位：翘动；更多原因：颜色：偏灰●返工设计要求：加厚',
    ...{ dentureProgramDecision: false, confirmDelivery: 0, modelRework: 0 },
  })
  expect(stage.events.at(-1)!.status).toBe(STATUS.submitted)
})

test('a denture is ordered by a photo of the paper form', async ({ page, backend }) => {
  await page.goto('/#/create/dentureTeeth/create?createType=quick')
  await tap(page, '频泰口扫', '提交')
  await tell(page, '请上传纸质产品单')
  const release = backend.switches.hang('POST /sms-api/upload')
  await addPhoto(page, button(page, '拍照上传'))
  await page.getByPlaceholder('请输入补充说明').fill('邻接稍紧')
  await button(page, '提交').dblclick()
  release()
  await expect(page.getByText('恭喜你，提交成功')).toBeVisible()
  await page.clock.runFor(2000)
  await expect(page).toHaveURL('/#/create/quickCreate/quickOrder?backType=home')
  await expect(page.getByText('邻接稍紧')).toBeVisible()
  const { orderId } = backend.state.orders.at(-1)!
  expect(sent(backend, `${API}/quickOrder`)).toEqual([
    expect.objectContaining({
      orderId,
      isQuick: true,
      produceRemark: '邻接稍紧',
      paperProduct: expect.stringMatching(/^colorimetic\/.*\.png$/),
      scanOrderInfo: '{"scanType":6}',
    }),
  ])

  // The message that covered the screen has left the tab bar to the pages after it.
  backend.state.popups = [{ id: 1, picture: 'static/homePopup.png', url: '', dailyTimes: 1, sort: 1 }]
  for (const name of ['返回', '病例', '首页', '关闭']) await button(page, name).click()
  await expect(button(page, '我的')).toBeVisible()
})

test('who leaves a paper form while it is sent learns that it has arrived', async ({ page, backend }) => {
  await page.goto('/#/create/quickCreate/quickOrder')
  await page.goto('/#/create/dentureTeeth/create?createType=quick')
  await addPhoto(page, button(page, '拍照上传'))
  await tap(page, '频泰口扫')
  const answer = backend.switches.hang(/quickOrder/)
  await press(page, '提交')
  await expect.poll(() => sent(backend, `${API}/quickOrder`)).toHaveLength(1)
  await button(page, '返回').click()
  await expect(page).toHaveURL(/quickOrder$/)
  answer()
  await tell(page, '提交成功')
  await expect(shown(page).locator('.card')).toHaveCount(1)
})

test('a paper form survives a reload, and who leaves it is asked to send it', async ({ page, backend }) => {
  await page.goto('/#/create/dentureTeeth/create?createType=quick')
  await addPhoto(page, button(page, '拍照上传'))
  await expect(page.getByLabel('删除')).toBeVisible()
  await expect(button(page, '拍照上传')).not.toContainText(/上传|%/)
  await tap(page, '频泰口扫')
  await page.reload()
  await expect(page.getByLabel('删除')).toBeVisible()
  await button(page, '返回').click()
  await expect(page.getByText('尚未提交，是否现在提交？')).toBeVisible()
  await tap(page, '提交')
  await expect(page.getByText('恭喜你，提交成功')).toBeVisible()
  expect(backend.requests.filter(({ path }) => path === `${API}/getOrderId`)).toHaveLength(1)
})

test('a photo of a paper form that was refused is sent anew', async ({ page, backend }) => {
  const order = Object.assign(newOrder(backend, 'c3', PRODUCT.denture), { quick: true })
  const { orderId, stages } = order
  const sheet = { paperProduct: 'static/paperProdExample.png', scanOrderInfo: '{"scanType":6}' }
  stages[0].images = { ...sheet, imageInfoList: [], produceRemark: '邻接稍紧' }
  move(latest(backend, order), STATUS.submitted)
  backend.lab.step(orderId, '不通过')

  await page.goto(`/#/order/detail/index?orderId=${orderId}`)
  await tap(page, '资料详情')
  await expect(page.locator('.card', { hasText: '纸质设计单' }).getByRole('button')).toHaveCount(1)
  await expect(page.getByText('义齿设计方案')).toBeHidden()
  await button(page, '返回').click()

  await button(page, '完善资料').click()
  await expect(page.getByLabel('删除')).toBeVisible()
  await page.getByPlaceholder('请输入补充说明').fill('邻接稍紧，颜色A2')
  await button(page, '提交').click()
  await tell(page, '提交成功')
  expect(stages[0].events.at(-1)!.status).toBe(STATUS.submitted)
  expect(stages[0].images).toMatchObject({ ...sheet, produceRemark: '邻接稍紧，颜色A2' })
})
