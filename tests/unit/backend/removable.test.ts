// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { latest, move, newOrder } from '../../../backend/core/orders'
import { decide } from '../../../backend/core/plans'
import { pay } from '../../../backend/core/payments'
import { sampleDesign } from '../../../backend/samples/removable'
import type { ImageRecord } from '../../../src/domain/records/image'
import { ask } from './ask'
import { clinicOf } from './payOrder'

let backend: Backend
let clinic: ReturnType<typeof clinicOf>

beforeEach(() => {
  backend = createBackend()
  backend.reset('2026-05-06 09:30:00')
  clinic = clinicOf(backend)
})

const tray = { designRequire: 1, material: '光固化', handleDesign: 0, modulo: 1, waxRim: 0 }

function sendDenture(images: ImageRecord): string {
  const order = newOrder(backend, 'c4', PRODUCT.removable, 'u4')
  const at = latest(backend, order)
  at.stage.images = images
  move(at, STATUS.submitted)
  return order.orderId
}

const lab = (orderId: string, ...labels: string[]) => {
  for (const label of labels) backend.lab.step(orderId, label)
}
const receive = () => clinic.post(`stealth-place-order/confirmGoods/${backend.state.batches.at(-1)!.id}`)
const statuses = (orderId: string) =>
  backend.state.orders
    .find((one) => one.orderId === orderId)!
    .stages.at(-1)!
    .events.map(({ status }) => status)
const lastEvent = (orderId: string) =>
  backend.state.orders
    .find((one) => one.orderId === orderId)!
    .stages.at(-1)!
    .events.at(-1)!

test('a denture with a tray is tried in until it fits, and then made', async () => {
  const orderId = sendDenture({ ...sampleDesign(), orderProperty: 1, trayRequire: tray })
  lab(orderId, '通过', '托盘排产')
  expect(lastEvent(orderId).remark.produceRequirement).toMatchObject({ designRequire: 1, matName: '光固化', waxRim: 0 })
  lab(orderId, '发货')
  await receive()
  lab(orderId, '设计', '送审')
  decide(backend, backend.state.plans.at(-1)!.id, true)
  expect(() => lab(orderId, '排产')).toThrow('试戴排产')

  lab(orderId, '试戴排产', '发货')
  await receive()
  const [piece] = await clinic.get(`removable/bracketDetail/${orderId}`)
  expect(piece).toMatchObject({ missingToothPosition: [14, 15], baseToothPosition: [13], jawType: 1 })
  const check = (checkStatus: boolean, more: object = {}) =>
    clinic.post(`removable/tryCheck/${orderId}`, { checkStatus, ...more })
  await check(false, { result: '[]', reason: '翘动', image: 'a.png' })
  expect(lastEvent(orderId)).toMatchObject({ status: STATUS.tryInRejected, remark: { reason: '翘动', hasPost: true } })
  expect((await check(true)).message).toBe('当前状态不能反馈试戴结果')

  lab(orderId, '试戴排产', '发货')
  await receive()
  await check(true)
  const listed: number[] = [STATUS.tryInProducing, STATUS.tryInRejected, STATUS.tryInAccepted]
  const tries = backend.state.orders
    .at(-1)!
    .stages[0].events.flatMap(({ status, remark }) => (listed.includes(status) ? [[status, remark.tryId]] : []))
  const [first, second] = backend.state.batches.filter((one) => one.orderId === orderId && one.type === 4)
  expect(tries).toEqual([
    [STATUS.tryInProducing, first.id],
    [STATUS.tryInRejected, first.id],
    [STATUS.tryInProducing, second.id],
    [STATUS.tryInAccepted, second.id],
  ])
  lab(orderId, '排产', '发货')
  await receive()
  await clinic.post(`removable/check/${orderId}`, { checkStatus: true, imageInfo: { orderId } })
  expect(statuses(orderId).slice(-5)).toEqual([23, 24, 25, 46, 47])
})

test('models and what was tried in wait for a courier until one is called, and for an ignored case none is', async () => {
  const images: ImageRecord = { ...sampleDesign(), postModel: true, expressType: 2 }
  const orderId = sendDenture(images)
  const waits = async () => (await clinic.get(`order/detail/${orderId}`)).isShowPost
  const window = { expressStartTime: '2026-05-06 14:00:00', expressEndTime: '2026-05-06 15:00:00' }
  const mail = () => clinic.post('modelSend/delivery', { ...window, addressId: clinic.addressId, list: [{ orderId }] })
  const mailed = async () => {
    const { list } = (await clinic.post('modelSend/list', { expressStatus: 1 })).data
    return list.filter((one: { orderId: string }) => one.orderId === orderId).length
  }
  expect(await waits()).toBe(true)
  await mail()
  expect([await waits(), await mailed(), images.expressStatus]).toEqual([false, 1, '1'])
  backend.lab.receiveModels(images.expressNo!)
  expect(backend.state.mailings.at(-1)).toHaveProperty('receivedTime')

  lab(orderId, '通过', '设计', '送审')
  decide(backend, backend.state.plans.at(-1)!.id, true)
  lab(orderId, '试戴排产', '发货')
  await receive()
  await clinic.post(`removable/tryCheck/${orderId}`, { checkStatus: true })
  expect(await waits()).toBe(true)
  await clinic.post(`order/archive/${orderId}`)
  expect(await waits()).toBe(false)
  expect((await mail()).message).toBe('病例已取消或忽略，无法寄送模型')
  await clinic.post(`order/unarchive/${orderId}`)
  await mail()
  expect([await waits(), await mailed(), lastEvent(orderId).remark.hasPost]).toEqual([false, 2, false])
})

test('a tray alone ends with its receipt', async () => {
  const orderId = sendDenture({ orderProperty: 2, trayRequire: tray })
  lab(orderId, '通过')
  expect(() => lab(orderId, '设计')).toThrow('可以：托盘排产')
  lab(orderId, '托盘排产', '发货')
  await receive()
  expect(() => lab(orderId, '设计')).toThrow('可以：无')
})

test('the price of a rework is read by whoever has its form, and paid by the clinic', async () => {
  const { stages, orderId } = backend.state.orders.findLast((one) => one.orderType === PRODUCT.appliance)!
  const { dataId } = stages[1].events[0].remark
  const form = async (token = '') =>
    (await ask(backend, `GET /tayuline-api/appliance/open/verify/${dataId}`, { token })).data
  const { payInfoId, ...read } = await form()
  expect(read).toMatchObject({
    verifyStatus: 1,
    orderInfo: { orderId, orderType: PRODUCT.appliance, isControl: false },
    applianceReworkResult: [{ name: '扩弓器', reworkNewItem: [{ amount: 80.5 }] }],
  })
  expect((await form(clinic.token)).orderInfo.isControl).toBe(true)
  const sheet = backend.state.sheets.find((one) => one.payInfoId === payInfoId)!
  expect(sheet.price).toBe(8050)
  pay(backend, sheet, { payType: 4 })
  expect(await form()).toMatchObject({ verifyStatus: 2 })
})
