import { PAY_TYPE_TEXT } from '../payConstants'
import { isEmpty } from '../values'

interface Payment {
  payType?: number | string | null
  /** Cents. */
  balancePay?: number
  thirdPay?: number
}

const yuan = (cents = 0) => (cents / 100).toFixed(2)

export function getPayType({ payType, balancePay, thirdPay }: Payment): string {
  if (isEmpty(payType)) return ''
  const provider = { 5: '支付宝', 6: '微信' }[Number(payType)]
  return provider ? `余额：${yuan(balancePay)}；${provider}：${yuan(thirdPay)}` : PAY_TYPE_TEXT[payType as number]
}
