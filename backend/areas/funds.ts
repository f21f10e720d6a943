import { defineArea } from '../area'

/** Money that a clinic pays in; in cents, like the next one. */
export interface Recharge {
  id: number
  clinicId: string
  tayuvon: boolean
  amount: number
  payType: number
  createTime: string
  paidTime?: string
}

/** What a clinic owes for the use of its quota. */
export interface Repayment {
  id: number
  clinicId: string
  tayuvon: boolean
  amount: number
  dueDate: string
  paidTime?: string
}

declare module '../area' {
  interface State {
    recharges: Recharge[]
    repayments: Repayment[]
  }
}

export const funds = defineArea({
  seed: () => ({ recharges: [], repayments: [] }),
})
