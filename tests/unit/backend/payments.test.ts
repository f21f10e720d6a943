// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { type Backend, createBackend } from '../../../backend/app'
import { held } from '../../../backend/purse'
import { settle } from '@/domain/pay/bill'
import { areaFee } from '@/domain/pay/expressFee'
import { toCents } from '@/utils/money'
import { clinicOf } from './payOrder'

let backend: Backend
let clinic: ReturnType<typeof clinicOf>

beforeEach(() => {
  backend = createBackend()
  backend.reset('2027-05-06 10:30:00')
  clinic = clinicOf(backend)
})

const send = (path: string) => backend.fetch(new Request(`http://localhost${path}`, { method: 'POST' }))
const atProvider = (order: string) => send(`/web/done/pay?order=${encodeURIComponent(order)}`)
const purses = () => (['balance', 'quota', 'points'] as const).map((purse) => held(backend, 'c4', purse))

type Pay = (orderPayId: number) => Promise<unknown>
const password = '123456'

/** Each way to pay, and what it takes off balance and quota of the 640 yuan that are due. */
const ways: [string, number, Pay, number, number][] = [
  [
    'Alipay',
    0,
    async (orderPayId) => atProvider((await clinic.post('pay/alipay', { orderPayId, type: 3 })).data),
    0,
    0,
  ],
  ['WeChat', 1, async (orderPayId) => atProvider((await clinic.post('pay/wxpay', { orderPayId, type: 3 })).data), 0, 0],
  ['a transfer', 2, async (orderPayId) => backend.lab.receivePayment(orderPayId, 2), 0, 0],
  ['credit', 3, (orderPayId) => clinic.post('clinic/quotaPay', { orderPayId, password }), 0, 64000],
  ['the balance', 4, (orderPayId) => clinic.post('clinic/balancePay', { orderPayId, password }), 64000, 0],
  [
    'the balance and WeChat',
    6,
    async (orderPayId) => atProvider((await clinic.post('clinic/balancePay', { orderPayId, password, type: 3 })).data),
    10000,
    0,
  ],
  [
    'a friend',
    7,
    async (orderPayId) => send(`/web/done/friend?code=${await clinic.get(`order-pay-info/sharePay/${orderPayId}`)}`),
    0,
    0,
  ],
]

test.each(ways)('an order is paid by %s', async (_, payType, pay, fromBalance, fromQuota) => {
  if (payType === 6)
    backend.state.entries.push({ ...backend.state.entries[0], amount: 10000 - held(backend, 'c4', 'balance') })
  const orderId = await clinic.sendDenture()
  const record = (await clinic.post(`order-pay-info/denture/check/${orderId}`)).data
  const coupon = (await clinic.post('coupon/order', { orderId, amount: record.price })).data.availableCoupons[0]

  // As the confirm page reckons it.
  const total = toCents(record.price)
  const express = areaFee(await clinic.get(`areaExpressFee/get/${clinic.addressId}`), 2, total).fee
  const { payable } = settle({ total, express }, { coupon })
  expect(payable).toBe(64000)

  const { data: orderPayId } = await clinic.saveDenture(orderId, { couponUserId: coupon.id })
  expect(await clinic.get(`pay/getPayAmount?orderPayId=${orderPayId}`)).toBe(640)
  await clinic.post('pay/savePayType', { orderPayId, payType })
  const [balance, quota, points] = purses()
  await pay(orderPayId)
  expect(await clinic.get(`pay/checkIsPay?orderPayId=${orderPayId}`)).toBe(true)
  expect(purses()).toEqual([balance - fromBalance, quota - fromQuota, points + 640])
  expect((await clinic.get(`order/detail/${orderId}`)).status).toBe(2)
})
