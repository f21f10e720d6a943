import { lacksPickUp } from '@/domain/models/pickUp'
import type { ImageRecord } from '@/domain/records/image'
import { labTime } from '@/utils/time/labTime'
import type { Backend } from '../area'
import type { At, Order } from './orders'

/** How an event tells of a parcel. */
export const parcelOf = (expressNo: string) => ({ expressType: '顺丰', expressNo })

export const newParcel = ({ newId }: Backend) => parcelOf(`SF${newId()}`)

/** When and where the courier shall come has been chosen with the case, and can still be kept. */
export const isArranged = ({ clock, state }: Backend, images: ImageRecord) =>
  images.expressType === 1 &&
  !lacksPickUp(images, labTime(clock.text())) &&
  state.addresses.some(({ id }) => id === Number(images.addressId))

/** Calls the courier when a case is sent off whose models are to be picked up; a joined pick-up is booked already. */
export function bookPickUp(backend: Backend, images: ImageRecord | undefined) {
  if (!images?.postModel || images.expressStatus === '1' || !isArranged(backend, images)) return
  images.expressNo = newParcel(backend).expressNo
  images.expressStatus = '1'
}

/** Keeps the parcel of these models among the clinic's, whatever becomes of the models. */
function noteArrival({ state, clock }: Backend, clinicId: string, images: ImageRecord) {
  const { expressNo = '', addressId, accessory = null, expressStartTime, expressEndTime } = images
  const known = state.mailings.find((one) => one.expressNo === expressNo)
  if (known) return void (known.receivedTime ??= clock.text())
  const isInIt = ({ stages }: Order) => stages.some((stage) => stage.images?.expressNo === expressNo)
  state.mailings.push({
    ...{ expressNo, clinicId, addressId: Number(addressId), accessory, photo: '' },
    ...{ startTime: expressStartTime ?? '', endTime: expressEndTime ?? '', receivedTime: clock.text() },
    ...{ cases: state.orders.filter(isInIt).map(({ orderId }) => orderId), made: [] },
  })
}

/** Refused models are gone; how others come is asked anew. */
export function recallModels({ backend, order, stage: { images } }: At) {
  if (!images?.postModel) return
  if (images.expressStatus === '1' && images.expressNo) noteArrival(backend, order.clinicId, images)
  const blank = { expressNo: '', expressStatus: '', expressStartTime: null, expressEndTime: null, isCollect: false }
  Object.assign(images, { ...blank, postModel: false, guideMandible: false, accessory: null, modelChecked: [] })
}
