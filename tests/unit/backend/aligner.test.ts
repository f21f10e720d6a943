// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { pay } from '../../../backend/core/payments'
import { newSheet } from '../../../backend/core/sheets'
import { ask } from './ask'

let backend: Backend
let token: string
const get = async (path: string) => (await ask(backend, `GET /tayuline-api/${path}`, { token })).data
const post = (path: string, body: unknown = {}) => ask(backend, `POST /tayuline-api/${path}`, { token, body })

beforeEach(async () => {
  backend = createBackend()
  backend.reset('2027-05-06 09:30:00')
  await ask(backend, 'POST /tenant-api/v1/phone-login', { body: { account: '13800000004', password: 'Abc12345' } })
  const choose = 'POST /tenant-api/v1/get-token?clinicId=c4&currentUserId=u4'
  token = (await ask(backend, choose, { body: {} })).data
})

const caseOf = async (name: string) => {
  const { data } = await post('order/list4phone', { keyWords: `示例患者${name}`, pageNum: 1, pageSize: 10 })
  return data.list[0]
}
const progress = async (name: string) => {
  const { orderId, stageId } = await caseOf(name)
  return get(`order/progress/${orderId}/${stageId}`)
}

test.each<[string, keyof typeof STATUS, string]>([
  ['甲', 'planToReview', '初诊阶段'],
  ['乙', 'planToProduce', '初诊阶段'],
  ['丙', 'paid', '初诊阶段'],
  ['丁', 'shipped', '初诊阶段'],
  ['戊', 'received', '初诊阶段'],
  ['己', 'incomplete', '阶段重启1'],
  ['辛', 'paused', '初诊阶段'],
])('the case of 示例患者%s stands at %s', async (name, status, stageName) => {
  expect(await caseOf(name)).toMatchObject({ status: STATUS[status], stageName })
})

test('plans are offered with their payment; a first instalment leaves the last one due', async () => {
  const { remark } = await progress('乙')
  expect(remark.programs).toMatchObject([
    { doctorProgramName: '方案1', payStatus: -1 },
    { doctorProgramName: '方案2', payStatus: -1 },
  ])
  expect(await progress('戊')).toMatchObject({ existNoPay: true, remark: { begin: 0, end: 5, totalSteps: 40 } })
  const { orderId } = await caseOf('戊')
  const sheets = backend.state.sheets.filter((sheet) => sheet.orderId === orderId)
  expect(sheets.map(({ price, paid }) => paid?.sums.payable ?? price)).toEqual([300_000, 750_000])
})

test('aligners are ordered once their plan is paid and the batch before has arrived', async () => {
  const place = async (name: string, begin: number, end: number) => {
    const { orderId, stageId } = await caseOf(name)
    return (await post('stealth-place-order/placeOrder', { orderId, stageId, begin, end })).message
  }
  expect(await place('乙', 0, 20)).toBe('方案暂未付款')
  expect(await place('丁', 21, 40)).toBe('已有生产单暂未确认收货，确认收货后即可进行下单')
  const { remark } = await progress('丁')
  await post(`stealth-place-order/confirmGoods/${remark.produceId}`)
  expect(await place('丁', 20, 40)).toBe('生产步数有误，请重新下单')
  expect(await place('丁', 21, 20)).toBe('生产步数有误，请重新下单')
  expect(await place('丁', 21, 41)).toBe('生产步数有误，请重新下单')
  expect(await place('丁', 21, 40)).toBe('')
  expect(await progress('丁')).toMatchObject({ status: STATUS.producing, remark: { begin: 21, end: 40 } })
})

test('a pause puts off the end of the warranty, once', async () => {
  const { orderId } = await caseOf('辛')
  const end = async () => (await get(`order/detail/${orderId}`)).warrantyEndTime.slice(0, 10)
  const before = await end()
  backend.clock.set('2027-05-16 09:30:00')
  await post(`stealth-order/recoverTreatment/${orderId}`)
  const after = await end()
  expect(Date.parse(after) - Date.parse(before)).toBe(10 * 24 * 3600_000)
  expect((await caseOf('辛')).status).toBe(STATUS.received)
  expect((await post(`stealth-order/pauseTreatment/${orderId}`)).message).toBe('每个病例只能暂停一次')
})

test('a pause ends by itself after a year', async () => {
  backend.clock.set('2028-03-10 09:30:00')
  expect((await caseOf('辛')).status).toBe(STATUS.paused)
  backend.clock.set('2028-03-20 09:30:00')
  expect((await caseOf('辛')).status).toBe(STATUS.received)
})

test('a treatment begins anew twice at no cost, then for a fee', async () => {
  const { orderId } = await caseOf('戊')
  const restart = async () => {
    const answer = await post(`stealth-order/stage-restart/${orderId}`)
    const order = backend.state.orders.find((one) => one.orderId === orderId)!
    order.stages.at(-1)!.events.push({ status: STATUS.received, createTime: '', remark: {} })
    return answer.extra.needPay
  }
  expect([await restart(), await restart(), await restart()]).toEqual([false, false, true])
  expect((await caseOf('戊')).stageName).toBe('阶段重启3')
  expect(backend.state.sheets.at(-1)).toMatchObject({ kind: 3, orderId, price: 50_000 })
})

test('a restart that was begun by mistake is withdrawn, and its fee paid back', async () => {
  const { orderId, stageId } = await caseOf('己')
  const fee = newSheet(backend, { kind: 3, orderId, clinicId: 'c4', stageId, price: 50_000 })
  pay(backend, fee, { payType: 0 })
  backend.lab.withdrawRestart(stageId)
  expect(await caseOf('己')).toMatchObject({ status: STATUS.received, stageName: '初诊阶段' })
  expect(fee.refundTime).toBeTruthy()
})

test('a treatment ends once, with retainers where the form asks for them', async () => {
  const { orderId, stageId } = await caseOf('戊')
  const end = async () => (await post(`stealth-order/saveEndTreatment/${orderId}/${stageId}`)).data
  const ending = await end()
  expect(await end()).toBe(ending)
  expect((await post(`stealth-order/getPreStageId/${orderId}`)).data).toBe(stageId)

  const form = { customRetainer: 1, produceSteps: { upSteps: 5, downSteps: 0 } }
  await post('stealth-order/diagnosis/save', { orderId, stageId: ending, diagnosisInfo: JSON.stringify(form) })
  await post(`stealth-order/submitEndTreatment/${orderId}/${ending}`)
  for (const label of ['通过', '排产', '发货']) backend.lab.step(orderId, label)
  const [batch] = await get(`stealth-place-order/record/${orderId}`)
  expect(batch).toMatchObject({ type: 5, attachJson: '{"retainerUp":5,"retainerDown":""}' })
  await post(`stealth-place-order/confirmGoods/${batch.id}`)
  backend.lab.step(orderId, '完成治疗')
  expect((await caseOf('戊')).status).toBe(STATUS.done)
  expect((await post(`stealth-order/saveEndTreatment/${orderId}/${ending}`)).code).toBe(500)
})

test('who has paid for a series pays to move on from it, and for aligners beyond its limit', async () => {
  const { orderId, stageId } = await caseOf('戊')
  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  order.info.brandSerie = 'TEEN版'
  const sheetOf = (id: number) => backend.state.sheets.find((sheet) => sheet.payInfoId === id)!
  const upgrade = () => post(`stealth-order/series-upgrade?orderId=${orderId}&series=极光版`)
  await upgrade()
  const { data: payInfoId } = await upgrade()
  expect(await get(`stealth-order/series-upgrade/${orderId}`)).toMatchObject({
    ...{ paid: true, mouthShape: true, unPaidId: payInfoId, seriesSelected: '极光版' },
    upgradeSeriesList: [{ adjustSeries: '极光版', fullMouthAdjustAmount: 2000 }],
  })

  // 60 are included; 10 have been made.
  const membrane = { mebraneType: 1, isCloseMebraneTip: true }
  const more = (end: number) => post('stealth-order/continueProd', { orderId, stageId, begin: 6, end, ...membrane })
  expect((await more(40)).message).toBe('当前病例属于分期病例，请在完成支付尾款后操作')
  const { data: instalment } = await post(`stealth-place-order/checkFinalPay?orderId=${orderId}`)
  pay(backend, sheetOf(instalment.id), { payType: 0 })
  expect((await more(30)).code).toBe(500)
  await more(40)
  const { data: produceId } = await more(35)
  const due = backend.state.sheets.filter((sheet) => sheet.orderId === orderId && !sheet.paid)
  expect(due.map(({ kind, price }) => [kind, price])).toEqual([
    [13, 200_000],
    [15, 80_500],
  ])
  pay(backend, sheetOf(produceId), { payType: 0 })
  expect(await progress('戊')).toMatchObject({ status: STATUS.producing, remark: { produceId, begin: 6, end: 35 } })
  pay(backend, sheetOf(payInfoId), { payType: 0 })
  expect(await get(`order/detail/${orderId}`)).toMatchObject({ brandSerie: '极光版' })
  const next = await get(`stealth-place-order/findInfo?orderId=${orderId}&stageId=${stageId}`)
  expect(next).toMatchObject({ mebraneType: 1, mebraneTip: false })
})
