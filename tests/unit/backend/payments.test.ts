// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { settle } from '@/domain/pay/bill'
import { areaFee } from '@/domain/pay/expressFee'
import { type OrderType, PRODUCT } from '@/domain/products'
import { toCents } from '@/utils/money'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { newOrder } from '../../../backend/core/orders'
import { held } from '../../../backend/core/purse'
import { pay } from '../../../backend/core/payments'
import { newSheet } from '../../../backend/core/sheets'
import { ask } from './ask'
import { clinicOf } from './payOrder'

let backend: Backend
let clinic: ReturnType<typeof clinicOf>

beforeEach(() => {
  backend = createBackend()
  backend.reset('2027-05-06 10:30:00')
  clinic = clinicOf(backend)
})

const password = '123456'
const press = (path: string) => backend.fetch(new Request(`http://localhost${path}`, { method: 'POST' }))
const atProvider = (order: string) => press(`/web/done/pay?order=${encodeURIComponent(order)}`)
const purses = () => (['balance', 'quota', 'points'] as const).map((purse) => held(backend, 'c4', purse))
const setBalance = (amount: number) =>
  backend.state.entries.push({ ...backend.state.entries[0], amount: amount - held(backend, 'c4', 'balance') })
const statusOf = async (orderId: string) => (await clinic.get(`order/detail/${orderId}`)).status
const sheetOf = (payInfoId: number) => backend.state.sheets.find((one) => one.payInfoId === payInfoId)!

/** Each way to pay, and what it takes off balance and credit when 640 yuan are due. */
const ways: [string, number, (orderPayId: number) => unknown, number, number][] = [
  [
    'Alipay',
    0,
    async (orderPayId) => atProvider((await clinic.post('pay/alipay', { orderPayId, type: 3 })).data),
    0,
    0,
  ],
  ['WeChat', 1, async (orderPayId) => atProvider((await clinic.post('pay/wxpay', { orderPayId, type: 3 })).data), 0, 0],
  ['transfer', 2, (orderPayId) => backend.lab.receivePayment(orderPayId, 2), 0, 0],
  ['credit', 3, (orderPayId) => clinic.post('clinic/quotaPay', { orderPayId, password }), 0, 64000],
  ['balance', 4, (orderPayId) => clinic.post('clinic/balancePay', { orderPayId, password }), 64000, 0],
  [
    'a balance of 100 yuan and WeChat',
    6,
    async (orderPayId) => {
      setBalance(10000)
      const { data } = await clinic.post('clinic/balancePay', { orderPayId, password, type: 3 })
      expect(new URLSearchParams(data).get('amount')).toBe('540.00')
      return atProvider(data)
    },
    10000,
    0,
  ],
  [
    'a friend',
    7,
    async (orderPayId) => press(`/web/done/friend?code=${await clinic.get(`order-pay-info/sharePay/${orderPayId}`)}`),
    0,
    0,
  ],
]

test.each(ways)('the sum on the button is what is paid by %s', async (_, payType, pay, fromBalance, fromCredit) => {
  const orderId = await clinic.sendDenture()
  const record = (await clinic.post(`order-pay-info/denture/check/${orderId}`)).data
  const coupon = (await clinic.post('coupon/order', { orderId, amount: record.price })).data.availableCoupons[0]
  const total = toCents(record.price)
  const express = areaFee(await clinic.get(`areaExpressFee/get/${clinic.addressId}`), 2, total).fee
  expect(settle({ total, express }, { coupon }).payable).toBe(64000)

  const { data: orderPayId } = await clinic.saveDenture(orderId, { couponUserId: coupon.id })
  expect(await clinic.get(`pay/getPayAmount?orderPayId=${orderPayId}`)).toBe(640)
  await clinic.post('pay/savePayType', { orderPayId, payType })
  await pay(orderPayId)
  const { paid } = sheetOf(orderPayId)
  expect(paid).toMatchObject({ payType, balance: fromBalance, third: 64000 - fromBalance - fromCredit })
  expect(held(backend, 'c4', 'quota')).toBe(2_000_000 - fromCredit)
  expect(await statusOf(orderId)).toBe(STATUS.submitted)
  expect((await clinic.saveDenture(orderId)).data).toEqual({})
})

const goods = (choice: object = {}) => {
  const { productId, specs } = backend.state.goods[0]
  return { productData: [{ productId, specId: specs[0].id, num: 2, price: 60, amount: 120, id: null, ...choice }] }
}

/** What happens after the price was told, or what is saved that does not hold. */
const changes: [string, number, (payInfoId: number) => object | void][] = [
  ['a price that has risen', 39702, (payInfoId) => backend.lab.raisePrice(payInfoId)],
  ['a coupon for higher totals', 39700, () => ({ couponUserId: backend.state.clinicCoupons[1].id })],
  ['a coupon that has expired', 39700, () => ({ couponUserId: backend.state.clinicCoupons[2].id })],
  ['a discount that has ended', 39702, () => ({ discountConfigId: 8 })],
  ['more points than there are', 39701, () => ({ useIntegration: held(backend, 'c4', 'points') + 1 })],
  ['goods at an old price', 39702, () => goods({ price: 59 })],
  ['less than no goods', 500, () => goods({ num: -2 })],
  ["another clinic's address", 500, () => ({ addressId: clinicOf(backend, 'u1', 'c1').addressId })],
]

test.each(changes)('a save is refused for %s', async (_, code, change) => {
  const orderId = await clinic.sendDenture()
  const { payInfoId } = (await clinic.post(`order-pay-info/denture/check/${orderId}`)).data
  expect((await clinic.saveDenture(orderId, change(payInfoId) ?? {})).code).toBe(code)
  expect(sheetOf(payInfoId).choice).toEqual({})
})

test('goods are kept for an unpaid order for a day, and points until it is paid', async () => {
  const [first, second] = [await clinic.sendDenture(), await clinic.sendDenture()]
  const { specs, name } = backend.state.goods[0]
  specs[0].stock = 3
  const points = held(backend, 'c4', 'points')
  const { data: payInfoId } = await clinic.saveDenture(first, { ...goods(), useIntegration: 100 })
  expect(await clinic.saveDenture(second, goods())).toMatchObject({ code: 3002, msg: `${specs[0].id},${name}` })
  expect((await clinic.saveDenture(first, goods({ num: 3 }))).data).toBe(payInfoId)

  await clinic.saveDenture(first, { ...goods(), useIntegration: 100 })
  const usable = (id: number | string, orderId: string) =>
    clinic.get(`integration/availableIntegration${id && `/${id}`}?orderType=2&orderId=${orderId}`)
  expect(await usable(payInfoId, first)).toMatchObject({ point: points - 100, useIntegration: 100 })
  expect(await usable('', second)).toMatchObject({ point: points - 100, useIntegration: 0 })

  backend.clock.advance(25 * 3600_000)
  expect((await clinic.saveDenture(second, goods())).code).toBe(200)
  backend.lab.takeOffShelf(backend.state.goods[0].productId)
  expect((await clinic.saveDenture(second, goods())).code).toBe(3001)
})

test('an order that points pay for altogether goes on at once', async () => {
  backend.state.areaFees.isDenture = false
  backend.state.areaFees.dentureFee = 0
  const orderId = await clinic.sendDenture()
  const points = held(backend, 'c4', 'points')
  expect((await clinic.saveDenture(orderId, { useIntegration: 67800 })).code).toBe(39701)
  backend.state.entries.push({ ...backend.state.entries[0], purse: 'points', amount: 67800 - points })
  expect((await clinic.saveDenture(orderId, { useIntegration: 67800 })).data).toEqual({})
  expect(held(backend, 'c4', 'points')).toBe(0)
  expect(await statusOf(orderId)).toBe(STATUS.submitted)
})

test('of two plans one is paid, in instalments; an expert who was paid before counts with the last', async () => {
  const { plans, sheets } = backend.state
  const two = plans.find(({ id, first }) => first && !sheets.some(({ planId }) => planId === id))!
  const { orderId, stageId } = two
  const one = plans.find((plan) => plan.stageId === stageId)!
  const check = (programId: number) => clinic.get(`stealth-order/check-pay-info/${programId}`)
  const save = async (programId: number, period: boolean) =>
    (await clinic.post('stealth-order/save-pay-info', { programId, period, addressId: '' })).data
  const due = (orderPayId: number) => clinic.get(`pay/getPayAmount?orderPayId=${orderPayId}`)

  expect(await check(two.id)).toMatchObject({ price: 10000, isSeparate: true, firstAmount: 3000, payInfoId: null })
  const transferred = await save(one.id, false)
  await clinic.post('pay/savePayType', { orderPayId: transferred, payType: 2 })
  const transfer = (await due(transferred)) * 100
  const first = await save(two.id, true)
  expect(await due(first)).toBe(3000)
  backend.lab.receivePayment(first, 2)
  expect(await save(one.id, false)).toEqual({})

  // What was transferred for the other one stays with the clinic.
  const before = held(backend, 'c4', 'balance', true)
  backend.lab.receivePayment(transferred, 2)
  expect(held(backend, 'c4', 'balance', true) - before).toBe(transfer)
  expect(() => backend.lab.receivePayment(transferred, 2)).toThrow()

  const expert = { kind: 9, orderId, stageId, clinicId: 'c4', price: 20000 } as const
  pay(backend, newSheet(backend, expert), { payType: 2 })
  expect(await check(two.id)).toMatchObject({ payFlag: 1, finalAmount: 7500, deductibleAmount: 200 })
  const last = await save(two.id, true)
  expect(await due(last)).toBe(7300)
  const { data: final } = await clinic.post(`stealth-place-order/checkFinalPay?orderId=${orderId}`)
  expect(final).toMatchObject({ id: last, amount: 750000 })
  expect((await clinic.post(`stealth-place-order/attachPlace/cancel-pay/${last}`)).code).toBe(500)
})

test('orders that are paid together cost what the list and the parcels add up to', async () => {
  backend.state.areaFees.denturePostFree = 650
  backend.state.sheets = backend.state.sheets.filter(({ paid }) => paid)
  const orders = [await clinic.sendDenture(), await clinic.sendDenture()]
  await clinic.saveDenture(orders[0], { couponUserId: backend.state.clinicCoupons[0].id })
  const { data, extra } = await clinic.post('order-pay-info/unPayList', {
    orderType: PRODUCT.denture,
    pageNum: 1,
    pageSize: 20,
  })
  expect(extra.statusCount).toContainEqual({ status: 2, count: 2 })
  const sheets = data.list.flatMap(({ list }: { list: { payInfoId: number; payAmount: number }[] }) => list)
  expect(sheets.map(({ payAmount }: { payAmount: number }) => payAmount)).toEqual([67800, 62800])

  // The shop's orders are paid there.
  newSheet(backend, { kind: 20, clinicId: 'c4' })
  const cases = await clinic.post('order/list4phone', { pageNum: 1, pageSize: 10 })
  expect(cases.extra.unpay).toBe(2)

  const payInfoIds = sheets.map(({ payInfoId }: { payInfoId: number }) => payInfoId)
  const merge = { payInfoIds, type: 0, invoicing: true, addressId: clinic.addressId }
  const { data: orderPayId } = await clinic.post('order-pay-info/mergePay', merge)
  expect((await clinic.post('order-pay-info/mergePay', merge)).data).toBe(orderPayId)
  const [balance] = purses()
  // Less than 650 yuan are due for one of them, so its parcel costs 12.
  expect(await clinic.get(`pay/getPayAmount?orderPayId=${orderPayId}`)).toBe(1318)
  await clinic.post('clinic/balancePay', { orderPayId, password })
  expect(purses()[0]).toBe(balance - 131800)
  expect(await Promise.all(orders.map(statusOf))).toEqual([STATUS.submitted, STATUS.submitted])
  expect((await clinic.post('order-pay-info/mergePay', merge)).code).toBe(500)
})

test('money on its way for several orders stays with the clinic once one of them is paid alone', async () => {
  const orders = [await clinic.sendDenture(), await clinic.sendDenture()]
  const sheets = await Promise.all(orders.map((id) => clinic.post(`order-pay-info/denture/check/${id}`)))
  const payInfoIds = sheets.map(({ data }) => data.payInfoId as number)
  const { data: merged } = await clinic.post('order-pay-info/mergePay', { payInfoIds, type: 0 })
  await clinic.post('pay/savePayType', { orderPayId: merged, payType: 2 })
  const transfer = (await clinic.get(`pay/getPayAmount?orderPayId=${merged}`)) * 100
  const told = () => clinic.get(`stealth-order/list-pay-info/${orders[1]}`)
  expect(await told()).toMatchObject([{ status: 0, payType: 2 }])

  backend.lab.receivePayment(payInfoIds[0], 7)
  expect((await told())[0].payType).toBeNull()
  const [balance] = purses()
  backend.lab.receivePayment(merged, 2)
  expect(purses()[0]).toBe(balance + transfer)
  expect(await Promise.all(orders.map(statusOf))).toEqual([STATUS.submitted, STATUS.unpaid])
})

test('several orders have no sum together any more once one of them is paid alone', async () => {
  const orders = [await clinic.sendDenture(), await clinic.sendDenture()]
  const sheets = await Promise.all(orders.map((id) => clinic.post(`order-pay-info/denture/check/${id}`)))
  const payInfoIds = sheets.map(({ data }) => data.payInfoId as number)
  const { data: merged } = await clinic.post('order-pay-info/mergePay', { payInfoIds, type: 0 })
  expect(await clinic.get(`pay/getPayAmount?orderPayId=${merged}`)).toBe(1356)
  backend.lab.receivePayment(payInfoIds[0], 7)
  expect(await clinic.get(`pay/getPayAmount?orderPayId=${merged}`)).toBeNull()
})

test('a transfer brings what was announced, whatever is chosen or paid since', async () => {
  const orders = [await clinic.sendDenture(), await clinic.sendDenture(), await clinic.sendDenture()]
  const ids: number[] = []
  for (const id of orders) ids.push((await clinic.saveDenture(id)).data)
  const announce = (orderPayId: number) => clinic.post('pay/savePayType', { orderPayId, payType: 2 })
  const merge = { payInfoIds: ids.slice(0, 2), type: 0, addressId: clinic.addressId }
  const { data: merged } = await clinic.post('order-pay-info/mergePay', merge)
  await announce(merged)
  const coupon = backend.state.clinicCoupons[0].id
  await clinic.saveDenture(orders[0], { couponUserId: coupon, useIntegration: 1000 })
  const [balance, , points] = purses()
  backend.lab.receivePayment(merged, 2)
  expect(sheetOf(merged).paid).toMatchObject({ third: 138000 })
  expect(sheetOf(ids[0]).choice).toMatchObject({ couponUserId: 0, useIntegration: undefined })
  const { integrationTimes } = await clinic.get(`integration/availableIntegration?orderId=${orders[0]}`)
  expect([integrationTimes, purses()[2]]).toEqual([2, points + 2 * 1380])

  await announce(ids[2])
  await clinic.saveDenture(orders[2], { couponUserId: coupon })
  await clinic.post('clinic/balancePay', { orderPayId: ids[2], password })
  expect(purses()[0]).toBe(balance - 64000)
  backend.lab.receivePayment(ids[2], 2)
  expect(purses()[0]).toBe(balance + 5000)

  const orderId = await clinic.sendDenture()
  const { data: withPackage } = await clinic.saveDenture(orderId, { equityPackageId: 1 })
  await announce(withPackage)
  await clinic.saveDenture(orderId)
  backend.lab.receivePayment(withPackage, 2)
  expect([purses()[0], sheetOf(withPackage).paid!.third]).toEqual([balance + 5000, 78950])
})

test('a transfer for what was changed since leaves its rest on the balance, or all if it is too little', async () => {
  const arrive = async (price: number) => {
    const orderId = await clinic.sendDenture()
    const { data: orderPayId } = await clinic.saveDenture(orderId)
    await clinic.post('pay/savePayType', { orderPayId, payType: 2 })
    sheetOf(orderPayId).price = price
    const [balance] = purses()
    backend.lab.receivePayment(orderPayId, 2)
    return [purses()[0] - balance, await statusOf(orderId)]
  }
  expect(await arrive(60000)).toEqual([7800, STATUS.submitted])
  expect(await arrive(70000)).toEqual([69000, STATUS.unpaid])
})

async function cancel(orderId: string) {
  const { dataId } = backend.state.orders.find((one) => one.orderId === orderId)!.stages[0].events.at(-1)!.remark
  await clinic.post('order/cancelOrder', { dataId, reason: '牙位选错' })
}

test('a friend gets back what he has paid, the clinic its coupon', async () => {
  const orderId = await clinic.sendDenture()
  const coupon = backend.state.clinicCoupons[0].id
  const { data: payInfoId } = await clinic.saveDenture(orderId, { couponUserId: coupon })
  const before = purses()
  backend.lab.receivePayment(payInfoId, 7)
  await cancel(orderId)
  expect(purses()).toEqual(before)
  const [refund] = (await clinic.post('order-pay-info/refundDetail', [payInfoId])).data
  expect(refund).toMatchObject({ amount: 640, payType: 7, couponName: '满500减50' })
  expect(refund).not.toHaveProperty('refundWay')
  expect((await clinic.saveDenture(await clinic.sendDenture(), { couponUserId: coupon })).code).toBe(200)
})

test('what was ordered with a cancelled denture is in stock again, and its right to be made first unused', async () => {
  const left = () => [backend.state.goods[0].specs[0].stock, backend.state.vipRights.c4!.urgentProduce]
  const [stock, rights] = left()
  const orderId = await clinic.sendDenture()
  const { data: payInfoId } = await clinic.saveDenture(orderId, { ...goods(), produceUrgent: true })
  pay(backend, sheetOf(payInfoId), { payType: 0 })
  expect(left()).toEqual([stock - 2, rights - 1])
  await cancel(orderId)
  expect(left()).toEqual([stock, rights])

  const second = await clinic.sendDenture()
  const { data: unpaid } = await clinic.saveDenture(second, { produceUrgent: true })
  backend.state.vipRights.c4!.urgentProduce = 0
  pay(backend, sheetOf(unpaid), { payType: 0 })
  await cancel(second)
  expect(left()).toEqual([stock, 0])
})

test('who owes points can still pay, but not with points', async () => {
  const owed = { ...backend.state.entries[0], purse: 'points' as const, tayuvon: false }
  backend.state.entries.push({ ...owed, amount: -held(backend, 'c4', 'points') - 100 })
  const orderId = await clinic.sendDenture()
  expect((await clinic.saveDenture(orderId, { useIntegration: 1 })).code).toBe(39701)
  const { data: orderPayId } = await clinic.saveDenture(orderId)
  const { data } = await clinic.post('pay/alipay', { orderPayId, type: 3 })
  expect((await atProvider(data)).status).toBe(204)
  expect(await statusOf(orderId)).toBe(STATUS.submitted)
})

test('a wrong pay password locks balance and credit after five tries; a code to the administrator sets a new one', async () => {
  const { payInfoId } = (await clinic.post(`order-pay-info/denture/check/${await clinic.sendDenture()}`)).data
  const check = async (password: string, payType = 4) =>
    (await clinic.post('clinic/checkInfo', { orderPayId: payInfoId, password, payType, amount: 678 })).message
  const isLocked = async () => (await clinic.post('clinic/checkPayInfo')).data.isBalanceLocked
  expect(await check(password)).toBe('')
  for (let tries = 4; tries; tries--) expect(await check('000000')).toBe(`支付密码错误，还可以输入${tries}次`)
  expect(await isLocked()).toBe(false)
  await check('000000')
  expect(await isLocked()).toBe(true)
  expect(await check(password)).toContain('稍后再试')

  const phone = (await clinic.post('clinic/getAdminPhone')).data
  const set = async (password: string) => (await clinic.post('clinic/setPayPwd', { password })).code
  expect(await set('654321')).toBe(500)
  expect((await clinic.post('clinic/sendSmsCaptcha?phone=13800000005')).code).toBe(500)
  await clinic.post(`clinic/sendSmsCaptcha?phone=${phone}`)
  expect((await clinic.post('clinic/verifySmsCaptcha', { mobile: phone, smsCode: '000000' })).code).toBe(500)
  expect((await clinic.post('clinic/verifySmsCaptcha', { mobile: phone, smsCode: '123456' })).code).toBe(200)
  expect(await set('65432')).toBe(500)
  expect(await set('654321')).toBe(200)
  expect(await set('111111')).toBe(500)
  expect(await check('654321')).toBe('')
  expect(JSON.stringify(backend.state.payLocks)).not.toContain('654321')
})

test('nobody pays from what is not theirs to spend, nor by a link that has ended', async () => {
  const orderId = await clinic.sendDenture()
  const { payInfoId: orderPayId } = (await clinic.post(`order-pay-info/denture/check/${orderId}`)).data
  const employee = clinicOf(backend, 'u5')
  expect((await employee.post('clinic/balancePay', { orderPayId, password })).message).toBe('您没有余额支付权限')
  expect((await employee.post('clinic/checkPayInfo')).data).toMatchObject({ isBalance: false, isQuota: false })
  expect((await clinicOf(backend, 'u1', 'c1').post('pay/alipay', { orderPayId, type: 3 })).code).toBe(500)

  // Balance that waits for WeChat cannot be spent twice, but once WeChat has refused.
  setBalance(10000)
  await clinic.post('pay/savePayType', { orderPayId, payType: 6 })
  const handOver = async () => (await clinic.post('clinic/balancePay', { orderPayId, password, type: 3 })).data
  const left = async () => (await clinic.post('clinic/checkPayInfo')).data.amount
  const order = await handOver()
  expect(await left()).toBe(0)
  await press(`/web/done/refuse?order=${encodeURIComponent(order)}`)
  expect(await left()).toBe(100)
  await handOver()
  expect(await left()).toBe(0)

  const code = await clinic.get(`order-pay-info/sharePay/${orderPayId}`)
  backend.clock.advance(31 * 60_000)
  expect((await press(`/web/done/friend?code=${code}`)).status).toBe(409)
  expect(await left()).toBe(100)
  expect(await statusOf(orderId)).toBe(STATUS.unpaid)
})

test('aligners have purses of their own unless their series combines treatments, and are not paid with others', async () => {
  const sheetFor = (orderType: OrderType, fullCycle?: boolean) => {
    const order = newOrder(backend, 'c4', orderType, 'u4')
    order.info = { fullCycle }
    return newSheet(backend, { orderId: order.orderId, clinicId: 'c4', price: 20000 }).payInfoId
  }
  const setting = async (id: number) => (await clinic.post(`clinic/checkPayInfo?payInfoId=${id}`)).data
  const aligners = sheetFor(PRODUCT.aligner)
  const child = sheetFor(PRODUCT.child)
  expect(await setting(aligners)).toMatchObject({ tayuvon: true, amount: 20000, isQuota: false })
  expect(await setting(child)).toMatchObject({ tayuvon: false, amount: 10000, isQuota: true })
  expect(await setting(sheetFor(PRODUCT.aligner, true))).toMatchObject({ tayuvon: false })
  const merge = { payInfoIds: [aligners, child], type: 1 }
  expect((await clinic.post('order-pay-info/mergePay', merge)).message).toBe('不同公司的订单不能合并支付')
})

test('a clinic proves itself for special invoices, and gets one once it has paid', async () => {
  const tenant = (path: string, body = {}) =>
    ask(backend, `POST /tenant-api/invoiceAuth/${path}`, { token: clinic.token, body })
  const form = {
    name: '丁门诊',
    taxNo: '91AB12',
    address: '示例路4号',
    telephone: '0571',
    bank: '示例银行',
    account: '62',
  }
  expect((await tenant('authInfo')).data).toBe(null)
  expect((await tenant('submit', { ...form, account: '' })).code).toBe(500)
  await tenant('submit', form)
  expect((await tenant('submit', form)).code).toBe(500)
  backend.lab.decideInvoiceAuth('c4', false)
  expect((await tenant('authStatus')).data).toMatchObject({ status: 2 })
  await tenant('submit', form)
  backend.lab.decideInvoiceAuth('c4', true)
  expect((await tenant('authInfo')).data).toMatchObject({ ...form, status: 1 })

  const orderId = await clinic.sendDenture()
  const { data: payId } = await clinic.saveDenture(orderId, { invoicing: true, invoiceType: 1 })
  const invoices = async () => (await clinic.post('order-pay-info/invoiceDetail', { payId })).data
  expect(await invoices()).toBeNull()
  backend.lab.receivePayment(payId, 2)
  const [{ url }] = await invoices()
  expect((await backend.fetch(new Request(url))).headers.get('content-type')).toBe('application/pdf')
})
