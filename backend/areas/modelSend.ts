import type { ImageRecord } from '@/domain/records/image'
import type { Backend } from '../app'
import { type Ask, defineArea, page, refuse } from '../area'
import { type Order, joined, ownOrder, submitTimeOf } from '../orders'
import { checkAddress } from './addresses'

/** A courier that picks up models for several cases at once. */
export interface Mailing {
  expressNo: string
  clinicId: string
  addressId: number
  startTime: string
  endTime: string
  /** JSON text: enclosure to its count. */
  accessory: string | null
  photo: string
  /** Their order ids. */
  cases: string[]
}

declare module '../area' {
  interface State {
    mailings: Mailing[]
  }
}

interface PickUp {
  order: Order
  images: ImageRecord
}

/** How an event tells of a parcel. */
export const parcelOf = (expressNo: string) => ({ expressType: '顺丰', expressNo })

export const newParcel = ({ newId }: Backend) => parcelOf(`SF${newId()}`)

/** Calls the courier when a case is sent off whose models are to be picked up; a joined pick-up is booked already. */
export function bookPickUp(backend: Backend, images: ImageRecord | undefined) {
  if (!images?.postModel || images.expressType !== 1 || images.expressStatus === '1') return
  if (!images.addressId || !images.expressEndTime) return
  images.expressNo = newParcel(backend).expressNo
  images.expressStatus = '1'
}

/** Models, or pieces that were tried in, still lie in the clinic without a courier. */
export function waitsForMailing({ state }: Backend, { orderId, stages }: Order): boolean {
  const { images, events } = stages.at(-1)!
  const waits = events.at(-1)?.remark.hasPost || (images?.postModel && images.expressStatus !== '1')
  return Boolean(waits && !state.mailings.some(({ cases }) => cases.includes(orderId)))
}

const pickUps = ({ state, clinic }: Ask): PickUp[] =>
  state.orders
    .filter((order) => order.clinicId === clinic.clinicId)
    .flatMap((order) =>
      order.stages.flatMap(({ images }) => (images?.expressStatus === '1' ? [{ order, images }] : [])),
    )

/** Parcels that still wait for the courier, the next one first. */
const waiting = (ask: Ask) =>
  pickUps(ask)
    .filter(({ order, images }) => submitTimeOf(order) && (images.expressEndTime ?? '') > ask.backend.clock.text())
    .sort((one, other) => (one.images.expressStartTime ?? '').localeCompare(other.images.expressStartTime ?? ''))

/** Couriers that were called, one row for each of their cases, the last first. */
const mailed = ({ backend, state, clinic }: Ask) =>
  state.mailings
    .filter(({ clinicId }) => clinicId === clinic.clinicId)
    .flatMap(({ cases, expressNo, startTime: expressStartTime, endTime: expressEndTime }) =>
      state.orders
        .filter(({ orderId }) => cases.includes(orderId))
        .map((order) => ({ ...joined(backend, order), expressStatus: 1, expressNo, expressStartTime, expressEndTime })),
    )
    .reverse()

const patientName = ({ state }: Ask, { info }: Order) =>
  state.patients.find(({ patientId }) => patientId === info.patientId)?.name ?? ''

export const modelSend = defineArea({
  seed: () => ({ mailings: [] }),

  handlers: {
    'POST /tayuline-api/modelSend/delivery': (ask) => {
      const { backend, state, clinic, body } = ask
      const { addressId, expressStartTime: startTime, expressEndTime: endTime, accessory, photo } = body
      const cases = (body.list as { orderId?: string }[]).map(({ orderId }) => ownOrder(ask, orderId).orderId)
      checkAddress(ask, addressId)
      if (!addressId || !cases.length || !(endTime > backend.clock.text())) refuse('请选择取件地址和取件时间')
      const { expressNo } = newParcel(backend)
      const { clinicId } = clinic
      state.mailings.push({ expressNo, clinicId, addressId, startTime, endTime, accessory, photo, cases })
      return null
    },

    'POST /tayuline-api/modelSend/list': (ask) =>
      page(Number(ask.body.expressStatus) === 1 ? mailed(ask) : [], ask.body),

    'POST /tayuline-api/modelSend/check-merge': (ask) => {
      const id = waiting(ask)[0]?.images.addressId
      const address = ask.state.addresses.find((one) => one.id === Number(id))
      return address ?? {}
    },

    'POST /tayuline-api/modelSend/sendRemind': (ask) => {
      const { addressId, orderId } = ask.body
      const there = waiting(ask).filter(
        ({ order, images }) => order.orderId !== orderId && String(images.addressId) === String(addressId),
      )
      if (!there.length) return {}
      const { expressNo, expressStartTime, expressEndTime } = there[0].images
      return {
        list: there
          .filter(({ images }) => images.expressNo === expressNo)
          .map(({ order }) => ({ orderId: order.orderId, patientName: patientName(ask, order) })),
        expressNo,
        expressStartTime,
        expressEndTime,
      }
    },

    // Oldest event first.
    'GET /tayuline-api/modelSend/detail/{expressNo}': (ask) => {
      const pickUp = pickUps(ask).find(({ images }) => images.expressNo === ask.params.expressNo)
      const shipped = ask.state.orders
        .filter(({ clinicId }) => clinicId === ask.clinic.clinicId)
        .flatMap(({ stages }) => stages.flatMap(({ events }) => events))
        .find(({ remark }) => remark.expressNo === ask.params.expressNo)
      if (!pickUp && shipped) return [{ acceptTime: shipped.createTime, acceptStation: '快递员已揽收' }]
      if (!pickUp) refuse('查询物流不存在')
      const { order, images } = pickUp
      const booked = { acceptTime: submitTimeOf(order), acceptStation: '已预约上门取件，等待快递员揽收' }
      const taken = { acceptTime: images.expressEndTime, acceptStation: '快递员已揽收，正发往技工所' }
      return (images.expressEndTime ?? '') > ask.backend.clock.text() ? [booked] : [booked, taken]
    },
  },
})
