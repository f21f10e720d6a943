import { STATUS } from '@/domain/order/orderStatus'
import { type Kind, defineArea, refuse, reply } from '../area'
import { batchAt, makeBatch } from '../core/batches'
import { type At, isTayuvon, move, ownOrder, stageOf } from '../core/orders'
import { isPaidBefore, nameOf, planAt } from '../core/plans'
import { newSheet } from '../core/sheets'
import { checkData, produce, review, ship, to } from '../core/steps'
import { sampleChild } from '../samples/child'

/** Attached to the production of a stage; the number of batch and pay sheet alike. */
const attached = 2
/** A treatment is made of trainers that are worn one after the other. */
const trainers = 4
/** Of one that is made once more, in cents. */
const trainerPrice = 60_000

const producedSteps = ({ backend, stage }: At) =>
  backend.state.batches.some(({ stageId, type }) => stageId === stage.id && type !== attached) ? trainers : 0

/** Makes steps of a stage once more; `produceJson` names them: "1,3". */
export function attachSteps(at: At, sent: { produceJson?: unknown; remark?: string; addressId?: unknown }) {
  const { backend, order, stage } = at
  const steps = String(sent.produceJson).split(',').map(Number)
  if (!steps.every((step) => step >= 1 && step <= producedSteps(at))) refuse('生产内容错误')
  const details = { content: { steps }, remark: sent.remark, addressId: Number(sent.addressId) }
  const { id } = makeBatch(at, { type: attached, ...details })
  const { orderId, clinicId } = order
  const { payInfoId } = newSheet(backend, {
    ...{ produceId: id, kind: attached, orderId, clinicId, stageId: stage.id },
    price: steps.length * trainerPrice,
  })
  return reply(payInfoId, { tayuvon: isTayuvon(backend.state, order) })
}

const makeTrainers = produce('排产', STATUS.producing)

/** Paid by its plan, as aligners are. */
export const childKind: Kind = {
  steps: {
    [STATUS.submitted]: checkData,
    [STATUS.dataPassed]: [to('待设计', STATUS.designToStart)],
    [STATUS.designToStart]: [to('设计中', STATUS.designUnderWay)],
    [STATUS.designUnderWay]: [review('送审', { price: 280_000 })],
    [STATUS.planPassed]: [
      { ...to('提供方案', STATUS.planToProduce), when: (at) => !isPaidBefore(at) },
      { ...makeTrainers, when: isPaidBefore },
    ],
    [STATUS.planToChange]: [to('重新设计', STATUS.designUnderWay)],
    [STATUS.paid]: [makeTrainers],
    [STATUS.producing]: [ship],
  },
  produce({ stage: { diagnosis } }) {
    const text = JSON.stringify(diagnosis?.childProduct ?? [{ num: 1 }])
    return { remark: { produceRequirement: text }, record: { produceInfo: text } }
  },
  paid(at, { kind, produceId, planId, paid, choice }) {
    if (kind === attached) return void (batchAt(at.backend, produceId).batch.status = 1)
    const { plan } = planAt(at.backend, planId)
    move(at, STATUS.paid, { ...nameOf(plan), payType: paid!.payType, invoiceType: choice.invoiceType })
  },
}

export const child = defineArea({
  seed(backend) {
    sampleChild(backend)
    return {}
  },

  handlers: {
    'POST /tayuline-api/child/prodStep/{orderId}/{stageId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      return producedSteps({ backend: ask.backend, order, stage: stageOf(order, ask.params.stageId) })
    },
  },
})
