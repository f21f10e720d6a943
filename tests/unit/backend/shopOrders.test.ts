// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { clinicOf } from './payOrder'

let backend: Backend
let clinic: ReturnType<typeof clinicOf>

beforeEach(() => {
  backend = createBackend()
  backend.reset('2027-05-06 10:30:00')
  clinic = clinicOf(backend)
})

/** Goods at ￥12.50 with a service at ￥3.00 for each piece, and a coupon of ￥5.00. */
function shopping() {
  const { state } = backend
  const [product] = state.goods
  const [spec] = product.specs
  Object.assign(spec, { price: 1250, stock: 3, makes: [{ id: 7, name: '刻字', price: 300, perPiece: true }] })
  state.couponOffers = [{ id: 1, value: 500, from: 3000, suitType: '20', period: false, total: 0, limit: 1 }]
  const receiveTime = backend.clock.text()
  state.clinicCoupons = [{ id: 2, clinicId: 'c4', userId: 'u4', offerId: 1, receiveTime }]
  const addressId = state.addresses.find(({ clinicId }) => clinicId === 'c4')!.id
  const orderDetailParams = [{ productId: product.productId, specId: spec.id, num: 2, makeParams: [{ makeId: 7 }] }]
  const order = { addressId, orderDetailParams, couponId: 2, totalAmount: 31, paymentAmount: 26 }
  const stockLeft = async () =>
    (await clinic.post('product/app/order/check-stock', [{ ...orderDetailParams[0], num: 99 }])).data.details[0]
      .usableStock
  return { order, stockLeft }
}

test('an order keeps its goods and its coupon until it is cancelled or runs out of time', async () => {
  const { order, stockLeft } = shopping()
  for (const end of ['cancelled', 'late']) {
    const { orderId, orderNo } = (await clinic.post('product/app/order/create', order)).data
    expect(await stockLeft()).toBe(1)
    expect((await clinic.post('product/app/order/create', order)).message).toBe('存在库存不足或已下架商品')
    if (end === 'late') backend.clock.advance(25 * 3600_000)
    else await clinic.post('product/update-order-status', { orderId, remark: '其他' })
    expect((await clinic.post(`product/app/find-order/${orderNo}`)).data.status).toBe(6)
    expect(await stockLeft()).toBe(3)
    const { data } = await clinic.post('product/mall-order-coupon', { totalAmount: 31 })
    expect(data.availableCount).toBe(1)
  }
})

test.each([
  ['another price', { totalAmount: 30 }, 39702],
  ['a coupon that is not the clinic’s', { couponId: 9 }, 39700],
])('an order that was shown %s is not taken', async (_, wrong, code) => {
  const { order } = shopping()
  expect((await clinic.post('product/app/order/create', { ...order, ...wrong })).code).toBe(code)
  expect((await clinic.post('product/app/order/create', order)).code).toBe(200)
})

test('what another order has taken out of the cart, or a colleague, is not ordered from there again', async () => {
  const { order } = shopping()
  const { specId } = order.orderDetailParams[0]
  backend.state.goods[0].specs[0].stock = 9
  backend.state.cartLines = [{ cartId: 7, clinicId: 'c4', specId, num: 2, makes: [] }]
  const fromCart = { ...order, orderDetailParams: [{ ...order.orderDetailParams[0], cartId: 7 }] }
  const create = async () => (await clinic.post('product/app/order/create', fromCart)).message
  expect([await create(), await create()]).toEqual([expect.not.stringContaining('购物车'), '购物车已变更'])
})
