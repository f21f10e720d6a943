import { STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { Backend } from '../area'
import { type At, type Stage, latest, move, newOrder } from '../core/orders'
import { addPatient } from '../core/patients'
import { pay } from '../core/payments'
import { newSheet } from '../core/sheets'
import { personOf } from './person'

interface Sample {
  name: string
  mobile: string
  orderType: OrderType
  brandSerie: string
}

/** Begins an order of 丁门诊 for a new patient. */
export function draftOrder(
  backend: Backend,
  { name, mobile, orderType, brandSerie }: Sample,
  records: Pick<Stage, 'diagnosis' | 'images'>,
): At {
  const clinicId = 'c4'
  const order = newOrder(backend, clinicId, orderType, 'u4')
  const { patientId } = addPatient(backend, clinicId, { name, mobile, ...personOf(mobile) })
  const brandId = backend.state.brands[orderType][0].id
  order.info = { orderType, patientId, doctorName: '测试医生丁', brandId, brandSerie, type: 1 }
  const at = latest(backend, order)
  Object.assign(at.stage, records)
  move(at, STATUS.incomplete)
  return at
}

/** Sends it off. */
export function unpaidOrder(...sample: Parameters<typeof draftOrder>): At {
  const at = draftOrder(...sample)
  const { orderId, clinicId } = at.order
  move(at, STATUS.unpaid)
  newSheet(at.backend, { orderId, clinicId, stageId: at.stage.id })
  return at
}

/** Sends it off, and pays for it. */
export function paidOrder(...sample: Parameters<typeof draftOrder>): At {
  const at = unpaidOrder(...sample)
  pay(at.backend, at.backend.state.sheets.at(-1)!, { payType: 0 })
  return at
}
