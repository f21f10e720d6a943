import { STATUS } from '@/domain/order/orderStatus'
import { type Pieces, piecesTotal } from '@/domain/pieces'
import { PRODUCT } from '@/domain/products'
import type { BracesProduct, RetainerBrand } from '@/domain/records/brand'
import { jsonList } from '@/utils/jsonList'
import { type Kind, defineArea } from '../area'
import { brandOf } from '../core/brands'
import type { At } from '../core/orders'
import { checkData, produce, ship } from '../core/steps'
import { sampleBraces } from '../samples/braces'

const steps: Kind['steps'] = {
  [STATUS.submitted]: checkData,
  [STATUS.dataPassed]: [produce('排产', STATUS.producing)],
  [STATUS.producing]: [ship],
}

/** What was ordered travels with the record of its production. */
const attached = ({ stage: { images } }: At) => ({
  attachJson: JSON.stringify({ produceRequirement: images?.produceRequirement, produceInfo: images?.produceInfo }),
})

/** The dentist's words. */
const noted = ({ stage: { images } }: At) => ({ remark: images?.produceRemark })

/** For sports, or for whitening. */
export const bracesKind: Kind = {
  steps,
  price: ({ stage }) =>
    jsonList<BracesProduct & { number?: Pieces }>(stage.images?.produceRequirement).reduce(
      (sum, { price, number }) => sum + piecesTotal(price, number),
      0,
    ),
  produce: (at) => ({ remark: noted(at), record: attached(at) }),
}

export const retainerKind: Kind = {
  steps,
  price({ backend, order: { info }, stage }) {
    const brand = brandOf(backend.state, PRODUCT.retainer, info.brandId) as RetainerBrand | undefined
    const price = brand?.settings?.find(({ series }) => series === info.brandSerie)?.price
    return piecesTotal(price, stage.images?.produceInfo)
  },
  payCard: ({ stage }) => ({ produceInfo: stage.images?.produceInfo }),
  produce(at) {
    const { produceRequirement, produceInfo } = at.stage.images ?? {}
    return { remark: { ...noted(at), produceRequirement, produceInfo }, record: attached(at) }
  },
}

export const braces = defineArea({
  seed(backend) {
    sampleBraces(backend)
    return {}
  },
})
