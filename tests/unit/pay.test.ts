import { expect, test } from 'vitest'
import { type Bill, type Discount, type Points, pointsEarned, settle, totalOf } from '@/domain/pay/bill'
import { areaFee } from '@/domain/pay/expressFee'
import { type Production, termsOf } from '@/domain/pay/planTerms'
import type { AreaFees, PayRecord } from '@/domain/pay/records'
import { PRODUCT } from '@/domain/products'

const coupon = (discountValue: number): Discount => ({ coupon: { id: 1, discountValue } })
const points = (available: number, worth: number, used = true): Points => ({ available, worth, used })

const bills: [string, Partial<Bill>, Discount, Points | undefined, Partial<ReturnType<typeof settle>>][] = [
  ['a clinic discount', { total: 20000 }, { tenths: 9.5 }, undefined, { discount: 1000, payable: 19000 }],
  [
    'a coupon above the total, which leaves the deposit',
    { total: 10000, deposit: 3000, express: 1200 },
    coupon(200),
    undefined,
    { discount: 7000, payable: 4200, reduced: 0, invoice: false },
  ],
  [
    'points that are worth less than a cent',
    { total: 555 },
    null,
    points(1234, 0.001),
    { points: { num: 1230, amount: 123 }, payable: 432 },
  ],
  [
    'points for all but the parcel',
    { total: 1000, express: 1200 },
    null,
    points(1234, 0.01),
    { points: { num: 1000, amount: 1000 }, payable: 1200, invoice: false },
  ],
  [
    'points that are offered only',
    { total: 1000, express: 1200 },
    null,
    points(1234, 0.01, false),
    { points: { num: 1000, amount: 1000 }, payable: 2200, reduced: 0, invoice: true },
  ],
  [
    'points of several cents each',
    { total: 11 },
    null,
    points(9, 0.05),
    { points: { num: 2, amount: 10 }, payable: 1 },
  ],
  [
    'a discount that the price has lost already',
    { total: 10000, taken: 2000 },
    null,
    undefined,
    { shownTotal: 12000, payable: 10000, reduced: 2000 },
  ],
  [
    'a plan with a coupon',
    { total: 1000000, express: areaFee({ isStealth: true, stealthFee: 12, stealthPostFree: 500 }, 1, 1000000).fee },
    coupon(800),
    undefined,
    { payable: 920000 },
  ],
  ['its first instalment', { total: 300000 }, { tenths: 9.5 }, undefined, { payable: 285000 }],
  ['a denture with a coupon', { total: 67800, express: 1200 }, coupon(50), undefined, { payable: 64000 }],
  [
    'a denture with discount and points',
    { total: 67800, express: 1200 },
    { tenths: 9.5 },
    points(1000, 0.01),
    { payable: 64610, reduced: 4390 },
  ],
  ['goods', { total: 3100 }, coupon(5), undefined, { shownTotal: 3100, payable: 2600 }],
  ['goods for less than a coupon', { total: 3000 }, coupon(50), undefined, { discount: 3000, payable: 0 }],
  [
    'everything at once',
    { total: 100000, platform: 5000, promotion: 2000, expert: 3000, equity: 9950 },
    null,
    undefined,
    { payable: 99950, reduced: 10000 },
  ],
]

test.each(bills)('%s', (_, bill, discount, available, expected) => {
  expect(settle(bill, discount, available)).toMatchObject(expected)
})

test('points are earned for whole yuan, none for the deposit', () => {
  expect(pointsEarned(settle({ total: 13099, deposit: 3000 }), 3000, 1.5)).toBe(150)
})

const instalments: PayRecord = { isSeparate: true, price: 10000, firstAmount: 3000, finalAmount: 7500 }
test.each<[string, PayRecord, string | undefined, ReturnType<typeof termsOf>, number]>([
  ['paid whole', { price: 10000 }, undefined, { pays: 'whole', choice: false, produces: true }, 1000000],
  ['a choice', instalments, undefined, { pays: 'whole', choice: true, produces: true }, 1000000],
  [
    'a choice whose price only the plan tells',
    { ...instalments, price: undefined, programInfo: { processFee: 10000 } },
    undefined,
    { pays: 'whole', choice: true, produces: true },
    1000000,
  ],
  [
    'the first instalment, without aligners',
    { ...instalments, period: true, signFinish: false, programInfo: { urgentFee: 200 } },
    undefined,
    { pays: 'first', choice: true, produces: false },
    320000,
  ],
  [
    'the last one, for an action that waits',
    { ...instalments, period: true, payFlag: 1 },
    'restart',
    { pays: 'final', choice: false, produces: false },
    750000,
  ],
  [
    'no instalments for a small price',
    { ...instalments, price: 2000, signFinish: false },
    undefined,
    { pays: 'whole', choice: false, produces: true },
    200000,
  ],
])('the terms of a plan: %s', (_, record, actionValue, terms, total) => {
  expect(termsOf(record, actionValue)).toEqual(terms)
  expect(totalOf('invisibleOrder', record, terms)).toBe(total)
})

test('a restart pays for the aligners that it does not include', () => {
  const record: PayRecord = {
    ...{ price: 500, activePrice: 80, tyButtonAmount: 30, jawPositionAmount: 20 },
    orderInfo: { orderId: '5', orderType: PRODUCT.aligner, stageName: '阶段重启1' },
    product: { applianceType: 1 },
  }
  const production: Production = { begin: 0, end: 20, diffNum: 3, remark: '', remindDate: '', produceUrgent: false }
  const total = (more: PayRecord, picked: Production | undefined = production) =>
    totalOf('invisibleOrder', { ...record, ...more }, termsOf(record), picked)
  expect(total({})).toBe(74000)
  expect(total({ payInfoId: 7, produceInfo: '{"end":20}' })).toBe(50000)
  expect(total({ payInfoId: 7, produceInfo: '{"end":10}' })).toBe(29000)
  expect(total({ payInfoId: 7, produceInfo: '{"end":10}', product: { applianceType: 2 } })).toBe(50000)
  expect(total({ payInfoId: 7, produceInfo: '{"end":10}', product: undefined })).toBe(50000)
})

test('an additional production costs its parts until its amount is fixed', () => {
  const produceInfo = { activeAPrice: 100, activePrice: 200, retainerPrice: 50.5, templatePrice: 10 }
  const total = (record: PayRecord) => totalOf('additionalProduction', record, termsOf(record))
  expect([total({ produceInfo }), total({ produceInfo, payAmount: 99 }), total({ payAmount: 99 })]).toEqual([
    36050, 9900, 0,
  ])
})

test.each<[AreaFees | undefined, number, [number, number]]>([
  [{ dentureFee: 12, isDenture: true, denturePostFree: 500 }, 49999, [1200, 50000]],
  [{ dentureFee: 12, isDenture: true, denturePostFree: 500 }, 50000, [0, 50000]],
  [{ dentureFee: 12, isDenture: 1, denturePostFree: 500 }, 49999, [1200, 50000]],
  [{ dentureFee: 12, isDenture: true, denturePostFree: 0 }, 100, [0, 0]],
  [{ dentureFee: 12, isDenture: true }, 50000, [1200, 0]],
  [{ dentureFee: 12, isDenture: false, denturePostFree: 500 }, 50000, [1200, 0]],
  [{ dentureFee: 12, denturePostFree: 500 }, 100, [0, 0]],
  [undefined, 100, [0, 0]],
])('parcels by %o at %i', (area, basis, [fee, freeFrom]) => {
  expect(areaFee(area, 2, basis)).toEqual({ fee, freeFrom })
})
