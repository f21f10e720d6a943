import { customBracketCharges, guidePrice } from '@/domain/bracketGuidePrice'
import type { BracketBrand } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { type Kind, defineArea } from '../area'
import { sampleGuide } from '../samples/bracketGuide'
import { checkData, produce, review, ship, to } from '../steps'
import { brandOf } from './catalogue'

const kind: Kind = {
  steps: {
    2: checkData,
    4: [to('设计', 6)],
    6: [review()],
    14: [produce('排产', 23)],
    16: [to('重新设计', 6)],
    23: [ship],
  },

  price({ backend, order, stage }) {
    const diagnosis: DiagnosisRecord = stage.diagnosis ?? {}
    const brand = brandOf(backend.state, 6, order.info.brandId) as BracketBrand | undefined
    const charges = customBracketCharges(diagnosis.customBracketInfo)
    return charges.reduce((sum, { total }) => sum + total, guidePrice(diagnosis, brand?.standards))
  },

  produce: () => ({ remark: { produceRequirement: '托槽导板' }, record: {} }),
}

export const bracketGuide = defineArea({
  seed(backend) {
    sampleGuide(backend)
    return {}
  },

  kinds: { 6: kind },
})
