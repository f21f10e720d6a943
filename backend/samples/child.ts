import type { ChildCorrect } from '@/domain/child/childRecords'
import { STATUS } from '@/domain/order/orderStatus'
import { photoSlots } from '@/domain/photos/photoSlots'
import { PRODUCT } from '@/domain/products'
import type { Backend } from '../area'
import { day } from '../clock'
import { type At, latest, move, newOrder } from '../core/orders'
import { addPatient } from '../core/patients'
import { decide, sendPlan } from '../core/plans'
import { press } from './aligners'
import { samplePhotos } from './photos'

const clinicId = 'c4'

/** A reversed bite of a child that breathes through its mouth. */
const findings: Partial<ChildCorrect> = {
  ...{ mainDesc: [2], target: [2, 4], badHabit: [7], comply: 1, pastHistory: [1] },
  ...{ TMJAbnormal: [1], softTissueAbnormal: [1] },
}

/** Sends off a case that waits for its plans. */
function sendCase(backend: Backend): At {
  const order = newOrder(backend, clinicId, PRODUCT.child, 'u4')
  const child = { name: '示例患者午', mobile: '13900000027', gender: 0, birthday: '2018-04-02' }
  const { patientId } = addPatient(backend, clinicId, child)
  order.info = {
    orderType: PRODUCT.child,
    patientId,
    doctorName: '测试医生丁',
    brandId: 10,
    brandSerie: '个性定制',
    type: 1,
  }
  const at = latest(backend, order)
  at.stage.diagnosis = { childCorrect: JSON.stringify(findings) }
  at.stage.images = {
    imageInfoList: samplePhotos(photoSlots.childFaceUploadList),
    ...{ postModel: false, scanOrderInfo: '{"scanType":6}', modelTarget: 2 },
  }
  move(at, STATUS.incomplete)
  move(at, STATUS.submitted)
  return at
}

/** A child for whom one of two plans is to be chosen. */
export function sampleChild(backend: Backend) {
  backend.clock.ago(7 * day, () => {
    const at = sendCase(backend)
    press(at, '通过', '待设计', '设计中')
    for (const price of [280_000, 360_000]) decide(backend, sendPlan(at, { price }).id, true)
    press(at, '提供方案')
  })
}
