import { PAY } from './payTypes'

export interface PayMethod {
  /** Pay type. */
  type: number
  text: string
  icon: string
}

/** In the order in which they are offered. */
export const PAY_METHOD_ICON: readonly PayMethod[] = [
  { type: PAY.balance, text: '余额支付', icon: 'iconfont icon-blance_pay' },
  { type: PAY.alipay, text: '支付宝支付', icon: 'iconfont icon-ali_pay' },
  { type: PAY.wechat, text: '微信支付', icon: 'iconfont icon-wx_pay' },
  { type: PAY.quota, text: '账期支付', icon: 'iconfont icon-quota_pay' },
  { type: PAY.transfer, text: '对公支付', icon: 'iconfont icon-account_pay' },
  { type: PAY.friend, text: '找人代付', icon: 'iconfont icon-zhaorendaifu' },
]
