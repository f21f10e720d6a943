// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { held } from '../../../backend/core/purse'
import { pay } from '../../../backend/core/payments'
import { ask } from './ask'

let backend: Backend
let token: string
const get = (path: string) => ask(backend, `GET /tayuline-api/${path}`, { token })
const post = (path: string, body: unknown = {}) => ask(backend, `POST /tayuline-api/${path}`, { token, body })

beforeEach(async () => {
  backend = createBackend()
  backend.reset('2026-05-06 09:30:00')
  const body = { account: '13800000002', password: 'Abc12345' }
  token = (await ask(backend, 'POST /tenant-api/v1/phone-login', { body })).data.token
})

const detail = async (orderId: string) => (await get(`order/detail/${orderId}`)).data
const stages = async (orderId: string) => (await get(`stealth-order/stages/${orderId}`)).data
const progress = async (orderId: string) => {
  const stageId = (await stages(orderId)).at(-1).id
  return (await get(`order/progress/${orderId}/${stageId}`)).data
}

/** A denture ordered by a photo of the paper form. */
async function quickOrder() {
  const orderId = (await post('denture-order/getOrderId')).data
  const record = { imageInfoList: [], paperProduct: 'sheet.png', postModel: false, isQuick: true }
  expect((await post('denture-order/quickOrder', { ...record, orderId })).code).toBe(200)
  return orderId as string
}

/** Presses the buttons of the desk, one after the other. */
const lab = (orderId: string, ...labels: string[]) => {
  for (const label of labels) backend.lab.step(orderId, label)
}

/** What stands on the paper form is typed in, which tells its price. */
function payFor(orderId: string) {
  lab(orderId, '通过')
  pay(backend, backend.state.sheets.at(-1)!, { payType: 0 })
}

/** The dentist's word in the 3D viewer. */
async function decide(orderId: string, passed: boolean, content = '') {
  const [plan] = (await get(`stealth-order/program-record/${orderId}`)).data
  const { accessKey } = (await post(`stealth-order/get-access-key/${orderId}/${plan.id}`)).data
  return backend.fetch(
    new Request(`http://localhost/web/done/plan?key=${accessKey}&passed=${passed}`, {
      method: 'POST',
      body: new URLSearchParams({ content }),
    }),
  )
}

const receive = async (orderId: string) => {
  const [batch] = (await get(`stealth-place-order/record/${orderId}`)).data
  return post(`stealth-place-order/confirmGoods/${batch.id}`)
}

test('a denture from the paper form to its acceptance', async () => {
  const orderId = await quickOrder()
  expect(await progress(orderId)).toMatchObject({
    status: STATUS.submitted,
    remark: { dataName: '初诊资料' },
    states: null,
  })
  expect((await post('denture-order/quickOrder', { orderId })).code).toBe(500)

  payFor(orderId)
  lab(orderId, '通过', '设计', '送审')
  expect((await decide(orderId, false, '邻接紧一点')).status).toBe(204)
  expect((await decide(orderId, true)).status).toBe(409)
  expect(await progress(orderId)).toMatchObject({
    status: STATUS.planToChange,
    remark: { conversation: { content: '邻接紧一点' }, doctorProgramName: '方案1' },
    states: [
      { status: STATUS.submitted },
      { status: STATUS.unpaid },
      { status: STATUS.paid },
      { status: STATUS.submitted },
      { status: STATUS.dataPassed },
      { status: STATUS.toDesign },
      { status: STATUS.planToReview },
    ],
  })
  lab(orderId, '重新设计', '送审')
  expect((await decide(orderId, true)).status).toBe(204)
  expect((await get(`stealth-order/program-record/${orderId}`)).data).toMatchObject([
    { doctorProgramName: '方案2', doctorAuditStatus: 1 },
    { doctorProgramName: '方案1', doctorAuditStatus: -1 },
  ])

  lab(orderId, '排产')
  const { remark } = await progress(orderId)
  expect(JSON.parse(remark.produceRequirement).dentures).toMatchObject([{ position: '13-12-11' }])
  expect((await receive(orderId)).code).toBe(500)
  lab(orderId, '发货')
  expect(await progress(orderId)).toMatchObject({
    status: STATUS.shipped,
    remark: { expressNo: expect.stringMatching(/^SF\d+$/) },
  })
  await receive(orderId)
  expect((await detail(orderId)).status).toBe(STATUS.toAccept)

  const check = () => post(`denture-order/check/${orderId}`, { checkStatus: true, imageInfo: { orderId } })
  expect((await check()).code).toBe(200)
  expect((await check()).code).toBe(500)
  expect((await detail(orderId)).status).toBe(STATUS.accepted)
  expect((await post(`denture-order/warranty/${orderId}`)).data).toMatchObject({ warrantyTime: '2026-05-06 09:30:00' })
})

test('a denture that the clinic wants to see is shipped once it has confirmed', async () => {
  const orderId = await quickOrder()
  Object.assign(backend.state.orders.at(-1)!.stages[0].images!, { confirmDelivery: 1, dentureProgramDecision: true })
  payFor(orderId)
  lab(orderId, '通过', '设计', '送审', '排产')
  for (const content of ['颜色再浅一点', '']) {
    expect(() => lab(orderId, '发货')).toThrow()
    lab(orderId, '发货确认')
    expect(() => lab(orderId, '发货确认')).toThrow()
    const [{ id }] = (await post('tyOrderRemark/list', { orderId })).data
    await post('/tyOrderRemark/feedback', { id, content })
  }
  lab(orderId, '发货')
  expect(await progress(orderId)).toMatchObject({ status: STATUS.shipped })
})

test('a refused denture is made anew, and refused data of the rework are sent again', async () => {
  const orderId = await quickOrder()
  payFor(orderId)
  lab(orderId, '通过', '设计', '送审')
  await decide(orderId, true)
  lab(orderId, '排产', '发货')
  await receive(orderId)

  const reworkPosition = JSON.stringify({ dentures: [{ position: '13-12-11' }], implants: [], postCore: [] })
  const imageInfo = { orderId, reworkPosition, reworkReason: '颜色：偏黄', dentureProgramDecision: true }
  await post(`denture-order/check/${orderId}`, { checkStatus: false, imageInfo })
  expect(await stages(orderId)).toMatchObject([{ name: '初诊阶段' }, { name: '返工阶段' }])
  expect(await progress(orderId)).toMatchObject({ status: STATUS.submitted, isVerify: false, existNoPay: false })

  lab(orderId, '返工报价')
  expect(() => lab(orderId, '返工报价')).toThrow()
  lab(orderId, '不通过')
  expect(await progress(orderId)).toMatchObject({ status: STATUS.dataRefused, isVerify: true, existNoPay: true })
  const stageId = (await stages(orderId))[1].id
  await post('image/image/save', { ...imageInfo, stageId, reworkReason: '形态：过大' })
  expect(await stages(orderId)).toHaveLength(2)
  // The clinic has left the design of the rework to the laboratory.
  lab(orderId, '通过', '设计', '送审', '排产', '发货')
  expect((await detail(orderId)).status).toBe(STATUS.shipped)
})

test('a rework that is taken back leaves the delivered denture as it was', async () => {
  const orderId = await quickOrder()
  payFor(orderId)
  lab(orderId, '通过', '设计', '送审')
  await decide(orderId, true)
  lab(orderId, '排产', '发货')
  await receive(orderId)
  const takeBack = async () => {
    const { dataId } = (await progress(orderId)).remark
    expect((await post('order/cancelOrder', { dataId, reason: '订单重复' })).code).toBe(200)
    expect((await progress(orderId)).status).toBe(STATUS.cancelled)
  }

  await post(`denture-order/check/${orderId}`, { checkStatus: false, imageInfo: { orderId } })
  lab(orderId, '返工报价')
  await takeBack()
  expect(await detail(orderId)).toMatchObject({ status: STATUS.toAccept, stageName: '初诊阶段', noPay: 0 })

  await post(`denture-order/check/${orderId}`, { checkStatus: true, imageInfo: { orderId } })
  const isOffered = async () => (await post(`denture-order/showRework/${orderId}`)).data.data
  expect(await isOffered()).toBe(true)
  await post('denture-order/afterSaleRework', { orderId, imageInfo: { orderId } })
  lab(orderId, '返工报价')
  pay(backend, backend.state.sheets.at(-1)!, { payType: 0 })
  expect(await isOffered()).toBe(false)
  await takeBack()
  expect((await detail(orderId)).status).toBe(STATUS.accepted)
  expect(await isOffered()).toBe(true)
  expect(held(backend, 'c3', 'balance')).toBe(8050)
  expect(await stages(orderId)).toHaveLength(3)
})

test('abutments are chosen, posts made and crowns tried in before the final work', async () => {
  const orderId = await quickOrder()
  payFor(orderId)
  const { images } = backend.state.orders.at(-1)!.stages[0]
  const dentures = [false, true].map((tryIn) => ({ position: '11', tryIn }))
  const implants = [{ position: '11', implantSystem: '示例系统', analog: true, adapterInfo: {} }]
  images!.produceRequirement = JSON.stringify({ dentures, implants, postCore: [{ position: '21' }] })

  lab(orderId, '通过', '基台选型', '送选型')
  const { dataId } = (await progress(orderId)).remark
  expect(JSON.parse((await get(`denture-order/analog/${dataId}`)).data.content)).toMatchObject([
    { toothPosition: '11', brand: '示例系统' },
  ])
  const audit = (body: object) => post('denture-order/analog-audit', { dataId, ...body })
  await audit({ auditStatus: false, feedbackReason: '穿龈过高', feedbackImages: '' })
  expect(await progress(orderId)).toMatchObject({
    status: STATUS.abutmentFeedback,
    remark: { feedbackReason: '穿龈过高' },
  })
  lab(orderId, '送选型')
  await audit({ auditStatus: true })
  expect((await audit({ auditStatus: true })).code).toBe(500)

  lab(orderId, '设计', '送审')
  await decide(orderId, true)
  lab(orderId, '试戴排产', '发货')
  expect(JSON.parse((await get(`stealth-place-order/record/${orderId}`)).data[0].produceInfo)).toMatchObject({
    dentures: [{ position: '11', tryIn: true }],
    implants: [],
  })
  await receive(orderId)
  expect(await detail(orderId)).toMatchObject({ status: STATUS.toAccept, stageName: '试戴阶段', stageType: 5 })
  await post(`denture-order/tryOn/feedback/${orderId}`, { checkStatus: true, feedbackType: 0, imageInfo: {} })
  expect((await stages(orderId)).map(({ name }: { name: string }) => name)).toEqual([
    '初诊阶段',
    '试戴阶段',
    '生产阶段',
  ])

  lab(orderId, '通过', '基桩设计', '基桩送审')
  expect(await progress(orderId)).toMatchObject({ status: STATUS.postToReview, remark: { programName: '桩核方案' } })
  await decide(orderId, true)
  lab(orderId, '基桩排产')
  expect(await progress(orderId)).toMatchObject({ status: STATUS.postProducing })
  lab(orderId, '设计', '送审')
  await decide(orderId, true)
  expect(() => lab(orderId, '试戴排产')).toThrow('排产')
  lab(orderId, '排产', '发货')
  expect((await detail(orderId)).status).toBe(STATUS.shipped)
})

test('an order of the wizard is paid first; cancelled, its money goes to the balance', async () => {
  const orderId = (await post('denture-order/getOrderId')).data
  await post('order/save', {
    orderId,
    orderType: PRODUCT.denture,
    brandId: 3,
    brandSerie: '经典版',
    doctorName: '测试医生',
  })
  const crown = { position: '13-12-11', price: 205, porcelainTeeth: [] }
  const produceRequirement = JSON.stringify({ dentures: [crown], markUp: { markUpNum: 2, percentage: 10 } })
  await post('image/image/save', { orderId, produceRequirement })
  await post(`order/submit/${orderId}?equityPackageId=1`)
  expect(await progress(orderId)).toMatchObject({ status: STATUS.unpaid, existNoPay: true })

  const sheet = backend.state.sheets.at(-1)!
  pay(backend, sheet, { payType: 0 })
  expect(sheet.paid).toMatchObject({ third: 67800 + 9950, balance: 0 })
  expect(() => pay(backend, sheet, { payType: 0 })).toThrow('已支付')
  const { status, remark } = await progress(orderId)
  expect(status).toBe(STATUS.submitted)
  expect((await post('image/image/save', { orderId, produceRequirement: '' })).message).toBe('病例已提交，不能修改')

  await post('order/cancelOrder', { dataId: remark.dataId, reason: '牙位选错' })
  expect(await progress(orderId)).toMatchObject({
    status: STATUS.cancelled,
    states: [
      { status: STATUS.incomplete },
      { status: STATUS.unpaid },
      { status: STATUS.paid },
      { status: STATUS.submitted, remark: { refundOrderPayInfo: `${sheet.payInfoId}` } },
    ],
  })
  expect(held(backend, 'c3', 'balance')).toBe(77750)
  expect((await post('order/cancelOrder', { dataId: remark.dataId, reason: '牙位选错' })).code).toBe(500)
})
