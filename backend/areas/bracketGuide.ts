import type { BracketModel } from '@/api/bracket'
import { customBracketCharges, guidePrice } from '@/domain/bracketGuidePrice'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import type { BracketBrand, GuideStyle } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { toRecord } from '@/utils/records'
import { type Kind, type Step, defineArea } from '../area'
import { brandOf } from '../core/brands'
import { storeFile } from '../core/files'
import type { At } from '../core/orders'
import { decide, stagePlans } from '../core/plans'
import { checkData, produce, review, ship, to } from '../core/steps'
import { sampleGuide } from '../samples/bracketGuide'
import { samplePdf } from '../samples/document'

declare module '../area' {
  interface State {
    /** Brackets from stock, by brand. */
    bracketModels: Record<number, BracketModel[]>
  }
}

const designOf = ({ stage }: At): DiagnosisRecord => stage.diagnosis ?? {}

/** Brackets and mounting. */
const styleOf = (at: At) => toRecord(designOf(at).orderProperty) as Partial<GuideStyle> | undefined

const isFixed = (at: At) => styleOf(at)?.attrType === 'a-1'

/** With the plan comes a PDF that describes the treatment; where it lies depends on the mounting. */
const present: Step = {
  label: '送审',
  act(at) {
    review().act(at)
    const { id, name } = at.backend.state.plans.at(-1)!
    const folder = isFixed(at) ? 'mes/yy-program' : 'obs/tayuline/daoban'
    storeFile(at.backend, `${folder}/${id}/refrence.pdf`, samplePdf('矫治说明', name))
  },
}

/** The app sends the dentist to a computer for such a plan; the desk stands in for it. */
const answer = (label: string, isPassed: boolean, content = ''): Step => ({
  label,
  when: isFixed,
  act: (at) => decide(at.backend, stagePlans(at).at(-1)!.id, isPassed, { content, images: '' }),
})

export const bracketGuideKind: Kind = {
  steps: {
    [STATUS.submitted]: checkData,
    [STATUS.dataPassed]: [to('设计', STATUS.toDesign)],
    [STATUS.toDesign]: [present],
    [STATUS.planToReview]: [answer('医生通过', true), answer('医生要求修改', false, '请调整托槽的位置')],
    [STATUS.planPassed]: [produce('排产', STATUS.producing)],
    [STATUS.planToChange]: [to('重新设计', STATUS.toDesign)],
    [STATUS.producing]: [ship],
  },

  price(at) {
    const { backend, order } = at
    const diagnosis = designOf(at)
    const brand = brandOf(backend.state, PRODUCT.bracketGuide, order.info.brandId) as BracketBrand | undefined
    const charges = customBracketCharges(diagnosis.customBracketInfo)
    return charges.reduce((sum, { total }) => sum + total, guidePrice(diagnosis, brand?.standards))
  },

  produce: (at) => ({ remark: { produceRequirement: styleOf(at)?.attrName ?? '托槽导板' }, record: {} }),
}

export const bracketGuide = defineArea({
  seed(backend) {
    sampleGuide(backend)
    return {
      bracketModels: {
        8: [
          { id: 801, groupName: '自锁托槽', price: 860, attrType: ['a-1', 'a-2'] },
          { id: 802, groupName: '金属直丝弓托槽', price: 420, attrType: ['a-1', 'a-2'] },
        ],
      },
    }
  },

  handlers: {
    'GET /tayuline-api/bracket/standards/{brandId}/{isNotStandard}': ({ state, params }) =>
      state.bracketModels[Number(params.brandId)] ?? [],
  },
})
