import { expect, test } from 'vitest'
import type { OrderType } from '@/domain/products'
import { mostOf, treatmentOffers } from '@/routes/order/invisiblePages/detail/cycle/placeOrder/treatmentOffer'

const names = { 1: '隐形正畸', 7: '活动矫治器', 8: '儿童早矫' }
const treatment = (orderType: OrderType, surplus: number, isTreatment = false) => ({ orderType, surplus, isTreatment })

test.each([
  [treatment(1, 1, true), true, true, []],
  [treatment(1, 1), true, false, []],
  [treatment(7, 1, true), true, false, []],
  [treatment(7, 1), false, true, ['存在治疗未发货的活动矫治器，暂时无法下单']],
  [treatment(8, 0), false, true, ['儿童早矫已全部生产，暂无可制作数量']],
])('a treatment can be ordered as long as there is some left of it: %o', (one, applianceFinish, isOff, notes) => {
  expect(treatmentOffers([one], { applianceFinish }, names)).toMatchObject([{ isOff, notes }])
})

test('products share what is left of their treatment', () => {
  const [three, none] = [{ num: 3 }, { num: 0 }]
  expect(mostOf(none, [three, none], 5)).toBe(2)
  expect(mostOf(three, [three, none], 5)).toBe(5)
  expect(mostOf(none, [three, none], 2)).toBe(0)
})
