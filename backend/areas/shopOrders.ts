import type { ShopOrderCounts } from '@/api/shoppingMall'
import type { Backend } from '../app'
import { defineArea } from '../area'
import { type CartLine, goodsOf } from './goods'

export interface ShopOrder {
  orderId: number
  orderNo: string
  clinicId: string
  lines: Omit<CartLine, 'cartId' | 'clinicId'>[]
  address: Record<string, unknown>
  createTime: string
  parcels: { expressNo: string; createTime: string; specIds: number[] }[]
  receiveTime?: string
  cancelTime?: string
}

declare module '../area' {
  interface State {
    shopOrders: ShopOrder[]
  }
}

/** Seconds after which an unpaid order closes by itself. */
const payTime = 24 * 3600

export function secondsToPay({ clock }: Backend, { createTime }: ShopOrder): number {
  const made = Date.parse(`${createTime.replace(' ', 'T')}+08:00`)
  return Math.max(0, payTime - Math.floor((clock.now() - made) / 1000))
}

/** 1 waits for payment, 2 for its parcels, 3 for some of them, 4 is on its way, 6 closed, 8 received. */
export function shopOrderStatus(backend: Backend, order: ShopOrder): 1 | 2 | 3 | 4 | 6 | 8 {
  if (order.cancelTime) return 6
  const isPaid = backend.state.sheets.some(
    ({ kind, orderId, paid }) => kind === 20 && orderId === String(order.orderId) && paid,
  )
  if (!isPaid) return secondsToPay(backend, order) ? 1 : 6
  if (order.receiveTime) return 8
  const sent = new Set(order.parcels.flatMap(({ specIds }) => specIds))
  if (!sent.size) return 2
  return order.lines.every(({ specId }) => sent.has(specId)) ? 4 : 3
}

export const shopOrders = defineArea({
  seed: () => ({ shopOrders: [] }),

  handlers: {
    'POST /tayuline-api/product/app/find-order-number': ({ backend, state, clinic }): ShopOrderCounts => {
      const own = state.shopOrders.filter(({ clinicId }) => clinicId === clinic.clinicId)
      const having = (status: number) => own.filter((order) => shopOrderStatus(backend, order) === status)
      return {
        stayOrderNum: having(1).length,
        staySendNum: having(2).length,
        stayHarvestNum: having(4).length,
        completeOrderNum: having(8).length,
        orderNumberTimes: having(1).map((order) => ({
          orderNo: order.orderNo,
          image: goodsOf(state, order.lines[0]?.specId)?.image.split(';')[0] ?? '',
          seconds: secondsToPay(backend, order),
        })),
      }
    },
  },
})
