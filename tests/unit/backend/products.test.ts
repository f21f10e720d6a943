// @vitest-environment node
import { expect, it } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import { latest, move, newOrder, openStage, statusOf } from '../../../backend/core/orders'
import { decide } from '../../../backend/core/plans'
import { pay } from '../../../backend/core/payments'
import { newSheet } from '../../../backend/core/sheets'

const design = ['通过', '设计', '送审', '医生通过', '排产', '发货']

it.each<[OrderType, string[]]>([
  [3, ['通过', '排产', '发货']],
  [5, ['通过', '排产', '发货']],
  [7, design],
  [8, ['通过', '待设计', '设计中', '送审', '医生通过', '提供方案', '付款', '排产', '发货']],
  [9, design],
])('an order of type %d goes from its data to the parcel', (orderType, steps) => {
  const backend = createBackend()
  backend.reset()
  const order = newOrder(backend, 'c3', orderType)
  const { orderId, clinicId } = order
  move(latest(backend, order), STATUS.submitted)
  for (const step of steps) {
    const plan = backend.state.plans.at(-1)
    if (step === '医生通过') decide(backend, plan!.id, true)
    else if (step === '付款')
      pay(backend, newSheet(backend, { kind: 1, orderId, clinicId, planId: plan!.id }), { payType: 0 })
    else backend.lab.step(orderId, step)
  }
  expect(statusOf(order)).toBe(STATUS.shipped)
})

it('a guide that its dentist reviews on a computer gets an answer on the desk', () => {
  const backend = createBackend()
  backend.reset()
  const order = backend.state.orders.find(({ orderType }) => orderType === PRODUCT.bracketGuide)!
  order.stages[0].diagnosis!.orderProperty = JSON.stringify({ attrType: 'a-1' })
  const steps = ['重新设计', '送审', '医生要求修改', '重新设计', '送审', '医生通过', '排产']
  for (const step of steps) backend.lab.step(order.orderId, step)
  expect(statusOf(order)).toBe(STATUS.producing)
})

it.each([
  ['a restart', PRODUCT.child, '阶段重启1'],
  ['a product that the plan of a whole treatment includes', PRODUCT.aligner, '初诊阶段'],
])('a child gets %s without a bill', (_, orderType, name) => {
  const backend = createBackend()
  backend.reset()
  const order = newOrder(backend, 'c3', orderType)
  openStage(latest(backend, order), name, STATUS.submitted, { orderType: PRODUCT.child })
  for (const step of ['通过', '待设计', '设计中', '送审']) backend.lab.step(order.orderId, step)
  const plan = backend.state.plans.at(-1)!
  decide(backend, plan.id, true)
  expect(() => backend.lab.step(order.orderId, '提供方案')).toThrow()
  backend.lab.step(order.orderId, '排产')
  expect([statusOf(order), plan.price]).toEqual([STATUS.producing, 0])
})
