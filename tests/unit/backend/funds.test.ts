// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { receiveFund } from '../../../backend/areas/funds'
import { memberOf } from '../../../backend/core/clinics'
import { enter, held } from '../../../backend/core/purse'
import { clinicOf } from './payOrder'

let backend: Backend
let clinic: ReturnType<typeof clinicOf>

beforeEach(() => {
  backend = createBackend()
  backend.reset('2027-05-06 10:30:00')
  clinic = clinicOf(backend)
})

const post = async (path: string, body: object) => (await clinic.post(`clinic/${path}`, body)).data

test('a recharge is paid once, for the sum that the provider was asked for', async () => {
  const before = held(backend, 'c4', 'balance')
  const recharge = { id: null, amount: 0.29, payType: 0, remark: '', tayuvon: false }
  const id = await post('saveRechargeInfo', recharge)
  const cheap = await post('aliRecharge', { id, type: 3 })
  await post('saveRechargeInfo', { ...recharge, id, amount: 500 })
  expect(receiveFund(backend, cheap)).toBe(false)

  const order = await post('wxReRecharge', { id, type: 3 })
  expect(new URLSearchParams(order).get('amount')).toBe('500.00')
  expect(receiveFund(backend, order)).toBe(true)
  expect(() => receiveFund(backend, order)).toThrow('已支付')
  expect(held(backend, 'c4', 'balance') - before).toBe(50_000)
  expect((await clinic.post('clinic/saveRechargeInfo', { ...recharge, id })).message).toContain('已支付')

  const { post: elsewhere } = clinicOf(backend, 'u1', 'c1')
  expect((await elsewhere('clinic/aliRecharge', { id, type: 3 })).message).toBe('记录不存在')
})

test('a transfer that comes after its sum was paid in another way stays on the balance', async () => {
  const open = async () => (await post('listClinicQuotaDetailRePayment', { status: '1' })).list
  const [{ id }] = await open()
  await post('saveRePaymentInfo', { id, payType: 2, remark: '' })
  expect(await open()).toMatchObject([{ id, status: 4, repaymentTime: '2027-05-06 10:30:00' }])
  await post('saveRePaymentInfo', { id, payType: 0, remark: '' })
  receiveFund(backend, await post('aliRePayment', { rePaymentId: id, type: 3 }))
  const before = held(backend, 'c4', 'balance')
  backend.lab.receiveFund(id)
  expect(held(backend, 'c4', 'balance') - before).toBe(200_000)
  expect(() => backend.lab.receiveFund(id)).toThrow('没有待到账的汇款')
})

test('a ledger tells what was left each time, and an end without a time means that whole day', async () => {
  const own = { clinicId: 'c4', purse: 'balance', tayuvon: true, type: 1 } as const
  const start = held(backend, 'c4', 'balance', true) / 100
  backend.clock.set('2027-05-07 23:00:00')
  enter(backend, { ...own, amount: -2050 })
  backend.clock.set('2027-05-08 00:00:00')
  enter(backend, { ...own, amount: 10 })
  const range = { startDate: '2027-05-07', endDate: '2027-05-07' }
  const { list, total } = await post('listBalanceDetail?tayuvon=true', range)
  expect([total, list[0].amount, list[0].availableAmount]).toEqual([1, 20.5, start - 20.5])
  expect((await post('listBalanceDetail?tayuvon=false', range)).total).toBe(0)
})

test('used credit is billed once, and balances are for those who may spend them', async () => {
  enter(backend, { clinicId: 'c4', purse: 'quota', tayuvon: false, type: 1, amount: -12_345 })
  backend.lab.billQuota('c4')
  expect(() => backend.lab.billQuota('c4')).toThrow('没有需要出账的额度')
  const open = await post('listClinicQuotaDetailRePayment', { status: '1', whetherPage: false })
  expect(open.list.map((one: { amount: number; status: number }) => [one.amount, one.status])).toEqual([
    [123.45, 1],
    [2000, 4],
  ])

  const member = memberOf(backend, { userId: 'u4', clinicId: 'c4' })!
  const mine = async () => (await clinic.post('home/my', {})).data
  expect(await mine()).toMatchObject({ balanceAmount: 10_000, availableAmount: 19_876.55 })
  Object.assign(member, { balancePay: 0 })
  expect(await post('getClinicConsumeData', {})).toBeNull()
  expect(await mine()).not.toHaveProperty('balanceAmount')
  Object.assign(member, { balancePay: 1, hidePrice: 1 })
  expect(Object.keys(await mine()).filter((key) => /^(balance|available|used)Amount/.test(key))).toEqual([])
})
