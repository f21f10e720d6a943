import { PRODUCT } from '@/domain/products'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import type { Backend } from '../area'
import { day } from '../clock'
import { decide } from '../core/plans'
import { press } from './aligners'
import { mailModels } from './mailing'
import { paidOrder } from './paidOrder'

/** A guide for both jaws with brackets from stock. */
export const sampleDesign = (): DiagnosisRecord => ({
  corrDental: 1,
  orderProperty: JSON.stringify({ formType: 1, attrName: '标品托槽+活动安装样式', attrType: 'a-2' }),
  bracketInfo: JSON.stringify({ groupId: 801, groupName: '自锁托槽', price: 860 }),
  fenceInfo: JSON.stringify({ up: '1-3，4-7', down: '' }),
  toothInfo: JSON.stringify({ missing: ['18', '28', '38', '48'], remove: [], noStick: [], noMove: [] }),
})

/** A guide whose plan the dentist wants changed; a courier comes for its models tomorrow. */
export function sampleGuide(backend: Backend) {
  backend.clock.ago(6 * day, () => {
    const sample = { name: '示例患者辰', mobile: '13900000021', orderType: PRODUCT.bracketGuide, brandSerie: '标准版' }
    const at = paidOrder(backend, sample, {
      images: { imageInfoList: [], postModel: true, expressType: 2 },
      diagnosis: { ...sampleDesign() },
    })
    press(at, '通过', '设计', '送审')
    decide(backend, backend.state.plans.at(-1)!.id, false, { content: '导板边缘请避开牙龈', images: '' })
    mailModels(at, backend.clock.date(7 * day))
  })
}
