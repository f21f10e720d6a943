import { yuanText } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { PAY_TYPE_TEXT } from './payTypes'

interface Payment {
  payType?: number | string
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
