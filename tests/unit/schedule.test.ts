import { expect, it } from 'vitest'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import {
  cycleStageFormat,
  filterByStatus,
  firstStepPayment,
  getDesignInfo,
  groupPlaceOrderData,
  groupReviewData,
  ofPlansWith,
  renderAccessoryText,
} from '@/domain/schedule'

const event = (status: number, time: string, remark: object = {}) => ({
  status,
  createTime: `2024-05-02 ${time}`,
  remark,
})

it('shows the creation of the order below the payments of its first stage', () => {
  const payments = [event(STATUS.unpaid, '10:00:00'), event(STATUS.paid, '09:00:00')]
  const events = [payments[0], event(STATUS.planPassed, '09:30:00'), payments[1]]
  const statuses = [STATUS.unpaid, STATUS.paid]
  const stages = [{ id: 2 }, { id: 1 }]
  expect(filterByStatus(events, statuses)).toEqual(payments)
  expect(firstStepPayment(events, statuses, '', stages, { id: 2 })).toEqual(payments)
  expect(firstStepPayment(events, statuses, '', stages, { id: 1 })).toEqual([
    ...payments,
    { status: 'orderCreated', createTime: '2024-05-02 09:00:00' },
  ])
  expect(firstStepPayment(events, [99], '', stages, { id: 1 })).toEqual([])
})

it('takes the fallback statuses only without a primary one', () => {
  const events = [event(1, '10:00:00'), event(2, '09:00:00')]
  expect(getDesignInfo(events, [1], [2])).toEqual([events[0]])
  expect(getDesignInfo(events, [3], [2])).toEqual([events[1]])
})

it('groups events by plan and tells of a defective model before its first event', () => {
  const defective = event(5, '10:00:00', { programId: 'b', modelQcResult: 2, qcResult: 1, qcStatus: 0 })
  const later = event(5, '09:00:00', { programId: 'b', modelQcResult: 2 })
  const other = event(5, '09:59:00', { programId: 'a' })
  const newest = event(5, '11:00:00', { programId: 'b' })
  const check = {
    isModelQc: true,
    createTime: '2024-05-02 10:00:01',
    remark: { defectList: [], modelQcResult: 2, qcResult: 1, qcStatus: 0, programId: 'b' },
  }
  expect(groupReviewData([newest, defective, other, later], [5])).toEqual([[newest, check, defective, later], [other]])
})

it('takes the events of those plans that were laid before the dentist', () => {
  const ofPlan = (programId: string | undefined, status: number) => event(status, '10:00:00', { programId })
  const { planToReview, planPassed, planToChange } = STATUS
  const events = [
    ofPlan('a', planToChange),
    ofPlan('b', planPassed),
    ofPlan('a', planToReview),
    ofPlan(undefined, planToReview),
    ofPlan(undefined, planPassed),
  ]
  expect(ofPlansWith(planToReview, events, [planToReview, planPassed, planToChange])).toEqual([events[0], events[2]])
})

it('shows the batch with the latest steps first', () => {
  const events = [10, 30, 20].map((end) => event(7, '10:00:00', { produceId: end, end }))
  expect(groupPlaceOrderData(events, [7])).toEqual([[events[1]], [events[2]], [events[0]]])
})

it('lists the treatments of a full-cycle case, newest first, and leaves the answer as it was', () => {
  // Ids may come as texts.
  const stage = (stageId: number, name: string) => ({ stageId: String(stageId), name })
  const orders = [
    { orderType: PRODUCT.aligner, name: '', stealthStage: [stage(1, 'S')] },
    {
      orderType: PRODUCT.appliance,
      name: 'B',
      applianceProduct: [{ productName: 'P', applianceStage: [stage(2, 'S1'), stage(3, 'S2')] }],
    },
  ]
  const before = structuredClone(orders)
  const names = cycleStageFormat(orders, { 1: '隐形正畸' }).map(({ name, list }) => [
    name,
    ...list.map(({ merName, id }) => [id, merName]),
  ])
  expect(names).toEqual([
    ['B', [3, 'P-S2'], [2, 'P-S1']],
    ['隐形正畸', [1, 'S']],
  ])
  expect(orders).toEqual(before)
})

it('writes accessories', () => {
  const accessoryList = [{ name: 'X', num: 2 }]
  expect(renderAccessoryText({ accessoryList })).toBe('（配件：X×2）')
  expect(renderAccessoryText({ accessoryList, accessoryNewList: [{ name: 'Y', num: 1 }] })).toBe(
    '（配件：X×2）（新增配件：Y×1）',
  )
  expect(renderAccessoryText()).toBe('')
})
