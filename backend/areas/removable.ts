import type { RemovableBrand } from '@/domain/records/brand'
import { designTotal, priceDesign } from '@/domain/removable/designPrice'
import { type Kind, defineArea } from '../area'
import type { At } from '../orders'
import { checkData, produce, review, ship, to } from '../steps'
import { brandOf } from './catalogue'

function pricedDesign({ backend, order, stage }: At) {
  const brand = brandOf(backend.state, 9, order.info.brandId) as RemovableBrand | undefined
  return priceDesign(stage.images ?? {}, brand?.brandRights?.other)
}

/** What is made, as the order's events tell it. */
const restorationsOf = ({ stage: { images } }: At) =>
  [images?.upRestoreDesignGroup, images?.downRestoreDesignGroup].flatMap((groups, jaw) =>
    (groups ?? []).map(({ missingWithRepair, abutmentTooth, material, teethColor }) => ({
      ...{ missingToothPosition: missingWithRepair, baseToothPosition: abutmentTooth, material, teethColor },
      jawType: jaw + 1,
    })),
  )

const kind: Kind = {
  steps: {
    2: checkData,
    4: [to('设计', 6)],
    6: [review()],
    14: [{ ...produce('排产', 23), when: ({ stage }) => !stage.images?.tryOnBracket }],
    16: [to('重新设计', 6)],
    23: [ship],
  },
  price: (at) => designTotal(pricedDesign(at)),
  payCard: pricedDesign,
  produce(at) {
    const restorations = restorationsOf(at)
    return {
      remark: { produceRequirement: restorations },
      record: { produceInfo: JSON.stringify({ bracketDetails: restorations }) },
    }
  },
}

export const removable = defineArea({ kinds: { 9: kind } })
