/** A row of the ways to pay; `type` is the pay type. */
export interface PayMethod {
  type: number
  text: string
  icon: string
  checked: boolean
}

export const PAY_METHOD_ICON: readonly PayMethod[] = [
  { type: 4, text: '余额支付', icon: 'iconfont icon-blance_pay', checked: false },
  { type: 0, text: '支付宝支付', icon: 'iconfont icon-ali_pay', checked: false },
  { type: 1, text: '微信支付', icon: 'iconfont icon-wx_pay', checked: false },
  { type: 3, text: '账期支付', icon: 'iconfont icon-quota_pay', checked: false },
  { type: 2, text: '对公支付', icon: 'iconfont icon-account_pay', checked: false },
  { type: 7, text: '找人代付', icon: 'iconfont icon-zhaorendaifu', checked: false },
]
