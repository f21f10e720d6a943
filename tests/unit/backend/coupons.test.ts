// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { newSheet } from '../../../backend/core/sheets'
import { clinicOf } from './payOrder'

const offer = { value: 5000, from: 0, suitType: '2', period: false, total: 0, limit: 9 }

let backend: Backend
let clinic: ReturnType<typeof clinicOf>

beforeEach(() => {
  backend = createBackend()
  backend.reset('2027-05-06 10:30:00')
  backend.state.couponOffers = []
  backend.state.clinicCoupons = []
  clinic = clinicOf(backend)
})

test.each([
  ['none is left', { total: 1 }, '优惠券已领完'],
  ['the clinic has its share', { limit: 1 }, '已达到限领数量'],
  ['it is over', { endTime: '2027-05-07 00:00:00' }, '优惠券已过期'],
])('a coupon is given until %s', async (_, terms, refusal) => {
  backend.state.couponOffers = [{ ...offer, id: 1, ...terms }]
  expect((await clinic.post('coupon/receive/1')).code).toBe(200)
  backend.clock.advance(24 * 3600_000)
  expect((await clinic.post('coupon/receive/1')).message).toBe(refusal)
  expect(backend.state.clinicCoupons).toHaveLength(1)
})

test('a code gives each account its whole batch once', async () => {
  backend.state.couponOffers = [1, 2, 3].map((id) => ({ ...offer, id, batchId: id === 3 ? 8 : 7 }))
  const colleague = clinicOf(backend, 'u5')
  for (const one of [clinic, clinic, colleague]) await one.post('coupon/scanBatch/7')
  const taken = backend.state.clinicCoupons.map(({ userId, offerId }) => `${userId} ${offerId}`)
  expect(taken).toEqual(['u4 1', 'u4 2', 'u5 1', 'u5 2'])
  expect((await clinic.post('coupon/scan/1')).message).toBe('您已领取过该优惠券')
})

test('each coupon stands in the tab of what has become of it', async () => {
  const held = { clinicId: 'c4', userId: 'u4', receiveTime: '2027-05-01 00:00:00' }
  backend.state.couponOffers = [
    { ...offer, id: 1 },
    { ...offer, id: 2, days: 1 },
  ]
  backend.state.clinicCoupons = [1, 1, 1, 1, 2].map((offerId, index) => ({ ...held, offerId, id: index + 1 }))
  const order = {
    ...{ orderId: 9, orderNo: 'S9', clinicId: 'c4', address: {}, parcels: [], lines: [] },
    createTime: '',
  }
  backend.state.shopOrders.push(order)
  const orderId = await clinic.sendDenture()
  newSheet(backend, { clinicId: 'c4', orderId, choice: { couponUserId: 2 } })
  newSheet(backend, { clinicId: 'c4', orderId: '9', kind: 20, choice: { couponUserId: 3 } })
  newSheet(backend, { clinicId: 'c4', orderId, choice: { couponUserId: 4 }, refundTime: '2027-05-02 00:00:00' })

  const ask = (useStatus: number[]) => clinic.post('coupon/couponUserPage', { useStatus, pageNum: 1, pageSize: 10 })
  const { data, extra } = await ask([1, 2])
  expect(extra.statusCount).toEqual({ notUsed: 2, newUsed: 2, expire: 1 })
  expect(data.list).toMatchObject([
    { useStatus: 1, orderType: 20, orderId: 'S9' },
    { useStatus: 1, orderType: 2, orderId },
  ])
  expect((await ask([3, 4])).data.list).toMatchObject([{ useStatus: 3 }])
})
