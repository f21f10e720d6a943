import { STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import type { ImageRecord } from '@/domain/records/image'
import { type Ask, refuse } from '../area'
import { type At, type Order, type Stage, isTakenBack, latest, move, openStage } from './orders'
import { warrantyOf } from './warranty'

/*
 * The end of the road of a fixed denture, an appliance or a removable denture: the dentist accepts it, or it is
 * made anew.
 */

type Records = Pick<Stage, 'diagnosis' | 'images'>

export const isRework = ({ name }: Stage) => isStage('rework', name)

/** The stage of which a rework is made anew: it still names all that was ordered. */
export function orderedIn({ stages }: Order, stage: Stage): Stage {
  const before = stages.slice(0, stages.indexOf(stage) + 1)
  return before.findLast((one) => one.orderType === stage.orderType && !isRework(one)) ?? stage
}

/** An image record as the app has sent it, but for the ids beside it. */
export function recordOf(ask: Ask, { orderId: _, stageId: __, ...record }: ImageRecord = {}): ImageRecord {
  // What was typed is kept, also where its address has been deleted since.
  const address = ask.state.addresses.find(({ id }) => id === Number(record.addressId))
  if (address && address.clinicId !== ask.clinic.clinicId) refuse('地址不存在')
  return record
}

/** The dentist's word about a product that has arrived; with a refusal come the records of the rework. */
export function judge(at: At, isAccepted: boolean, records: Records = {}) {
  const { stage } = at
  const status = stage.events.at(-1)?.status
  // Refused data of a rework are sent again by the same request.
  if (!isAccepted && isRework(stage) && status === STATUS.dataRefused) {
    Object.assign(stage, records)
    return move(at, STATUS.submitted)
  }
  if (status !== STATUS.toAccept) refuse('当前状态不能验收')
  move(at, isAccepted ? STATUS.accepted : STATUS.rejected)
  if (!isAccepted) openRework(at, records)
}

export function openRework(at: At, records: Records) {
  const earlier = at.order.stages.filter(isRework).length
  openStage(at, `返工阶段${earlier ? earlier + 1 : ''}`, STATUS.submitted, records)
}

/** The product stands as before: one that was not accepted waits for the dentist's word again. */
export function endRework({ backend, order }: At) {
  const at = latest(backend, order)
  const { events } = at.stage
  if (events.at(-1)?.status !== STATUS.rejected) return
  move(at, STATUS.toAccept, events.findLast(({ status }) => status === STATUS.toAccept)?.remark)
}

/** Whether an accepted product may come back, and why not. */
export function afterSale({ backend, order, stage }: At): { isAllowed: boolean; tips: string } {
  const warranty = warrantyOf(backend, order)
  // One rework at a time.
  const rework = order.stages.findLast((one) => isRework(one) && one.orderType === stage.orderType && !isTakenBack(one))
  if ([stage, rework ?? stage].some(({ events }) => events.at(-1)?.status !== STATUS.accepted))
    return { isAllowed: false, tips: '产品验收合格后才能申请售后返工' }
  const isAllowed = Boolean(warranty && warranty.warrantyEndTime > backend.clock.text())
  return { isAllowed, tips: isAllowed ? '' : '产品已超过质保期，无法申请售后返工' }
}

/** Whether a product can be made anew: in place of its acceptance, after it, or once a refused rework is corrected. */
export function mayRework(at: At): boolean {
  const status = at.stage.events.at(-1)?.status
  const isOpen = status === STATUS.toAccept || (isRework(at.stage) && status === STATUS.dataRefused)
  return isOpen || afterSale(at).isAllowed
}
