import { expect, test } from 'vitest'
import { type Movement, ledgerEntry, paidOrderAddress } from '@/domain/pay/fundRecords'

const names = { 1: '隐形正畸', 2: '固定义齿' }
const moved = { amount: 1280, availableAmount: 8240.5, createTime: '2026-12-28 16:04:11' }
const denture = { orderType: 2, payOrderType: 5, orderId: '26122893', patientName: '测试患者乙' }

/** What moved, and what the row says: mark, its colour, title, who and what, amount and its colour. */
const rows: [string, 'balance' | 'quota', Partial<Movement>, string, string | undefined][] = [
  [
    'an order that was paid',
    'balance',
    { ...denture, type: 1, doctorName: '测试医生乙' },
    ' green | 固定义齿　测试患者乙 | 测试医生乙　支出 | -1280.00 black',
    '/order/detail/index?orderId=26122893&type=balance',
  ],
  [
    'a refund',
    'balance',
    { ...denture, orderType: 1, type: 3 },
    ' green | 隐形正畸　测试患者乙 | 退款 | +1280.00 red',
    '/order/invisiblePages/detail/detail?orderId=26122893&type=balance',
  ],
  ['money paid in', 'balance', { type: 2 }, '充 red |  | 充值 | +1280.00 red', undefined],
  ['money paid out', 'balance', { type: 4 }, '提 red |  | 提现 | -1280.00 black', undefined],
  [
    'several orders at once',
    'balance',
    { type: 1, payOrderType: 11, orderId: '7' },
    '合 green | 合并支付 | 支出 | -1280.00 black',
    undefined,
  ],
  [
    'goods of the shop',
    'quota',
    { type: 1, payOrderType: 20, orderId: 'S7' },
    '商 green | 商城订单 | 支出 | -1280.00 black',
    '/shoppingMall/orderDetail?orderNo=S7',
  ],
  [
    'goods whose order is not told',
    'balance',
    { type: 1, payOrderType: 20 },
    '商 green | 商城订单 | 支出 | -1280.00 black',
    undefined,
  ],
  ['a repayment', 'quota', { type: 2 }, '还 red |  | 还款 | +1280.00 red', undefined],
]

test.each(rows)('%s stands in the ledger', (_, purse, change, text, address) => {
  const movement = { type: 1, ...moved, ...change }
  const { mark, red, title = '', text: what, amount, due } = ledgerEntry(movement, purse, names)
  expect([`${mark} ${red ? 'red' : 'green'}`, title, what, `${amount} ${due ? 'red' : 'black'}`].join(' | ')).toBe(text)
  expect(movement.orderId && paidOrderAddress(movement, purse)).toBe(address)
})
