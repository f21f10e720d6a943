import type { Refund } from '@/api/patient'
import { toCents, yuanText } from '@/utils/money'
import type { Texts } from '@/utils/tableTypes'

const REFUNDED: Texts = {
  1: '方案付款',
  2: '附加生产',
  3: '阶段重启',
  9: '补差价',
  13: '系列升级',
  15: '超限制步数下单补差价',
}

/** What a refunded pay sheet was for. */
export const refundedText = ({ orderType }: Refund): string => REFUNDED[orderType] ?? '订单支付'

export const refundAmount = (yuan?: number): string => `￥${yuanText(toCents(yuan))}`

const PAID_BY: Texts = { 0: '支付宝', 1: '微信', 2: '对公', 3: '账期', 4: '门诊余额', 7: '找人代付' }
const REFUNDED_TO: Texts = { 1: '账期', 2: '门诊余额' }

const QUOTA = 3
const TO_BALANCE_AND_QUOTA = 3

/** Where the money of a refund has gone: the way that it was paid, and the amount. */
export function refundRows(refund: Refund): { label: string; text: string }[] {
  const { payType, refundWay = 0, amount, thirdPay, balancePay, balanceAmount, quotaAmount } = refund
  const row = (label: string, yuan?: number, isMoved = false) => ({
    label: `${label}：`,
    text: `${refundAmount(yuan)}${isMoved ? `（已退还至${REFUNDED_TO[refundWay] ?? ''}）` : ''}`,
  })
  if (payType === 5 || payType === 6) {
    return [row(payType === 5 ? '支付宝' : '微信', thirdPay, true), row('门诊余额', balancePay)]
  }
  if (payType === QUOTA && refundWay === TO_BALANCE_AND_QUOTA) {
    return [...(balanceAmount ? [row('余额', balanceAmount)] : []), ...(quotaAmount ? [row('账期', quotaAmount)] : [])]
  }
  return [row(PAID_BY[payType], amount, payType <= QUOTA)]
}
