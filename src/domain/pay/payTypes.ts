import type { Texts } from '@/utils/tableTypes'

/** Ways to pay, as the back-end counts them; the last two take from the balance what it holds. */
export const PAY = {
  alipay: 0,
  wechat: 1,
  transfer: 2,
  quota: 3,
  balance: 4,
  friend: 7,
  balanceAndAlipay: 5,
  balanceAndWechat: 6,
} as const

export const PAY_TYPE_TEXT: Texts = {
  0: '支付宝',
  1: '微信',
  2: '对公支付',
  3: '账期支付',
  4: '余额支付',
  5: '余额;支付宝',
  6: '余额;微信',
  7: '找人代付',
}
