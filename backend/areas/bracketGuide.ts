import { customBracketCharges, guidePrice } from '@/domain/bracketGuidePrice'
import type { BracketBrand, GuideStyle } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { toRecord } from '@/utils/records'
import { type Kind, type Step, defineArea } from '../area'
import type { At } from '../orders'
import { sampleGuide } from '../samples/bracketGuide'
import { samplePdf } from '../samples/document'
import { checkData, produce, review, ship, to } from '../steps'
import { brandOf } from './catalogue'
import { storeFile } from './files'

const designOf = ({ stage }: At): DiagnosisRecord => stage.diagnosis ?? {}

/** Brackets and mounting. */
const styleOf = (at: At) => toRecord(designOf(at).orderProperty) as Partial<GuideStyle> | undefined

/** With the plan comes a PDF that describes the treatment; where it lies depends on the mounting. */
const present: Step = {
  label: '送审',
  act(at) {
    review().act(at)
    const { id, name } = at.backend.state.plans.at(-1)!
    const isFixed = styleOf(at)?.attrType === 'a-1'
    const folder = isFixed ? 'mes/yy-program' : 'obs/tayuline/daoban'
    storeFile(at.backend, `${folder}/${id}/refrence.pdf`, samplePdf('矫治说明', name))
  },
}

const kind: Kind = {
  steps: {
    2: checkData,
    4: [to('设计', 6)],
    6: [present],
    14: [produce('排产', 23)],
    16: [to('重新设计', 6)],
    23: [ship],
  },

  price(at) {
    const { backend, order } = at
    const diagnosis = designOf(at)
    const brand = brandOf(backend.state, 6, order.info.brandId) as BracketBrand | undefined
    const charges = customBracketCharges(diagnosis.customBracketInfo)
    return charges.reduce((sum, { total }) => sum + total, guidePrice(diagnosis, brand?.standards))
  },

  produce: (at) => ({ remark: { produceRequirement: styleOf(at)?.attrName ?? '托槽导板' }, record: {} }),
}

export const bracketGuide = defineArea({
  seed(backend) {
    sampleGuide(backend)
    return {}
  },

  kinds: { 6: kind },
})
