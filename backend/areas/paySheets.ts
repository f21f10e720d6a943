import type { AreaFees } from '@/domain/pay/records'
import { defineArea } from '../area'

declare module '../area' {
  interface State {
    /** What parcels cost, in yuan. */
    areaFees: AreaFees
  }
}

export const paySheets = defineArea({
  seed: () => ({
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
})
