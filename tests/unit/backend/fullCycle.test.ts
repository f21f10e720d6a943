// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { type Backend, createBackend } from '../../../backend/app'
import { placeTreatment } from '../../../backend/areas/fullCycle'
import { move, openStage } from '../../../backend/core/orders'
import { newSheet } from '../../../backend/core/sheets'
import { beginFullCycle } from '../../../backend/core/treatments'
import { sendCase } from '../../../backend/samples/aligners'
import { sampleExpander } from '../../../backend/samples/appliance'
import { ask } from './ask'

let backend: Backend
let orderId: string
let post: (path: string, body?: unknown) => ReturnType<typeof ask>

beforeEach(async () => {
  backend = createBackend()
  await ask(backend, 'POST /tenant-api/v1/phone-login', { body: { account: '13800000004', password: 'Abc12345' } })
  const choose = 'POST /tenant-api/v1/get-token?clinicId=c4&currentUserId=u4'
  const token: string = (await ask(backend, choose, { body: {} })).data
  post = (path, body = {}) => ask(backend, `POST /tayuline-api/${path}`, { token, body })
  const { data } = await post('order/list4phone', { keyWords: '示例患者庚', pageNum: 1, pageSize: 10 })
  orderId = data.list[0].orderId
})

const left = async () =>
  (await post(`stealth-order/treatmentContent/${orderId}`)).data.map(({ orderType, surplus }: never) => [
    orderType,
    surplus,
  ])

test('every order of a treatment leaves less of it, until nothing is left', async () => {
  const place = async (orderType: number, products: object) =>
    (await post('stealth-order/placeOrder', { orderId, orderType, ...products })).message
  const childProduct = [{ id: 1, productName: '硅胶产品A', num: 1 }]

  expect(await left()).toEqual([
    [1, 0],
    [8, 2],
    [7, 0],
  ])
  expect(await place(7, { applianceProduct: [{ name: '扩弓器' }] })).toBe('不可超出剩余可制作数量')
  expect(await place(8, { childProduct: [{ ...childProduct[0], num: 3 }] })).toBe('不可超出剩余可制作数量')
  expect(await place(8, { childProduct })).toBe('')
  expect(await left()).toContainEqual([8, 1])

  const { data: treatments } = await post(`stealth-order/fullCycleStages/${orderId}`)
  expect(treatments.map(({ orderType }: { orderType: number }) => orderType)).toEqual([-1, 7, 1, 8])
  expect(treatments[3].applianceProduct).toMatchObject([{ productName: '硅胶产品A' }])
})

test('the desk goes on with everything that a case has under way', async () => {
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  const aligners = order.stages.at(-1)!
  move({ backend, order, stage: aligners }, STATUS.designUnderWay)
  const child = { orderId, orderType: 8, childProduct: [{ id: 1, num: 1 }] }
  for (const ordered of [child, child]) await post('stealth-order/placeOrder', ordered)
  const buttons = backend.areas.flatMap(({ desk }) => desk?.(backend) ?? []).flatMap((entry) => entry.buttons)
  const found = buttons.filter(({ args, label }) => args?.[0] === orderId && ['送审', '通过'].includes(label))
  for (const { args } of found) backend.lab.step(...(args as Parameters<typeof backend.lab.step>))
  const { planToReview, dataPassed } = STATUS
  expect(order.stages.slice(-3).map(({ events }) => events.at(-1)!.status)).toEqual([
    planToReview,
    dataPassed,
    dataPassed,
  ])
})

test("what an appliance's rework costs is no expert's fee", async () => {
  const { stages } = backend.state.orders.find((one) => one.orderId === orderId)!
  const { id: stageId } = stages.find(({ orderType }) => orderType === PRODUCT.appliance)!
  const rework = newSheet(backend, { kind: 9, orderId, clinicId: 'c4', stageId, price: 5000 })
  const { data: payInfoId } = await post(`stealth-order/expert-support/${orderId}`)
  expect(payInfoId).not.toBe(rework.payInfoId)
  expect((await post(`stealth-order/expert-support/${orderId}`)).data).toBe(payInfoId)
})

test('refused aligners can be corrected while another treatment of the case has begun', async () => {
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  move({ backend, order, stage: order.stages.at(-1)! }, STATUS.dataRefused)
  await post('stealth-order/placeOrder', { orderId, orderType: 8, childProduct: [{ id: 1, num: 1 }] })
  expect((await post('order/save', { orderId, doctorName: '测试医生丙' })).message).toBe('')
})

test("aligners that begin anew follow their own last stage, not a child's product in between", async () => {
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  openStage({ backend, order, stage: order.stages.at(-1)! }, '结束治疗', STATUS.done)
  await post('stealth-order/placeOrder', { orderId, orderType: 8, childProduct: [{ id: 1, num: 1 }] })
  const { data: restarted } = await post(`stealth-order/stage-restart/${orderId}`)
  expect((await post(`stealth-order/getEndFirstStageId/${orderId}`)).data).toBe(restarted)
})

test('an accepted appliance is made anew once at a time, also for who asks from two tabs', async () => {
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  const stage = order.stages.find(({ orderType }) => orderType === PRODUCT.appliance)!
  for (const status of [STATUS.received, STATUS.toAccept, STATUS.accepted]) move({ backend, order, stage }, status)
  const rework = () => post(`appliance/rework/${orderId}`, { checkStatus: false, stageId: stage.id })
  const before = order.stages.length
  expect((await rework()).code).toBe(200)
  expect((await rework()).message).toBe('当前状态不能验收')
  expect(order.stages).toHaveLength(before + 1)

  move({ backend, order, stage: order.stages.at(-1)! }, STATUS.accepted)
  expect((await rework()).code).toBe(200)
})

/** A case of its own, with other answers in its diagnosis. */
function newCase(answers: object = {}) {
  const at = sendCase(backend, 'c4', '测试患者甲', '')
  at.order.info.brandSerie = '全周期版'
  Object.assign(at.stage.diagnosis!.diagnosisInfo as object, answers)
  beginFullCycle(at)
  return at
}

test.each([
  [{}, 600_000],
  [{ isUsedJawPosition: true, jawPositionTypes: [{ type: 1 }, { type: 2 }] }, 750_000],
])('charges a treatment with %j', (answers, price) => {
  const { order } = newCase(answers)
  for (const label of ['通过', '待设计', '设计中', '送审']) backend.lab.step(order.orderId, label)
  expect(backend.state.plans.at(-1)).toMatchObject({ price })
})

test.each([
  ['models', [{ photoName: 'fileMaxilla', url: 'model/upper.stl' }], ['faceSmile', 'fileMaxilla']],
  ['photos', [{ photoName: 'faceFront', url: 'front.png' }], ['faceFront']],
])('keeps photos unless others are sent: %s', async (_, imageInfoList, names) => {
  const at = newCase()
  const before = [
    { photoName: 'faceSmile', url: 'smile.png' },
    { photoName: 'fileMandible', url: 'model/lower.stl' },
  ]
  const product = { orderType: PRODUCT.appliance, applianceProduct: [sampleExpander()] }
  placeTreatment(at, product, { imageInfoList: before })
  const { orderId, stages } = at.order
  backend.lab.step(orderId, '不通过')
  await post('stealth-order/submitImageInfo', { orderId, stageId: stages.at(-1)!.id, imageInfoList })
  expect(stages.at(-1)!.images!.imageInfoList!.map(({ photoName }) => photoName)).toEqual(names)
})

test("takes no correction that leaves nothing of a child's products, or more than is left", async () => {
  const at = newCase()
  const products = (num: number) => [{ id: 1, productName: '硅胶产品A', num }]
  placeTreatment(at, { orderType: PRODUCT.child, childProduct: products(1) })
  const { orderId, stages } = at.order
  const stageId = stages.at(-1)!.id
  backend.lab.step(orderId, '不通过')
  async function correct(num: number) {
    await post('stealth-order/diagnosis/save', { orderId, stageId, childProduct: products(num) })
    return (await post(`order/submit/${orderId}/${stageId}`)).message
  }
  expect(await correct(0)).toBe('请选择需要生产的产品')
  expect(await correct(3)).toBe('不可超出剩余可制作数量')
  expect(await correct(2)).toBe('')
})

test('of treatments side by side the case tells of the one that waits for the clinic', async () => {
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  const at = { backend, order, stage: order.stages.at(-1)! }
  const refused = openStage(at, '初诊阶段', STATUS.dataRefused, { orderType: PRODUCT.child })
  openStage(at, '初诊阶段', STATUS.submitted, { orderType: PRODUCT.aligner })
  const { data } = await post('order/list4phone', { keyWords: '示例患者庚', pageNum: 1, pageSize: 10 })
  expect(data.list[0]).toMatchObject({ status: STATUS.dataRefused, stageId: refused.id })
})
