import type { EventRemark } from '@/api/stage'
import { isOfModels } from '@/domain/models/modelSets'
import { STATUS } from '@/domain/order/orderStatus'
import type { Step } from '../area'
import { type Batch, type ProductionStatus, makeBatch, shipBatch } from './batches'
import { type Message, isConfirmed } from './messages'
import { type At, move } from './orders'
import { recallModels } from './parcels'
import { type Plan, decide, sendPlan } from './plans'
import { isUrgent } from './sheets'

/*
 * Buttons of the laboratory's desk that orders of several types have.
 */

export const to = (label: string, status: number, remark?: EventRemark): Step => ({
  label,
  act: (at) => move(at, status, remark),
})

/** Only what the clinic has sent can be wrong. */
function refusalOf({ stage: { images } }: At): EventRemark {
  const { imageInfoList = [], postModel, scanOrderInfo } = images ?? {}
  if (imageInfoList.some((file) => !isOfModels(file)))
    return { dataType: '口内照片', reason: '照片不清晰，请重新拍摄后上传' }
  return imageInfoList.length || postModel || scanOrderInfo
    ? { dataType: '模型', reason: '模型不完整，请重新提供' }
    : { dataType: '产品信息', reason: '产品信息有误，请核对后重新提交' }
}

export const checkData: Step[] = [
  to('通过', STATUS.dataPassed),
  {
    label: '不通过',
    act(at) {
      const refusal = refusalOf(at)
      if (refusal.dataType === '模型') recallModels(at)
      move(at, STATUS.dataRefused, { ...refusal, docUrl: 'document/refused.pdf' })
    },
  },
]

/** The clinic may have left the design to the laboratory. */
const needsNoDecision = ({ stage: { images, diagnosis } }: At) =>
  images?.dentureProgramDecision || diagnosis?.programReview === 1

export const review = (label = '送审', plan?: Partial<Plan>): Step => ({
  label,
  act(at) {
    const { id } = sendPlan(at, plan)
    if (needsNoDecision(at)) decide(at.backend, id, true)
  },
})

export const produce = (
  label: string,
  status: ProductionStatus,
  details: (at: At) => Partial<Batch> = () => ({}),
): Step => ({
  label,
  act(at) {
    const { sheets } = at.backend.state
    const urgent = sheets.some(({ orderId, paid, choice }) => orderId === at.order.orderId && paid && isUrgent(choice))
    makeBatch(at, { addressId: addressOf(at), urgent, ...details(at) }, status)
  },
})

/** Where the order's parcels go, as long as its payment names no other address. */
export function addressOf({ backend: { state }, order, stage }: At): number | undefined {
  const sheet = state.sheets.findLast(({ orderId, choice }) => orderId === order.orderId && choice.addressId)
  const own = state.addresses.filter(({ clinicId }) => clinicId === order.clinicId)
  const chosen = Number(sheet?.choice.addressId ?? stage.images?.addressId)
  return (own.find(({ id }) => id === chosen) ?? own.find(({ isDefault }) => isDefault) ?? own[0])?.id
}

/** A clinic that wants to see photos first has to confirm them. */
export function mayShip({ backend, order, stage }: At) {
  const isShown = (one: Message) => one.orderId === order.orderId && isConfirmed(one)
  return stage.images?.confirmDelivery !== 1 || backend.state.messages.some(isShown)
}

export const ship: Step = {
  label: '发货',
  act: ({ backend, stage }) => shipBatch(backend, Number(stage.events.at(-1)!.remark.produceId)),
  when: mayShip,
}
