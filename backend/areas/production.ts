import type { BatchProduct, Placement, ProductionOrder } from '@/api/production'
import type { PaySheet } from '@/api/stage'
import { productionDetail } from '@/domain/production/productionDetail'
import type { Backend } from '../app'
import { defineArea, refuse } from '../area'
import { type Batch, makeBatch, ownBatch, receiveBatch } from '../batches'
import { type At, latest, ownOrder, stageOf } from '../orders'
import { resume } from '../pause'
import { batchSteps } from '../payRecord'
import { ownPlan } from '../plans'
import { type Sheet, placeOf } from '../sheets'
import { checkAddress } from './addresses'
import { chosenPlan, isPaid, lastSteps } from './aligner'
import { goodsOf, specOf } from './goods'
import { spendUrgentProduce } from './vipRights'

/** The next aligners of a stage; those of the first one are paid before. */
export function placeOrder(at: At, sent: ProductionOrder) {
  const { backend, order, stage } = at
  const { begin, end, remark, remindDate, produceUrgent, addressId } = sent
  const plan = chosenPlan(at) ?? refuse('方案尚未通过，不能下单')
  if (stage === order.stages[0] && !isPaid(backend, plan)) refuse('方案暂未付款')
  const last = backend.state.batches.findLast(({ stageId, type }) => stageId === stage.id && type === 1)
  if (last && last.status !== 3) refuse('已有生产单暂未确认收货，确认收货后即可进行下单')
  resume(backend, order)
  if (produceUrgent) spendUrgentProduce(backend.state, order.clinicId)
  makeBatch(at, { begin, end, remark, remindDate, urgent: produceUrgent, addressId: Number(addressId) }, 23)
}

const wearCycle = 15

/** What can be ordered next of a stage: the steps after those of its batches. */
function placement(at: At): Partial<Placement> {
  const { state } = at.backend
  const plan = chosenPlan(at)
  if (!plan) return {}
  const made = state.batches
    .filter(({ stageId, type }) => stageId === at.stage.id && type === 1)
    .map(({ begin = 0, end = 0, addressId }) => ({
      end,
      address: state.addresses.find(({ id }) => id === addressId),
      detail: productionDetail(plan.produceJson, { begin, end, series: at.order.info.brandSerie }),
    }))
  const last = made.at(-1)
  const { activeUp, activeDown } = last?.detail ?? {}
  const steps = lastSteps(plan)
  const totalStep = Math.max(...Object.values(steps), 0)
  return {
    programId: plan.id,
    programSteps: { ...steps, totalSteps: totalStep },
    ...{ alreadyStep: last?.end ?? 0, beginStep: last ? last.end + 1 : 0 },
    ...{ totalStep, maxStep: batchSteps, wearCycle },
    upperAlreadySteps: { minStep: activeUp?.stepStart, maxStep: activeUp?.stepEnd },
    lowerAlreadySteps: { minStep: activeDown?.stepStart, maxStep: activeDown?.stepEnd },
    activeTotal: made.reduce((sum, { detail: { content } }) => sum + content.activeUpNum + content.activeDownNum, 0),
    lastAddressForm: last?.address,
  }
}

/** What is made for a pay sheet. */
export function producedFor(
  backend: Backend,
  sheet: Sheet,
): Pick<PaySheet, 'upTotalSteps' | 'downTotalSteps' | 'attachInfo'> {
  const { plans, batches } = backend.state
  const plan = plans.find(({ id }) => id === sheet.planId)
  if (plan) return lastSteps(plan)
  const { upSteps = '', downSteps = '' } = placeOf(backend, sheet)?.stage.images?.produceInfo ?? {}
  const attached = batches.find(({ id }) => id === sheet.payInfoId)
  return { upTotalSteps: upSteps, downTotalSteps: downSteps, attachInfo: attached?.content as PaySheet['attachInfo'] }
}

/** Goods go with the first batch after their payment; an attached production has its sheet's number. */
function goodsWith({ state }: Backend, batch: Batch): BatchProduct[] {
  const batches = state.batches.filter(({ orderId }) => orderId === batch.orderId)
  const carrier = ({ payInfoId, paid }: Sheet) =>
    batches.find(({ id, createTime }) => id === payInfoId || (paid && createTime >= paid.time))
  return state.sheets
    .filter((sheet) => sheet.orderId === batch.orderId && sheet.paid && carrier(sheet) === batch)
    .flatMap(({ choice }) => choice.productData ?? [])
    .map(({ productId, specId, num }) => {
      const { name, image } = goodsOf(state, specId)!
      return { productId, productName: name, image, spec: specOf(state, specId)!.name, num }
    })
}

export const production = defineArea({
  handlers: {
    'GET /tayuline-api/stealth-place-order/findInfo': (ask) => {
      const order = ownOrder(ask, ask.query.orderId)
      return placement({ backend: ask.backend, order, stage: stageOf(order, ask.query.stageId) })
    },

    // Before over-correction.
    'GET /tayuline-api/stealth-place-order/maxActiveStep': (ask) =>
      Math.max(...Object.values(lastSteps(ownPlan(ask, ask.query.programId)))),

    // Newest first.
    'GET /tayuline-api/stealth-place-order/record/{orderId}[/{stageId}]': (ask) => {
      const { backend, state, params } = ask
      const order = ownOrder(ask, params.orderId)
      const stages = params.stageId ? [stageOf(order, params.stageId)] : order.stages
      const shown = (batch: Batch) => {
        const { id, type, status, createTime, expressNo, stageId } = batch
        const stageName = stages.find((stage) => stage.id === stageId)?.name
        return { id, type, status, createTime, expressNo, stageName, products: goodsWith(backend, batch) }
      }
      return stages
        .flatMap((stage) =>
          state.batches
            .filter(({ stageId }) => stageId === stage.id)
            .map((batch) => ({
              ...shown(batch),
              ...backend.kinds[stage.orderType]?.produce({ ...latest(backend, order), stage }, batch).record,
            })),
        )
        .reverse()
    },

    'POST /tayuline-api/stealth-place-order/placeOrder': (ask) => {
      const { backend, body } = ask
      checkAddress(ask, body.addressId)
      const order = ownOrder(ask, body.orderId)
      placeOrder({ backend, order, stage: stageOf(order, body.stageId) }, body)
      return null
    },

    'POST /tayuline-api/stealth-place-order/confirmGoods/{produceId}': (ask) => {
      receiveBatch(ask.backend, ownBatch(ask, ask.params.produceId).id)
      return null
    },
  },
})
