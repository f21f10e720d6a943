import type { Records } from '@/utils/tableTypes'

interface Status {
  /** In lists. */
  text: string
  /** Over the order's own page, with what the buyer may expect. */
  title: string
  tip?: string
  icon: string
}

export const TO_PAY = 1
export const CLOSED = 6
export const RECEIVED = 8

export const SHOP_ORDER_STATUS: Records<Status> = {
  1: { text: '待付款', title: '等待付款', icon: 'icon-blance_pay' },
  2: { text: '待发货', title: '等待发货', tip: '您的订单已提交，请耐心等候', icon: 'icon-xiadan' },
  3: { text: '部分发货', title: '部分发货', icon: 'icon-wuliu' },
  4: { text: '待收货', title: '等待收货', tip: '您的订单正在飞奔向您，请耐心等候', icon: 'icon-wuliu' },
  6: { text: '已关闭', title: '已关闭', tip: '本次交易已关闭', icon: 'icon-guanbi' },
  8: { text: '已完成', title: '交易成功', tip: '感谢您的购买', icon: 'icon-gou' },
}

export type ShopOrderAction = 'cancel' | 'address' | 'pay' | 'invoice' | 'parcels' | 'receive' | 'again'

interface Button {
  text: string
  action: ShopOrderAction
  /** The one that the order waits for. */
  primary?: boolean
}

export function actionsOf(status: number, invoiceUrl?: string): Button[] {
  const buttons: (Button & { at: number[] })[] = [
    { text: '取消订单', action: 'cancel', at: [1] },
    { text: '修改地址', action: 'address', at: [1, 2] },
    { text: '立即支付', action: 'pay', primary: true, at: [1] },
    { text: '查看发票', action: 'invoice', at: invoiceUrl ? [status] : [] },
    { text: '部分发货', action: 'parcels', primary: true, at: [3] },
    { text: '查看物流', action: 'parcels', at: [4, 8] },
    { text: '确认收货', action: 'receive', primary: true, at: [4] },
    { text: '加入购物车', action: 'again', at: [6, 8] },
  ]
  return buttons.filter(({ at }) => at.includes(status))
}
