import type { AreaFees } from '@/domain/pay/records'
import { toYuan } from '@/utils/money'
import { defineArea } from '../area'

/** Off every order of the types that it suits; 9.5 tenths take off 5 %. */
export interface ClinicDiscount {
  id: number
  clinicId: string
  tenths: number
  name: string
  startTime: string
  endTime: string
  /** Order types joined by ",". */
  suitType: string
}

declare module '../area' {
  interface State {
    clinicDiscounts: ClinicDiscount[]
    /** What parcels cost, in yuan. */
    areaFees: AreaFees
  }
}

export const paySheets = defineArea({
  seed: () => ({
    clinicDiscounts: [],
    areaFees: {
      ...{ isStealth: true, stealthFee: 12, stealthPostFree: 500 },
      ...{ isDenture: true, dentureFee: 12, denturePostFree: 1000 },
      ...{ isBrace: true, braceFee: 12, bracePostFree: 200 },
      ...{ isBracket: false, bracketFee: 12 },
      ...{ isAppliance: true, applianceFee: 12, appliancePostFree: 500 },
      ...{ isChild: true, childFee: 12, childPostFree: 500 },
      ...{ isRemovable: false, removableFee: 15 },
    },
  }),

  handlers: {
    // In yuan; money of a provider goes to the clinic's balance, quota back to the quota.
    'POST /tayuline-api/order-pay-info/refundDetail': ({ state, clinic, body }) =>
      state.sheets
        .filter(
          ({ clinicId, payInfoId }) => clinicId === clinic.clinicId && [body].flat().map(Number).includes(payInfoId),
        )
        .flatMap(({ payInfoId, kind, paid, refundTime, choice }) =>
          paid && refundTime
            ? {
                id: payInfoId,
                orderType: kind,
                amount: toYuan(paid.sums.payable),
                payType: paid.payType,
                thirdPay: toYuan(paid.third),
                balancePay: toYuan(paid.balance),
                refundWay: paid.payType === 3 ? 1 : 2,
                couponName: choice.couponUserId ? '优惠券' : '',
              }
            : [],
        ),
  },
})
