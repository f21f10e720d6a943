import { yuanText } from '../money'
import { PAY_TYPE_TEXT } from '../payConstants'
import { isEmpty } from '../values'

interface Payment {
  payType?: number | string | null
  /** Cents. */
  balancePay?: number
  thirdPay?: number
}

export function getPayType({ payType, balancePay = 0, thirdPay = 0 }: Payment): string {
  if (isEmpty(payType)) return ''
  const provider = { 5: '支付宝', 6: '微信' }[Number(payType)]
  return provider
    ? `余额：${yuanText(balancePay)}；${provider}：${yuanText(thirdPay)}`
    : PAY_TYPE_TEXT[payType as number]
}
