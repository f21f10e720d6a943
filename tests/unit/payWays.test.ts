import { expect, test } from 'vitest'
import { type Means, type PayPlace, keepWays, payTypeOf, payWays, tapWay } from '@/domain/pay/payWays'

const [balance, alipay, wechat, quota, transfer, friend] = [4, 0, 1, 3, 2, 7]
const now = '2026-05-06 10:30:00'
const setting: Means = { isBalance: true, amount: 30, isQuota: true, quotaAmount: 200, isSetPwd: true }

/** The rows as the page shows them; what cannot be chosen stands in brackets. */
const offers: [string, PayPlace, Means | undefined, due: number, chosen: number[], string][] = [
  ['enough of everything', 'order', setting, 3000, [balance], '4 0 1 3 2 7'],
  ['a short balance', 'order', setting, 10000, [], '4 0 1 3 2 7'],
  ['a short balance that is chosen', 'order', setting, 10000, [balance, alipay], '4 0 1 [3] [2] 7'],
  ['little credit', 'order', { ...setting, quotaAmount: 99.99 }, 10000, [], '4 0 1 [3] 2 7'],
  ['no balance, no right to credit', 'order', { ...setting, amount: 0, isQuota: false }, 10000, [], '0 1 2 7'],
  ['nothing said of credit', 'order', { isBalance: true, amount: 30 }, 3000, [], '4 0 1 2 7'],
  ['a balance that other payments hold', 'order', { ...setting, amount: 0, frozen: 40000 }, 100, [], '[4] 0 1 3 2 7'],
  ['no right to the balance', 'order', { ...setting, isBalance: false }, 100, [], '0 1 3 2 7'],
  ['several orders and a short balance', 'merged', setting, 3001, [], '[4] 0 1 3 2 7'],
  ['goods of the shop', 'shop', setting, 3000, [], '4 0 1 3 2'],
  ["the clinic's own funds", 'fund', undefined, 0, [], '0 1 2'],
  ['a company without a bank account', 'order', { ...setting, noTransfer: true }, 3000, [], '4 0 1 3 7'],
  ['before it is known how the clinic may pay', 'order', undefined, 0, [], '0 1 [3] 2 7'],
  [
    'a lock that holds and one that has ended',
    'order',
    {
      ...setting,
      ...{ isBalanceLocked: true, isBalanceLockedTime: '2026-05-06 10:30:01' },
      ...{ isQuotaLocked: true, isQuotaLockedTime: '2026-05-06 10:29:59' },
    },
    100,
    [],
    '[4] 0 1 3 2 7',
  ],
]

test.each(offers)('ways to pay with %s', (_, place, offered, due, chosen, rows) => {
  const ways = payWays(place, offered, due, chosen, now)
  expect(ways.map(({ type, disabled }) => (disabled ? `[${type}]` : type)).join(' ')).toBe(rows)
})

test('a provider is told with what the balance leaves to pay', () => {
  const texts = payWays('order', setting, 10010, [balance, wechat], now).map(({ text }) => text)
  expect(texts.slice(0, 4)).toEqual([
    '余额支付（余额：30.00元）',
    '支付宝支付',
    '微信支付（支付70.10元）',
    '账期支付（剩余额度：200.00元）',
  ])
})

const taps: [string, due: number, taps: number[], chosen: number[], payType?: number][] = [
  ['one way at a time', 3000, [balance, alipay], [alipay], 0],
  ['a second tap takes it back', 3000, [quota, quota], []],
  ['a short balance with a provider', 10000, [balance, alipay], [balance, alipay], 5],
  ['the other provider instead', 10000, [balance, alipay, wechat], [balance, wechat], 6],
  ['the balance goes again', 10000, [balance, wechat, balance], [wechat], 1],
  ['a friend pays all', 10000, [balance, alipay, friend], [friend], 7],
  ['a transfer beside a short balance is no way', 10000, [balance, transfer], [balance], 4],
  ['the balance after a provider stands alone', 10000, [alipay, balance], [balance], 4],
]

test.each(taps)('%s', (_, due, types, expected, payType) => {
  const isShort = due > 3000
  const chosen = types.reduce<number[]>(
    (before, type) => tapWay(payWays('order', setting, due, before, now), type, before, isShort),
    [],
  )
  expect(chosen).toEqual(expected)
  expect(payTypeOf(chosen)).toBe(payType)
})

test('a choice gives way to new answers', () => {
  const both = [balance, alipay]
  const filled = { ...setting, amount: 100 }
  expect(keepWays(payWays('order', filled, 10000, both, now), both, false)).toEqual([balance])
  const locked = { ...setting, isBalanceLocked: true, isBalanceLockedTime: '2026-05-06 11:00:00' }
  expect(keepWays(payWays('order', locked, 10000, both, now), both, true)).toEqual([alipay])
})
