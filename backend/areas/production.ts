import type { BatchProduct, Placement, ProductionOrder } from '@/api/production'
import type { PaySheet } from '@/api/stage'
import { STATUS } from '@/domain/order/orderStatus'
import { productionDetail } from '@/domain/production/productionDetail'
import { PRODUCT } from '@/domain/products'
import { toYuan } from '@/utils/money'
import { toRecord } from '@/utils/records'
import { type Backend, defineArea, refuse, reply } from '../area'
import { checkAddress } from '../core/addresses'
import { chosenPlan, isPaid, lastSteps, orderedBatches, totalSteps } from '../core/alignerPlan'
import { alignerLimit, surplusPrice } from '../core/alignerSeries'
import { type Batch, batchAt, extras, madeIn, makeBatch, ownBatch, receiveBatch, shipBatch } from '../core/batches'
import { priceExtras } from '../core/extraPieces'
import { goodsOf, specOf } from '../core/goods'
import { type At, type Stage, isTayuvon, joined, ownOrder, stageOf } from '../core/orders'
import { resume } from '../core/pause'
import { batchSteps } from '../core/payRecord'
import { ownPlan } from '../core/plans'
import { type Sheet, newSheet, placeOf } from '../core/sheets'
import { rightsOf } from '../core/treatments'
import { spendUrgentProduce } from '../core/vipRights'
import { checkSteps, dropUnpaidSteps, nextStep, orderSteps } from './aligner'
import { attachSteps } from './child'

declare module '../area' {
  interface State {
    /** Clinics that know of the new membrane. */
    toldOfMembrane: Set<string>
  }
  interface Lab {
    /** Of extra pieces, which the steps of their case tell nothing of. */
    shipExtras(batchId: number): void
  }
}

const inProduction = 1

/** The next aligners of a stage; those of the first one are paid before. */
export function placeOrder(at: At, sent: ProductionOrder) {
  const { backend, order, stage } = at
  const plan = chosenPlan(at) ?? refuse('方案尚未通过，不能下单')
  const isFirst = stage === order.stages.find(({ orderType }) => orderType === stage.orderType)
  if (isFirst && !isPaid(backend, plan)) refuse('方案暂未付款')
  checkSteps(at, sent)
  dropUnpaidSteps(at)
  resume(backend, order)
  if (sent.produceUrgent) spendUrgentProduce(backend.state, order.clinicId)
  orderSteps(at, sent, STATUS.producing)
}

const wearCycle = 15

/** A series may offer aligners of another membrane, which its clinics are told of once. */
function membraneOffer({ backend: { state }, order, stage }: At): Partial<Placement> {
  const { isEnabled, image, noUpImage, productText, noUpProductText } = rightsOf(state, order).mebrane ?? {}
  if (!isEnabled) return { isOpenMebrane: false }
  const lastChoice = state.batches.findLast(({ stageId, mebraneType }) => stageId === stage.id && mebraneType)
  const diagnosed = ({ diagnosis }: Stage) => Number(toRecord(diagnosis?.diagnosisInfo)?.mebrane)
  return {
    ...{ isOpenMebrane: true, mebraneTip: !state.toldOfMembrane.has(order.clinicId) },
    mebraneType: lastChoice?.mebraneType || diagnosed(stage) || diagnosed(order.stages[0]) || 1,
    ...{ image, noUpImage, productText, noUpProductText },
  }
}

/** What can be ordered next of a stage: the steps after those of its batches. */
function placement(at: At): Partial<Placement> {
  const { state } = at.backend
  const plan = chosenPlan(at)
  if (!plan) return {}
  const series = at.order.info.brandSerie
  const made = orderedBatches(at).map(({ begin = 0, end = 0, addressId }) => ({
    end,
    address: state.addresses.find(({ id }) => id === addressId),
    detail: productionDetail(plan.produceJson, { begin, end, series }),
  }))
  const last = made.at(-1)
  const { activeUp, activeDown } = last?.detail ?? {}
  const totalStep = totalSteps(plan)
  return {
    programId: plan.id,
    programSteps: { ...lastSteps(plan), totalSteps: totalStep },
    ...{ alreadyStep: last?.end ?? 0, beginStep: nextStep(at) },
    ...{ totalStep, maxStep: batchSteps, wearCycle },
    upperAlreadySteps: { minStep: activeUp?.stepStart, maxStep: activeUp?.stepEnd },
    lowerAlreadySteps: { minStep: activeDown?.stepStart, maxStep: activeDown?.stepEnd },
    activeTotal: made.reduce((sum, { detail: { content } }) => sum + content.activeUpNum + content.activeDownNum, 0),
    ...{ product: alignerLimit(series), activePrice: toYuan(surplusPrice) },
    lastAddressForm: last?.address,
    ...membraneOffer(at),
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
  const attached = batches.find(({ id }) => id === sheet.produceId)
  return { upTotalSteps: upSteps, downTotalSteps: downSteps, attachInfo: attached?.content as PaySheet['attachInfo'] }
}

/** Goods go with the batch that their sheet pays for, else with the first one after the payment. */
function goodsWith({ state }: Backend, batch: Batch): BatchProduct[] {
  const batches = state.batches.filter(({ orderId }) => orderId === batch.orderId)
  const carrier = ({ produceId, paid }: Sheet) =>
    batches.find(({ id, createTime }) => id === produceId || (paid && createTime >= paid.time))
  return state.sheets
    .filter((sheet) => sheet.orderId === batch.orderId && sheet.paid && carrier(sheet) === batch)
    .flatMap(({ choice }) => choice.productData ?? [])
    .map(({ productId, specId, num }) => {
      const { name, image } = goodsOf(state, specId)!
      return { productId, productName: name, image, spec: specOf(state, specId)!.name, num }
    })
}

export const production = defineArea({
  seed: () => ({ toldOfMembrane: new Set() }),

  handlers: {
    'GET /tayuline-api/stealth-place-order/findInfo': (ask) => {
      const order = ownOrder(ask, ask.query.orderId)
      return placement({ backend: ask.backend, order, stage: stageOf(order, ask.query.stageId) })
    },

    // Before over-correction.
    'GET /tayuline-api/stealth-place-order/maxActiveStep': (ask) => totalSteps(ownPlan(ask, ask.query.programId)),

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
              ...madeIn({ backend, order, stage }, batch),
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

    // Returns the batch; for a child the pay sheet.
    'POST /tayuline-api/stealth-place-order/attachPlace': (ask) => {
      const { backend, state, body } = ask
      checkAddress(ask, body.addressId)
      const order = ownOrder(ask, body.orderId)
      const at = { backend, order, stage: stageOf(order, body.stageId) }
      if (at.stage.orderType === PRODUCT.child) return attachSteps(at, body)
      const plan = chosenPlan(at)
      if (!plan || !orderedBatches(at).length) refuse('暂无付款生产方案')
      const { content, price } = priceExtras(plan, toRecord(body.produceJson) ?? refuse('生产内容错误'))
      const { remark, addressId } = body
      const { id } = makeBatch(at, { type: extras, content, remark, addressId: Number(addressId) })
      const { orderId, clinicId } = order
      newSheet(backend, { produceId: id, kind: 2, orderId, clinicId, stageId: at.stage.id, price })
      return reply(id, { tayuvon: isTayuvon(state, order) })
    },

    // Steps that were ordered beyond the limit of their series.
    'GET /tayuline-api/stealth-place-order/unPaidProd': (ask) => {
      const { sheets, batches } = ask.state
      const { orderId } = ownOrder(ask, ask.query.orderId)
      const sheet = sheets.find((one) => one.orderId === orderId && one.kind === 15 && !one.paid)
      const batch = batches.find(({ id }) => id === sheet?.produceId)
      if (!batch) return ''
      const at = placeOf(ask.backend, sheet!)!
      return { payId: batch.id, programId: chosenPlan(at)?.id, beginStep: batch.begin, endStep: batch.end }
    },

    'POST /tayuline-api/stealth-place-order/confirmGoods/{produceId}': (ask) => {
      receiveBatch(ask.backend, ownBatch(ask, ask.params.produceId).id)
      return null
    },
  },

  lab: (backend) => ({ shipExtras: (batchId) => shipBatch(backend, batchId) }),

  desk: (backend) =>
    backend.state.batches
      .filter(({ type, status }) => type === extras && status === inProduction)
      .map(({ id, orderId }) => ({
        title: `附加生产 ${orderId}`,
        text: joined(backend, batchAt(backend, id).order).patientName,
        buttons: [{ label: '发货', action: 'shipExtras', args: [id] }],
      })),
})
