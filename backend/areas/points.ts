import { defineArea } from '../area'

/** What a clinic gets for points. */
export interface Gift {
  id: number
  /** 1 goods, 2 a coupon. */
  type: 1 | 2
  integration: number
  stock: number
  maxOrderNum: number
}

export interface Exchange {
  id: number
  clinicId: string
  giftId: number
  num: number
  address?: string
  phone?: string
  /** 1 waits, 2 shipped, 3 received, -1 cancelled. */
  status: 1 | 2 | 3 | -1
  createTime: string
}

declare module '../area' {
  interface State {
    gifts: Gift[]
    exchanges: Exchange[]
  }
}

export const points = defineArea({
  seed: () => ({ gifts: [], exchanges: [] }),
})
