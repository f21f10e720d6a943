import type { Delivery, ModelMailing } from '@/api/patient'
import { STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { ImageRecord } from '@/domain/records/image'
import { type Ask, type Backend, defineArea, page, refuse, reply } from '../area'
import { checkAddress } from '../core/addresses'
import {
  type Event,
  type Order,
  joined,
  latest,
  move,
  newOrder,
  newestStage,
  ownOrder,
  statusOf,
  submitTimeOf,
} from '../core/orders'
import { isArranged, newParcel } from '../core/parcels'
import { addPatient } from '../core/patients'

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
  /** Those of them that this mailing has made, for patients who were only named. */
  made: string[]
  /** When the laboratory got the parcel. */
  receivedTime?: string
}

declare module '../area' {
  interface State {
    mailings: Mailing[]
  }
  interface Lab {
    receiveModels(expressNo: string): void
  }
}

interface PickUp {
  order: Order
  images: ImageRecord
  events: Event[]
}

/** The laboratory has a use for what is sent there. */
function takesParcels(order: Order): boolean {
  const status = statusOf(order)
  return status !== STATUS.cancelled && status !== STATUS.ignored
}

/** Models, or pieces that were tried in, lie in the clinic, and no courier is called or will be with the payment. */
export function waitsForMailing(backend: Backend, order: Order): boolean {
  const { images, events } = newestStage(order)
  const isWaiting = images?.postModel && images.expressStatus !== '1' && !isArranged(backend, images)
  const isMailedAhead = backend.state.mailings.some(({ made }) => made.includes(order.orderId))
  return takesParcels(order) && Boolean(events.at(-1)?.remark.hasPost || (isWaiting && !isMailedAhead))
}

/** Calls a courier; nothing of these cases waits in the clinic any more. */
export function mail({ state }: Backend, mailing: Mailing) {
  const { expressNo, startTime: expressStartTime, endTime: expressEndTime, cases } = mailing
  state.mailings.push(mailing)
  for (const order of state.orders.filter(({ orderId }) => cases.includes(orderId))) {
    const { images, events } = newestStage(order)
    const remark = events.at(-1)?.remark
    if (remark?.hasPost) remark.hasPost = false
    if (images?.postModel && images.expressStatus !== '1') {
      Object.assign(images, { expressStatus: '1', expressNo, expressStartTime, expressEndTime })
    }
  }
}

/** Couriers who were called with a case. */
const pickUps = ({ state, clinic }: Ask): PickUp[] => {
  const mailed = state.mailings.map(({ expressNo }) => expressNo)
  return state.orders
    .filter((order) => order.clinicId === clinic.clinicId)
    .flatMap((order) =>
      order.stages.flatMap(({ images, events }) =>
        images?.expressStatus === '1' && !mailed.includes(images.expressNo ?? '') ? [{ order, images, events }] : [],
      ),
    )
}

/** Parcels that still wait for the courier, the next one first. */
const waiting = (ask: Ask) =>
  pickUps(ask)
    .filter(({ order, images }) => submitTimeOf(order) && (images.expressEndTime ?? '') > ask.backend.clock.text())
    .sort((one, other) => (one.images.expressStartTime ?? '').localeCompare(other.images.expressStartTime ?? ''))

const own = <Row extends { clinicId: string }>({ clinic }: Ask, rows: Row[]) =>
  rows.filter(({ clinicId }) => clinicId === clinic.clinicId)

/** Cases whose models wait to be mailed. */
export const unsentModels = (ask: Ask): Order[] =>
  own(ask, ask.state.orders).filter((order) => submitTimeOf(order) && waitsForMailing(ask.backend, order))

/** A case with its patient as lists name them. */
function caseOf(backend: Backend, order: Order) {
  const {
    patientGender: gender,
    patientBirthday: birthday,
    patientAge,
    patientName = '',
    ...rest
  } = joined(backend, order)
  return { ...rest, patientName, gender, birthday, age: patientAge ?? undefined }
}

/** Parcels on their way to the laboratory or there already, one row for each of their cases, the last first. */
function mailed(ask: Ask): ModelMailing[] {
  const { backend, state } = ask
  const now = backend.clock.text()
  const rowOf = (order: Order, parcel: Partial<ModelMailing>, receivedTime?: string): ModelMailing => {
    const { expressEndTime = '' } = parcel
    return {
      ...{ ...caseOf(backend, order), id: order.orderId },
      ...{ expressStatus: 1, ...parcel, received: Boolean(receivedTime) },
      deliveryTime: expressEndTime < now ? expressEndTime : undefined,
    }
  }
  const mailings = own(ask, state.mailings).flatMap((one) =>
    state.orders
      .filter(({ orderId }) => one.cases.includes(orderId))
      .map((order) =>
        rowOf(
          order,
          {
            ...{ expressNo: one.expressNo, expressStartTime: one.startTime, expressEndTime: one.endTime },
            isNewFlag: one.made.includes(order.orderId) && !submitTimeOf(order),
          },
          one.receivedTime,
        ),
      ),
  )
  const booked = pickUps(ask).map(({ order, images: { expressNo, expressStartTime, expressEndTime }, events }) =>
    rowOf(
      order,
      {
        ...{ expressNo, expressStartTime: expressStartTime ?? undefined },
        expressEndTime: expressEndTime ?? undefined,
      },
      events.find(({ status }) => status === STATUS.dataPassed)?.createTime,
    ),
  )
  return [...booked, ...mailings].reverse()
}

const patientName = ({ state }: Pick<Ask, 'state'>, { info }: Order) =>
  state.patients.find(({ patientId }) => patientId === info.patientId)?.name ?? ''

export const modelSend = defineArea({
  seed: () => ({ mailings: [] }),

  handlers: {
    // A patient who was only named gets a draft, which the clinic completes later.
    'POST /tayuline-api/modelSend/delivery': (ask) => {
      const { backend, clinic, account, body } = ask
      const { addressId, expressStartTime: startTime, expressEndTime: endTime, accessory, photo } = body
      const list = (body.list ?? []) as Delivery['list']
      checkAddress(ask, addressId)
      if (!addressId || !list.length || !(endTime > backend.clock.text())) refuse('请选择取件地址和取件时间')
      const known = list.flatMap(({ orderId }) => (orderId ? ownOrder(ask, orderId) : []))
      if (!known.every(takesParcels)) refuse('病例已取消或忽略，无法寄送模型')
      const { clinicId } = clinic
      const made = list
        .filter(({ orderId }) => !orderId)
        .map(({ name = '', orderType }) => {
          const order = newOrder(backend, clinicId, Number(orderType) as OrderType, account.userId)
          const { patientId } = addPatient(backend, clinicId, { name })
          Object.assign(order.info, { orderType: order.orderType, patientId, doctorName: account.employeeName })
          move(latest(backend, order), STATUS.incomplete)
          return order.orderId
        })
      const { expressNo } = newParcel(backend)
      const cases = [...known.map(({ orderId }) => orderId), ...made]
      mail(backend, { expressNo, clinicId, addressId, startTime, endTime, accessory, photo, cases, made })
      return made[0] ?? null
    },

    'POST /tayuline-api/modelSend/list': (ask) => {
      const { backend, body } = ask
      const unsent = () => unsentModels(ask).map((order) => ({ ...caseOf(backend, order), id: newestStage(order).id }))
      const sent = mailed(ask)
      return reply(page<object>(Number(body.expressStatus) === 1 ? sent : unsent(), body), {
        countUnReceived: sent.filter(({ received }) => !received).length,
      })
    },

    'POST /tayuline-api/modelSend/listOrder': (ask) => {
      const name = String(ask.body.name ?? '').trim()
      const found = own(ask, ask.state.orders).filter(
        (order) => submitTimeOf(order) && takesParcels(order) && patientName(ask, order).includes(name),
      )
      const { list, ...paging } = page(found.reverse(), ask.body)
      return { list: list.map((order) => caseOf(ask.backend, order)), ...paging }
    },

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
      const now = ask.backend.clock.text()
      const mailing = own(ask, ask.state.mailings).find(({ expressNo }) => expressNo === ask.params.expressNo)
      if (mailing) {
        return [
          { acceptTime: mailing.startTime, acceptStation: '已预约上门取件，等待快递员揽收' },
          { acceptTime: mailing.endTime, acceptStation: '快递员已揽收，正发往技工所' },
          { acceptTime: mailing.receivedTime ?? '', acceptStation: '技工所已签收' },
        ].filter(({ acceptTime }, step) => !step || (acceptTime && acceptTime <= now))
      }
      const pickUp = pickUps(ask).find(({ images }) => images.expressNo === ask.params.expressNo)
      const shipped = ask.state.orders
        .filter(({ clinicId }) => clinicId === ask.clinic.clinicId)
        .flatMap(({ stages }) => stages.flatMap(({ events }) => events))
        .find(({ remark }) => remark.expressNo === ask.params.expressNo)
      if (!pickUp && shipped) return [{ acceptTime: shipped.createTime, acceptStation: '快递员已揽收' }]
      const exchange = own(ask, ask.state.exchanges).find(({ logisticsNo }) => logisticsNo === ask.params.expressNo)
      if (exchange) return [{ acceptTime: exchange.shipTime, acceptStation: '快递员已揽收' }]
      if (!pickUp) refuse('查询物流不存在')
      const { order, images } = pickUp
      const booked = { acceptTime: submitTimeOf(order), acceptStation: '已预约上门取件，等待快递员揽收' }
      const taken = { acceptTime: images.expressEndTime, acceptStation: '快递员已揽收，正发往技工所' }
      return (images.expressEndTime ?? '') > ask.backend.clock.text() ? [booked] : [booked, taken]
    },
  },

  lab: (backend) => ({
    receiveModels(expressNo) {
      const mailing = backend.state.mailings.find((one) => one.expressNo === expressNo) ?? refuse('快递不存在')
      mailing.receivedTime = backend.clock.text()
    },
  }),

  desk: ({ state }) =>
    state.mailings
      .filter(({ receivedTime }) => !receivedTime)
      .map(({ expressNo, cases }) => ({
        title: `模型快递 ${expressNo}`,
        text: state.orders
          .filter(({ orderId }) => cases.includes(orderId))
          .map((order) => `${patientName({ state }, order)} ${order.orderId}`)
          .join('，'),
        buttons: [{ label: '已收件', action: 'receiveModels', args: [expressNo] }],
      })),
})
