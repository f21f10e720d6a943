// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { placeTreatment } from '../../../backend/areas/fullCycle'
import { caseFacts } from '../../../backend/core/caseFacts'
import { type Stage, move, openStage } from '../../../backend/core/orders'
import { newSheet } from '../../../backend/core/sheets'
import { beginFullCycle } from '../../../backend/core/treatments'
import { sendCase } from '../../../backend/samples/aligners'
import { sampleExpander } from '../../../backend/samples/appliance'
import { ask } from './ask'

let backend: Backend
let orderId: string
let token: string
let post: (path: string, body?: unknown) => ReturnType<typeof ask>

beforeEach(async () => {
  backend = createBackend()
  await ask(backend, 'POST /tenant-api/v1/phone-login', { body: { account: '13800000004', password: 'Abc12345' } })
  const choose = 'POST /tenant-api/v1/get-token?clinicId=c4&currentUserId=u4'
  token = (await ask(backend, choose, { body: {} })).data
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

  // The clinic may do without the expert, but owes the rework.
  for (const one of [payInfoId, rework.payInfoId]) await post(`stealth-place-order/attachPlace/cancel-pay/${one}`)
  const left = backend.state.sheets.filter((one) => one.orderId === orderId && one.kind === 9)
  expect(left).toEqual([rework])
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

const { dataRefused, planToReview, shipped, submitted, incomplete } = STATUS

test.each([
  ['one that was refused, though another one has begun since', [dataRefused, submitted], 0, 1],
  ['one that the laboratory waits for, though a parcel is on its way', [planToReview, shipped], 0, 1],
  ['one whose data are missing', [incomplete, submitted], 0, 0],
  ['the newest, as long as all go on by themselves', [submitted, submitted], 1, 0],
])('of the treatments in a case its row, its tab and its page tell of %s', async (_, statuses, told, toHandle) => {
  const at = newCase()
  const { orderId } = at.order
  // Products of one type are made side by side, too.
  const stages = statuses.map((status) => openStage(at, '初诊阶段', status, { orderType: PRODUCT.child }))
  const expected = { status: statuses[told], stageId: stages[told].id }
  const rows = async (query: object) =>
    (await post('order/list4phone', { orderId, pageNum: 1, pageSize: 10, ...query })).data.list
  expect(await rows({})).toMatchObject([expected])
  expect((await rows({ status: 1 }))?.length ?? 0).toBe(toHandle)
  expect((await ask(backend, `GET /tayuline-api/order/detail/${orderId}`, { token })).data).toMatchObject(expected)
})

test('a restart that waits as a draft is found among the drafts, and hinders nobody at the desk', async () => {
  const at = newCase()
  const { orderId } = at.order
  const draft = openStage(at, '阶段重启1', incomplete, { orderType: PRODUCT.aligner })
  const refused = openStage(at, '初诊阶段', dataRefused, { orderType: PRODUCT.child })
  const { data } = await post('order/hold-box', { stageType: 2, pageNum: 1, pageSize: 50 })
  expect(data.list).toContainEqual(expect.objectContaining({ orderId, stageId: draft.id, stageType: 2 }))

  move({ ...at, stage: refused }, submitted)
  const buttons = backend.areas.flatMap(({ desk }) => desk?.(backend) ?? []).flatMap((entry) => entry.buttons)
  expect(buttons).toContainEqual({ label: '通过', action: 'step', args: [orderId, '通过', refused.id] })
})

test.each<[string, number, Partial<Stage>, string[][]]>([
  [
    'the whole treatment',
    WHOLE_TREATMENT,
    {
      diagnosis: {
        diagnosisInfo: {
          ...{ badHabit: [2], childProductType: 2, applianceProductType: 1 },
          childProduct: [{ id: 1, productName: '硅胶产品B', specCode: 'B-1', num: 1 }],
          ...{ isUsedJawPosition: true, jawPositionTypes: [{ type: 0 }] },
        },
      },
      images: {
        imageInfoList: [
          { photoName: 'faceSmile', url: 'smile.png' },
          { photoName: 'fileMaxilla', url: 'model/upper.stl' },
        ],
      },
    },
    [
      ['不良习惯', '吐舌'],
      ['硅胶产品B', 'B-1，1个'],
      ['活动矫治器', '病例评估后确认'],
      ['颌位重置装置', '隐形前导装置'],
      ['照片', '1张'],
    ],
  ],
  [
    "a child's restart with a new plan",
    PRODUCT.child,
    {
      diagnosis: {
        childCorrect: '{"currentWearType":3,"wearStep":2,"currentDesignType":2,"target":[4],"designAdd":[1]}',
      },
    },
    [
      ['当前矫治器佩戴情况', '不可佩戴，大小高度宽度不合适'],
      ['当前佩戴矫治器时期', '第2期'],
      ['矫治目标', '调整弓形'],
      ['设计调整增加', '后挡'],
    ],
  ],
  ['a bracket guide', PRODUCT.bracketGuide, { diagnosis: { remark: '导板避开牙龈' } }, [['补充说明', '导板避开牙龈']]],
  [
    'a try-in that does not fit',
    PRODUCT.removable,
    { events: [{ status: 72, createTime: '', remark: { tryResult: '[]', reason: '翘动' } }] },
    [['试戴反馈', '翘动']],
  ],
])('the desk tells what was answered for %s', (_, orderType, records, facts) => {
  const at = newCase()
  Object.assign(at.stage, { orderType, images: {}, ...records })
  expect(caseFacts(at)).toEqual(expect.arrayContaining(facts))
})
