import { expect, it } from 'vitest'
import { conditionText, validityText } from '@/domain/pay/couponTexts'
import { isTakeable, leftText } from '@/routes/components/receiveCoupon/offer'

it.each([
  [{ count: 0, sendCount: 5, perCount: 2 }, '不限量', true],
  [{ count: 0, sendCount: 5, perCount: 0 }, '不限量', true],
  [{ count: 100, sendCount: 100, perCount: 2 }, '0张', false],
  [{ count: 100, sendCount: 99, perCount: 2, receiveNum: 2 }, '1张', false],
  [{ count: 100, sendCount: 99, perCount: 2, receiveNum: 1 }, '1张', true],
])('of an offer %o there are %s', (offer, left, takeable) => {
  expect([leftText({ id: 1, discountValue: 5, ...offer }), isTakeable({ id: 1, discountValue: 5, ...offer })]).toEqual([
    left,
    takeable,
  ])
})

const dates = { startTime: '2027-01-01 00:00:00', endTime: '2027-03-31 23:59:59' }
it.each([
  [0, '有效期：长期有效'],
  [1, '有效期：2027-01-01~2027-03-31'],
  [2, '有效期至：2027-03-31'],
  [3, '-'],
])('a coupon of validity %i holds: %s', (expireType, text) => {
  expect(validityText({ expireType, ...dates })).toBe(text)
})

it.each([
  [undefined, '无门槛'],
  [0, '无门槛'],
  [300, '满300可用'],
])('from a total of %s: %s', (conditionAmount, text) => expect(conditionText({ conditionAmount })).toBe(text))
