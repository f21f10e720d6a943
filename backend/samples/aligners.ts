import { STATUS } from '@/domain/order/orderStatus'
import { photoSlots } from '@/domain/photos/photoSlots'
import { PRODUCT } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import type { Backend } from '../area'
import { placeOrder } from '../areas/production'
import { day } from '../clock'
import { alignerPlan } from '../core/alignerPlan'
import { receiveBatch, shipBatch } from '../core/batches'
import { type At, latest, move, newOrder, openStage } from '../core/orders'
import { addPatient } from '../core/patients'
import { pause } from '../core/pause'
import { pay } from '../core/payments'
import { type Plan, decide, sendPlan } from '../core/plans'
import { newSheet } from '../core/sheets'
import { personOf } from './person'
import { samplePhotos } from './photos'

const records = (): { images: ImageRecord; diagnosis: Record<string, unknown> } => ({
  images: {
    imageInfoList: samplePhotos(photoSlots.faceUploadList),
    ...{ imagePathId: 'p1', postModel: false, scanOrderInfo: '{"scanType":6}', modelChecked: [8] },
  },
  diagnosis: {
    diagnosisInfo: {
      ...{ mainDesc: [1], target: [1], willTarget: 1, except: 1, extractTooth: 1, mebrane: 2, design: 2 },
      ...{ crowdRemovalMethod: [1], repairSpaceForSmall: 1, repairSpaceForMissing: 2, prioritizeBeautyOrFunc: 2 },
    },
  },
})

/** A new case with all its data, sent off. */
export function sendCase(backend: Backend, clinicId: string, name: string, mobile: string): At {
  const order = newOrder(backend, clinicId, PRODUCT.aligner, 'u4')
  const { patientId } = addPatient(backend, clinicId, { name, mobile, ...personOf(mobile) })
  order.info = {
    orderType: PRODUCT.aligner,
    patientId,
    doctorName: '测试医生丁',
    brandId: 2,
    brandSerie: '极光版',
    type: 1,
  }
  const at = latest(backend, order)
  Object.assign(at.stage, records())
  move(at, STATUS.incomplete)
  move(at, STATUS.submitted)
  return at
}

export const press = ({ backend, order }: At, ...labels: string[]) => {
  for (const label of labels) backend.lab.step(order.orderId, label)
}

/** From the data to a plan that the dentist has passed. */
function design(at: At, ...plans: Partial<Plan>[]) {
  press(at, '通过', '待设计', '设计中')
  for (const { id } of plans.map((plan) => sendPlan(at, plan))) decide(at.backend, id, true)
  press(at, '提供方案')
}

export function payPlan(at: At, choice = {}) {
  const { backend, order, stage } = at
  const { orderId, clinicId } = order
  const planId = backend.state.plans.findLast(({ stageId }) => stageId === stage.id)!.id
  pay(backend, newSheet(backend, { kind: 1, orderId, clinicId, stageId: stage.id, planId, choice }), { payType: 0 })
}

export function orderAligners(at: At, begin: number, end: number) {
  const { clock, state } = at.backend
  const addressId = state.addresses.find(({ clinicId }) => clinicId === at.order.clinicId)!.id
  placeOrder(at, { begin, end, addressId, remark: '', remindDate: clock.date((end - begin) * 15 * day) })
}

const lastBatch = ({ backend }: At) => backend.state.batches.at(-1)!.id

export function receive(at: At) {
  shipBatch(at.backend, lastBatch(at))
  receiveBatch(at.backend, lastBatch(at))
}

const instalments = { first: 300_000, final: 750_000 }

/** Aligner cases of 丁门诊, each led to where it stands by those who lead real ones there. */
export function sampleAligners(backend: Backend) {
  const { clock } = backend
  let phone = 13900000010
  const begin = (name: string) => sendCase(backend, 'c4', `示例患者${name}`, String(++phone))

  clock.ago(20 * day, () => press(begin('甲'), '通过', '待设计', '设计中', '送审'))
  clock.ago(18 * day, () => design(begin('乙'), alignerPlan(40), { ...alignerPlan(30), ...instalments }))
  clock.ago(16 * day, () => {
    const at = begin('丙')
    design(at, alignerPlan(40))
    payPlan(at)
  })
  clock.ago(14 * day, () => {
    const at = begin('丁')
    design(at, alignerPlan(40))
    payPlan(at)
    orderAligners(at, 0, 20)
    shipBatch(backend, lastBatch(at))
  })
  clock.ago(100 * day, () => {
    const at = begin('戊')
    design(at, { ...alignerPlan(40), ...instalments })
    payPlan(at, { period: true, produceInfo: JSON.stringify({ remindDate: clock.date(75 * day) }) })
    receive(at)
  })
  clock.ago(400 * day, () => {
    const at = begin('己')
    design(at, alignerPlan(20))
    payPlan(at)
    orderAligners(at, 0, 20)
    receive(at)
    clock.ago(-390 * day, () => openStage(at, '阶段重启1', STATUS.incomplete))
  })
  clock.ago(200 * day, () => {
    const at = begin('辛')
    design(at, alignerPlan(40))
    payPlan(at)
    orderAligners(at, 0, 20)
    receive(at)
    clock.ago(-150 * day, () => pause(backend, at.order))
  })
}
