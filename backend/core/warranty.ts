import { STATUS } from '@/domain/order/orderStatus'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Backend } from '../area'
import { day, timeOf } from '../clock'
import { type Order, stageTypeOf } from './orders'

const days: Partial<Record<OrderType, number>> = {
  [PRODUCT.aligner]: 1095,
  [PRODUCT.denture]: 1825,
  [PRODUCT.appliance]: 180,
  [PRODUCT.child]: 365,
  [PRODUCT.removable]: 730,
}

const firstReceipt = ({ stages }: Order) =>
  stages.flatMap(({ events }) => events).find(({ status }) => status === STATUS.received)?.createTime

/** It runs from the first receipt on, and stands still while a treatment is paused. */
export function warrantyOf({ clock }: Backend, order: Order) {
  const start = firstReceipt(order)
  const total = days[order.orderType]
  if (!start || !total) return undefined
  const { from, to } = order.pause ?? {}
  const paused = from ? (to ? timeOf(to) : clock.now()) - timeOf(from) : 0
  return {
    warrantyTime: start,
    warrantyEndTime: clock.text(timeOf(start) + total * day + paused - clock.now()),
    warrantyDay: total,
    securityCode: `W${order.orderId}`,
    traceabilityCode: `T${order.orderId}`,
    warrantyRemark: '<p>质保期内因材料或制作出现的问题，由技工所免费处理。</p>',
  }
}

const restart = 2
const freeRestarts = 2

/** How often a treatment can still begin anew at no cost. */
export const freeRestartsOf = ({ stages }: Order) =>
  Math.max(0, freeRestarts - stages.filter((stage) => stageTypeOf(stage) === restart).length)
