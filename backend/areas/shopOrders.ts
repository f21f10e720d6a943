import { defineArea } from '../area'
import type { CartLine } from './goods'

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

export const shopOrders = defineArea({
  seed: () => ({ shopOrders: [] }),
})
