import type { BaseInfo } from '@/api/caseCreation'
import type { ImageRecord } from '@/domain/records/image'
import type { Backend } from './app'
import { type Ask, refuse } from './area'
import { brandOf, partnerBrand } from './areas/catalogue'
import { ageOf } from './areas/patients'

export interface Stage {
  id: number
  name: string
  /** As the app sent them; `diagnosisInfo` is an object here. */
  diagnosis?: Record<string, unknown>
  images?: ImageRecord
}

export interface Order {
  orderId: string
  clinicId: string
  orderType: number
  status: number
  createTime: string
  /** Of the last submission. */
  submitTime?: string
  urgent: boolean
  /** A denture ordered by a photo of the paper form. */
  quick?: boolean
  equityPackageId?: string
  /** What the app has saved of the case itself. */
  info: Partial<BaseInfo>
  stages: Stage[]
}

declare module './area' {
  interface State {
    orders: Order[]
  }
}

/** A number was given out, and nothing is saved under it yet. */
export const numbered = 0
export const draft = 1
export const submitted = 2
export const refused = 5

export function newOrder(backend: Backend, clinicId: string, orderType: number): Order {
  if (!backend.state.brands[orderType]) refuse('订单类型错误')
  const order: Order = {
    orderId: backend.clock.date().replaceAll('-', '').slice(2) + backend.newId(),
    clinicId,
    orderType,
    status: numbered,
    createTime: backend.clock.text(),
    urgent: false,
    info: {},
    stages: [{ id: backend.newId(), name: '初诊阶段' }],
  }
  backend.state.orders.push(order)
  return order
}

export function ownOrder({ state, clinic }: Pick<Ask, 'state' | 'clinic'>, orderId: unknown): Order {
  const order = state.orders.find((one) => one.orderId === String(orderId) && one.clinicId === clinic.clinicId)
  return order ?? refuse('病例不存在')
}

/** A new case is saved without naming its only stage. */
export function stageOf(order: Order, stageId: unknown): Stage {
  const stage = stageId ? order.stages.find(({ id }) => id === Number(stageId)) : order.stages[0]
  return stage ?? refuse('病例阶段不存在')
}

/** The case joined with its patient and its brand as they are now. */
export function joined(backend: Backend, { stages, info, clinicId: _, equityPackageId: __, ...order }: Order) {
  const patient = backend.state.patients.find(({ patientId }) => patientId === info.patientId)
  const brand = brandOf(backend.state, order.orderType, info.brandId)
  return {
    ...info,
    ...order,
    stageName: stages.at(-1)?.name,
    brandName: brand?.brandName,
    thirtyBrand: brand?.brandName === partnerBrand,
    ...(patient && {
      patientName: patient.name,
      patientGender: patient.gender,
      patientBirthday: patient.birthday,
      patientAge: ageOf(backend, patient),
      avatar: patient.avatarPath,
    }),
  }
}
