import { lacksPickUp } from '@/domain/models/pickUp'
import type { ImageRecord } from '@/domain/records/image'
import { labTime } from '@/utils/time/labTime'
import type { Backend } from '../app'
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

/** Refused models are gone: how others come is asked anew. Their parcel stays among the clinic's. */
export function recallModels({ backend, order: { clinicId }, stage: { images } }: At) {
  if (!images?.postModel) return
  const { state, clock } = backend
  const { expressNo, expressStatus, addressId, accessory = null } = images
  const { expressStartTime: startTime, expressEndTime: endTime } = images
  if (expressStatus === '1' && expressNo && !state.mailings.some((one) => one.expressNo === expressNo)) {
    const isInIt = ({ stages }: Order) => stages.some((stage) => stage.images?.expressNo === expressNo)
    const cases = state.orders.filter(isInIt).map(({ orderId }) => orderId)
    const parcel = {
      expressNo,
      clinicId,
      addressId: Number(addressId),
      startTime: startTime ?? '',
      endTime: endTime ?? '',
    }
    state.mailings.push({ ...parcel, accessory, photo: '', cases, made: [], receivedTime: clock.text() })
  }
  const blank = { expressNo: '', expressStatus: '', expressStartTime: null, expressEndTime: null, isCollect: false }
  Object.assign(images, { ...blank, postModel: false, guideMandible: false, accessory: null, modelChecked: [] })
}
