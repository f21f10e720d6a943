import { yuanText } from '@/utils/money'
import { defineArea, refuse } from '../area'
import { pay, sumsOf } from '../sheets'

/** Wrong pay passwords lock a way to pay. */
export interface PayLock {
  clinicId: string
  /** Of the pay password. */
  hash: string
  tries: number
  until?: number
}

declare module '../area' {
  interface State {
    payLocks: PayLock[]
  }
  interface Lab {
    /** Money has come in for a pay sheet without the app: 2 by bank transfer, 7 from a friend. */
    receivePayment(payInfoId: number, payType: 2 | 7): void
  }
}

const deskRows = 20

export const paying = defineArea({
  seed: () => ({ payLocks: [] }),

  lab: (backend) => ({
    receivePayment(payInfoId, payType) {
      const sheet = backend.state.sheets.find((one) => one.payInfoId === payInfoId) ?? refuse('支付单不存在')
      pay(backend, sheet, { payType })
    },
  }),

  desk: (backend) =>
    backend.state.sheets
      .filter(({ paid }) => !paid)
      .slice(-deskRows)
      .reverse()
      .map((sheet) => ({
        title: `支付单 ${sheet.payInfoId}`,
        text: `${sheet.orderId}，￥${yuanText(sumsOf(backend, sheet).payable)}`,
        buttons: [
          { label: '汇款已到', action: 'receivePayment', args: [sheet.payInfoId, 2] },
          { label: '好友已付', action: 'receivePayment', args: [sheet.payInfoId, 7] },
        ],
      })),
})
