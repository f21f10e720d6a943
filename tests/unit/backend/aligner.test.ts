// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { type Backend, createBackend } from '../../../backend/app'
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

test.each([
  ['甲', 13, '初诊阶段'],
  ['乙', 20, '初诊阶段'],
  ['丙', 22, '初诊阶段'],
  ['丁', 24, '初诊阶段'],
  ['戊', 25, '初诊阶段'],
  ['己', 1, '阶段重启1'],
  ['辛', 59, '初诊阶段'],
])('the case of 示例患者%s stands at %i', async (name, status, stageName) => {
  expect(await caseOf(name)).toMatchObject({ status, stageName })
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
  expect(await place('丁', 20, 40)).toBe('已有生产单暂未确认收货，确认收货后即可进行下单')
  const { remark } = await progress('丁')
  await post(`stealth-place-order/confirmGoods/${remark.produceId}`)
  expect(await place('丁', 20, 40)).toBe('')
  expect(await progress('丁')).toMatchObject({ status: 23, remark: { begin: 20, end: 40 } })
})

test('a pause puts off the end of the warranty, once', async () => {
  const { orderId } = await caseOf('辛')
  const end = async () => (await get(`order/detail/${orderId}`)).warrantyEndTime.slice(0, 10)
  const before = await end()
  backend.clock.set('2027-05-16 09:30:00')
  await post(`stealth-order/recoverTreatment/${orderId}`)
  const after = await end()
  expect(Date.parse(after) - Date.parse(before)).toBe(10 * 24 * 3600_000)
  expect((await caseOf('辛')).status).toBe(25)
  expect((await post(`stealth-order/pauseTreatment/${orderId}`)).message).toBe('每个病例只能暂停一次')
})

test('a pause ends by itself after a year', async () => {
  backend.clock.set('2028-03-10 09:30:00')
  expect((await caseOf('辛')).status).toBe(59)
  backend.clock.set('2028-03-20 09:30:00')
  expect((await caseOf('辛')).status).toBe(25)
})
