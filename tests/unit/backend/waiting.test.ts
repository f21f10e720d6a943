// @vitest-environment node
import { expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import { latest } from '../../../backend/core/orders'
import { showRoughPlan } from '../../../backend/core/plans'
import { pay } from '../../../backend/core/payments'
import { clinicOf } from './payOrder'

test('only designs that need an answer wait, and the home tab counts them as their list does', async () => {
  const backend = createBackend()
  const { post } = clinicOf(backend)
  const listed = async () => (await post('order/list4ProgramV2', { orderTypes: [1] })).data.list
  const [{ orderId, programs }] = await listed()
  expect(programs).toHaveLength(1)
  expect((await post('home/content/v1')).data.orderShow.orderProgramWaitConfirm).toBe(1)

  const order = backend.state.orders.find((one) => one.orderId === orderId)!
  showRoughPlan(latest(backend, order))
  expect(await listed()).toBeNull()
})

test('a reminder comes on its day and ends with the next order', async () => {
  const backend = createBackend()
  const { post } = clinicOf(backend)
  const reminders = async () => (await post('order-notify/page', { pageNum: 1, pageSize: 10, status: 2 })).data.list
  const [{ orderId, stageId, patientName }, ...others] = await reminders()
  expect([patientName, others]).toEqual(['示例患者戊', []])

  pay(
    backend,
    backend.state.sheets.find((sheet) => sheet.orderId === orderId && !sheet.paid)!,
    { payType: 0 },
  )
  const addressId = backend.state.addresses.find(({ clinicId }) => clinicId === 'c4')!.id
  const remindDate = backend.clock.date(100 * 24 * 3600_000)
  await post('stealth-place-order/placeOrder', { orderId, stageId, addressId, begin: 6, end: 20, remindDate })
  expect(await reminders()).toBeNull()
  backend.clock.advance(101 * 24 * 3600_000)
  expect(await reminders()).toMatchObject([{ orderId }])
})
