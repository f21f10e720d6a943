import { productOf } from '@/domain/products'
import { toCents, yuanText } from '@/utils/money'
import type { Texts } from '@/utils/tableTypes'
import type { Id } from '@/utils/values'

/** What moved a balance. */
const rechargeTypeText: Texts = { 1: '支出', 2: '充值', 3: '退款', 4: '提现' }
export const rechargeStatusText: Texts = { 1: '待支付', 2: '已支付' }

/** What moved a credit quota. */
const repayTypeText: Texts = { 1: '支出', 2: '还款', 3: '退款' }
export const repayStatusText: Texts = { 1: '暂未还款', 2: '正常还款', 3: '逾期还款', 4: '逾期暂未还款' }

export const RECHARGE_UNPAID = 1
export const RECHARGE_PAID = 2
/** In time or too late. */
export const REPAYMENT_UNPAID: readonly number[] = [1, 4]

const [SPENT, PAID_IN, REFUNDED, PAID_OUT] = [1, 2, 3, 4]
const [MERGED, SHOP] = [11, 20]

/** A movement of a clinic's balance or quota, in yuan. */
export interface Movement {
  type: number
  orderType?: number
  payOrderType?: number
  orderId?: Id
  patientName?: string
  doctorName?: string
  amount: number
  /** What was left after it. */
  availableAmount: number
  createTime: string
}

const PURSES = {
  balance: { types: rechargeTypeText, marks: { [PAID_IN]: '充', [PAID_OUT]: '提' } as Texts, rest: '余额' },
  quota: { types: repayTypeText, marks: { [PAID_IN]: '还' } as Texts, rest: '剩余额度' },
}
export type Purse = keyof typeof PURSES

/** A movement in the words of its ledger. */
export function ledgerEntry(movement: Movement, purse: Purse, orderTypeText: Texts) {
  const { type, orderType, payOrderType, orderId, patientName, doctorName, amount, availableAmount } = movement
  const { types, marks, rest } = PURSES[purse]
  const kinds: Texts = { [MERGED]: '合并支付', [SHOP]: '商城订单' }
  const order = kinds[payOrderType ?? 0] ?? [orderTypeText[orderType ?? 0], patientName].filter(Boolean).join('　')
  const isOut = type === SPENT || type === PAID_OUT
  const mark = [marks[type], payOrderType === MERGED && '合', payOrderType === SHOP && '商'].filter(Boolean).join('')
  const glyph = type === SPENT || type === REFUNDED ? productOf(orderType)?.glyph : undefined
  return {
    mark,
    icon: glyph ?? (mark ? undefined : 'icon-zhichu1'),
    red: type in marks,
    title: orderId || payOrderType === SHOP ? order : undefined,
    orderId: orderId || undefined,
    text: [doctorName, types[type]].filter(Boolean).join('　'),
    amount: `${isOut ? '-' : '+'}${yuanText(toCents(amount))}`,
    due: type === PAID_IN || type === REFUNDED,
    time: movement.createTime,
    rest: `${rest}：${yuanText(toCents(availableAmount))}`,
  }
}

/** The page of what was paid for; `origin` names the page that it leads back to. */
export function paidOrderAddress({ orderType, payOrderType, orderId }: Movement, origin: Purse): string | undefined {
  if (payOrderType === SHOP) return `/shoppingMall/orderDetail?orderNo=${orderId}`
  const page = payOrderType === MERGED ? undefined : productOf(orderType)?.page
  return page && `${page}?orderId=${orderId}&type=${origin}`
}
