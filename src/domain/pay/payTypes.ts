import type { Texts } from '@/utils/tableTypes'

/** Pay type to its text; 5 and 6 are paid in part from the balance. */
export const PAY_TYPE_TEXT: Texts = {
  0: '支付宝',
  1: '微信',
  2: '对公支付',
  3: '账期支付',
  4: '余额支付',
  5: '余额;支付宝',
  6: '余额;微信',
}
