import type { Backend } from '../app'
import { addPatient } from '../areas/patients'
import { type At, type Stage, draft, latest, move, newOrder, unpaid } from '../orders'
import { newSheet, pay } from '../sheets'

interface Sample {
  name: string
  mobile: string
  orderType: number
  brandSerie: string
}

/** Sends off an order of 丁门诊 for a new patient, and pays for it. */
export function paidOrder(
  backend: Backend,
  { name, mobile, orderType, brandSerie }: Sample,
  records: Pick<Stage, 'diagnosis' | 'images'>,
): At {
  const clinicId = 'c4'
  const order = newOrder(backend, clinicId, orderType, 'u4')
  const { patientId } = addPatient(backend, clinicId, { name, mobile, gender: 1, birthday: '2004-05-20' })
  const brandId = backend.state.brands[orderType][0].id
  order.info = { orderType, patientId, doctorName: '测试医生丁', brandId, brandSerie, type: 1 }
  const at = latest(backend, order)
  Object.assign(at.stage, records)
  move(at, draft)
  move(at, unpaid)
  pay(backend, newSheet(backend, { orderId: order.orderId, clinicId, stageId: at.stage.id }), { payType: 0 })
  return at
}
