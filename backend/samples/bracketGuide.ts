import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import type { Backend } from '../app'
import { addPatient } from '../areas/patients'
import { draft, latest, move, newOrder, unpaid } from '../orders'
import { decide } from '../plans'
import { newSheet, pay } from '../sheets'
import { press } from './aligners'

const day = 24 * 3600_000

/** A guide for both jaws with brackets from stock. */
export const sampleDesign = (): DiagnosisRecord => ({
  corrDental: 1,
  orderProperty: JSON.stringify({ formType: 1, attrName: '标品托槽+活动安装样式', attrType: 'a-2' }),
  bracketInfo: JSON.stringify({ groupId: 801, groupName: '自锁托槽', price: 860 }),
  fenceInfo: JSON.stringify({ up: '1-3，4-7', down: '' }),
  toothInfo: JSON.stringify({ missing: ['18', '28', '38', '48'], remove: [], noStick: [], noMove: [] }),
})

/** A guide of 丁门诊 whose plan the dentist wants changed. */
export function sampleGuide(backend: Backend) {
  backend.clock.ago(6 * day, () => {
    const clinicId = 'c4'
    const order = newOrder(backend, clinicId, 6, 'u4')
    const { patientId } = addPatient(backend, clinicId, {
      ...{ name: '示例患者辰', mobile: '13900000021', gender: 1, birthday: '2004-05-20' },
    })
    order.info = { orderType: 6, patientId, doctorName: '测试医生丁', brandId: 8, brandSerie: '标准版', type: 1 }
    const at = latest(backend, order)
    at.stage.diagnosis = { ...sampleDesign() }
    move(at, draft)
    move(at, unpaid)
    pay(backend, newSheet(backend, { orderId: order.orderId, clinicId, stageId: at.stage.id }), { payType: 0 })
    press(at, '通过', '设计', '送审')
    decide(backend, backend.state.plans.at(-1)!.id, false, { content: '导板边缘请避开牙龈', images: '' })
  })
}
