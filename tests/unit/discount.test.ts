import { describe, expect, test } from 'vitest'
import type { Bill } from '@/domain/pay/bill'
import { type Choice, type Offer, bestCoupon, dropCoupon, nextChoice } from '@/domain/pay/discount'
import type { Coupon } from '@/domain/pay/records'

const coupon = (id: number, discountValue: number, more: Partial<Coupon> = {}): Coupon => ({
  id,
  discountValue,
  ...more,
})

describe('the best coupon', () => {
  const values = [50, 150, 80, 120].map((value, index) => coupon(index, value))
  const end = '2026-06-01 00:00:00'
  test.each<[string, Coupon[], number, number | undefined]>([
    ['is the smallest that covers everything', values, 10000, 3],
    ['is the largest where none does', values, 20000, 1],
    ['ends before others of its worth', [coupon(1, 120), coupon(2, 120, { endTime: end })], 10000, 2],
    [
      'was received before others that end with it',
      [
        coupon(1, 120, { endTime: end, receiveTime: '2026-05-02 00:00:00' }),
        coupon(2, 120, { endTime: end, createTime: '2026-05-01 00:00:00' }),
      ],
      10000,
      2,
    ],
    ['has the smallest id of its equals', [coupon(12, 50), coupon(9, 50)], 10000, 9],
    ['is none of none', [], 10000, undefined],
  ])('%s', (_, coupons, target, id) => {
    expect(bestCoupon(coupons, target)?.id).toBe(id)
  })
})

const rule: Choice = { discount: null, by: 'rule' }
const user = (discount: Choice['discount']): Choice => ({ discount, by: 'user' })

interface Given extends Partial<Omit<Offer, 'bill'>> {
  bill?: Partial<Bill>
}

function offer({ bill, ...given }: Given): Offer {
  const nothing = { total: 0, taken: 0, platform: 0, deposit: 0, promotion: 0, expert: 0, express: 0, equity: 0 }
  return { usable: [], unusable: [], firstInstalment: false, ...given, bill: { ...nothing, total: 100000, ...bill } }
}

const fifty = coupon(1, 50, { conditionAmount: 500 })
const forInstalments = coupon(2, 30, { period: true })

test.each<[string, Choice, Given, number | 'clinic' | null, Choice['by']]>([
  ['a discount worth as much as the coupon', rule, { clinic: 9.5, usable: [fifty] }, 'clinic', 'rule'],
  ['a coupon worth more', rule, { clinic: 9.6, usable: [fifty] }, 1, 'rule'],
  ['a discount that takes nothing off', rule, { clinic: 10 }, null, 'rule'],
  [
    'a coupon that covers the deposit too',
    rule,
    { usable: [coupon(4, 1100), coupon(5, 1300)], bill: { deposit: 30000 } },
    5,
    'rule',
  ],
  [
    'a better coupon than before',
    { discount: { coupon: fifty }, by: 'rule' },
    { usable: [fifty, coupon(3, 80)] },
    3,
    'rule',
  ],
  ["the user's coupon", user({ coupon: fifty }), { clinic: 9, usable: [fifty, coupon(3, 80)] }, 1, 'user'],
  ["the user's coupon that waits on this very pay sheet", user({ coupon: fifty }), { unusable: [fifty] }, 1, 'user'],
  ['no discount, as the user wants it', user(null), { clinic: 9, usable: [fifty] }, null, 'user'],
  ["a choice anew when the user's coupon is gone", user({ coupon: coupon(8, 90) }), { usable: [fifty] }, 1, 'rule'],
  [
    "the clinic's discount when the total misses the coupon's threshold",
    user({ coupon: fifty }),
    { clinic: 9.5, unusable: [fifty], bill: { total: 49999 } },
    'clinic',
    'user',
  ],
  ['none beside a discount of the platform', rule, { clinic: 9, usable: [fifty], bill: { taken: 100 } }, null, 'rule'],
  ['the saved coupon beside it', user({ coupon: fifty }), { usable: [fifty], bill: { platform: 100 } }, 1, 'user'],
  ['none beside a promotion', rule, { clinic: 9, usable: [fifty], bill: { promotion: 100 } }, null, 'rule'],
  [
    "the clinic's discount on a first instalment that no coupon suits",
    user({ coupon: fifty }),
    { clinic: 9.5, usable: [fifty], firstInstalment: true },
    'clinic',
    'rule',
  ],
  [
    "a coupon that suits it in place of the user's, which does not",
    user({ coupon: fifty }),
    { usable: [forInstalments], unusable: [fifty], firstInstalment: true },
    2,
    'rule',
  ],
  ['the coupon that suits it', rule, { usable: [fifty, forInstalments], firstInstalment: true }, 2, 'rule'],
])('%s', (_, now, given, chosen, by) => {
  const next = nextChoice(now, offer(given))
  const { discount } = next
  expect(discount && ('coupon' in discount ? discount.coupon.id : 'clinic')).toBe(chosen)
  expect(next.by).toBe(by)
})

test("a coupon that is refused gives way to the clinic's discount, if there is one", () => {
  const now = user({ coupon: fifty })
  expect(dropCoupon(now, offer({ clinic: 9.5 }))).toEqual(user({ tenths: 9.5 }))
  expect(dropCoupon(now, offer({}))).toEqual(user(null))
})
