import { defineArea } from '../area'
import { ownOrder } from '../orders'
import { pointWorth } from '../purse'
import { draftSheet, ownSheet, spendable } from '../sheets'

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

/** Every order can be paid with points, the shop's not. */
const suitType = '1,2,3,4,5,6,7,8,9'

export const points = defineArea({
  seed: () => ({ gifts: [], exchanges: [] }),

  handlers: {
    // What the pay sheet uses already is not among those that are left.
    'GET /tayuline-api/integration/availableIntegration[/{payInfoId}]': (ask) => {
      const { backend, clinic, params, query } = ask
      const sheet = params.payInfoId
        ? ownSheet(ask, params.payInfoId)
        : draftSheet({ clinicId: clinic.clinicId, orderId: ownOrder(ask, query.orderId).orderId })
      const useIntegration = sheet.paid ? 0 : (sheet.choice.useIntegration ?? 0)
      const point = Math.max(0, spendable(backend, sheet, 'points') - useIntegration)
      return { suitType, point, useIntegration, pointAmount: pointWorth, integrationTimes: 1 }
    },
  },
})
