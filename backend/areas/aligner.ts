import type { ProductionOrder } from '@/api/production'
import type { SeriesUpgrade } from '@/api/stage'
import { RESTART_BEGUN } from '@/domain/order/alignerActions'
import { ALIGNERS_OVER, DATA_DUE, STATUS } from '@/domain/order/orderStatus'
import { diffNum } from '@/domain/production/alignerLimit'
import { productionDetail } from '@/domain/production/productionDetail'
import { PRODUCT } from '@/domain/products'
import type { AlignerBrand } from '@/domain/records/brand'
import { toRecord } from '@/utils/records'
import { type Ask, type Kind, type Step, defineArea, refuse, reply } from '../area'
import { checkAddress } from '../core/addresses'
import { alignerPlan, chosenPlan, lastSteps, orderedBatches, totalSteps } from '../core/alignerPlan'
import { alignerLimit, listedUpgrades, surplusPrice, upgradesOf } from '../core/alignerSeries'
import { type Batch, type ProductionStatus, batchAt, makeBatch, produce, retainers, trackOf } from '../core/batches'
import { type At, type Order, joined, move, openStage, ownData, ownOrder, stageOf, stageTypeOf } from '../core/orders'
import { pause, resume } from '../core/pause'
import { dropSheet } from '../core/payments'
import { type Plan, isPaidBefore, nameOf, sendPlan, showRoughPlan } from '../core/plans'
import { type Sheet, addressIdOf, expertSheets, isFinal, newSheet } from '../core/sheets'
import { addressOf, checkData, ship, to } from '../core/steps'
import { freeRestartsOf, warrantyOf } from '../core/warranty'
import { sampleAligners } from '../samples/aligners'
import { sampleLargeClinic } from '../samples/largeClinic'

declare module '../core/batches' {
  interface Batch {
    /** Of what aligners are made: 1 a single layer, 2 three. */
    mebraneType?: number
  }
}

declare module '../core/sheets' {
  interface Sheet {
    /** To which the case moves on once this is paid. */
    series?: string
  }
}

/** Kinds of pay sheets. */
const restart = 3
const difference = 9
const otherSeries = 13
const moreSteps = 15

const restartPrice = 50_000
const expertPrice = 30_000

const isRestart = ({ stage }: At) => stageTypeOf(stage) === 2
const isEnd = ({ stage }: At) => stageTypeOf(stage) === 4

const sendDesign: Step = { label: '送审', act: (at) => void sendPlan(at, alignerPlan(40)) }
const roughDesign: Step = { label: '大致完成', act: (at) => showRoughPlan(at, alignerPlan(30)) }

const stopProduction: Step = {
  label: '终止',
  act: (at) => move(at, STATUS.stopped, { ...trackOf(at.stage.events.at(-1)!.remark), reason: '应医生要求终止生产' }),
}

/** What the form that ends a treatment asks for. */
const retainerForm = ({ stage }: At) =>
  stage.diagnosis?.diagnosisInfo as
    { customRetainer?: number; addressId?: number; produceSteps?: { upSteps?: number; downSteps?: number } } | undefined

const wantsRetainer = (at: At) => isEnd(at) && retainerForm(at)?.customRetainer === 1

const makeRetainer: Step = {
  label: '排产',
  act(at) {
    const { addressId = addressOf(at), produceSteps } = retainerForm(at)!
    const content = { retainerUp: produceSteps?.upSteps || '', retainerDown: produceSteps?.downSteps || '' }
    makeBatch(at, { type: retainers, addressId, content }, STATUS.producing)
  },
  when: wantsRetainer,
}

const risk = { reason: '牙根较短，矫治有牙根吸收的风险', docUrl: 'document/refused.pdf' }

/** Before a treatment is designed; its end needs none. */
const assess: Step[] = [
  to('风险评估', STATUS.riskToAssess, {
    assessmentSeries: 'TEEN版',
    assessmentRemark: '患者处于替牙期，建议更换系列',
  }),
  to('高风险', STATUS.dataRefused, { ...risk, lock: true }),
  to('大致方案', STATUS.submitted, { generalScheme: true, generalSchemeStatus: '待申请' }),
].map((step) => ({ ...step, when: (at) => !isEnd(at) }))

export const alignerKind: Kind = {
  steps: {
    [STATUS.submitted]: [...checkData, ...assess],
    [STATUS.dataPassed]: [
      { ...to('待设计', STATUS.designToStart), when: (at) => !isEnd(at) },
      makeRetainer,
      { ...to('完成治疗', STATUS.done), when: (at) => isEnd(at) && !wantsRetainer(at) },
    ],
    [STATUS.roughWanted]: [
      to('大致设计', STATUS.roughDesigning, { generalScheme: true, generalSchemeDesignProgress: '设计中' }),
    ],
    [STATUS.roughDesigning]: [roughDesign],
    [STATUS.designToStart]: [to('设计中', STATUS.designUnderWay)],
    [STATUS.designUnderWay]: [sendDesign],
    [STATUS.planPassed]: [to('提供方案', STATUS.planToProduce)],
    [STATUS.planToChange]: [to('重新设计', STATUS.designUnderWay)],
    [STATUS.producing]: [ship, stopProduction],
    [STATUS.received]: [{ ...to('完成治疗', STATUS.done), when: isEnd }],
  },

  produce(at, { begin, end, type, content }) {
    if (type === retainers) return { remark: {}, record: { attachJson: JSON.stringify(content) } }
    const plan = chosenPlan(at)
    return {
      remark: { ...(plan && nameOf(plan)), totalSteps: plan ? totalSteps(plan) : 0 },
      record: { beginStep: begin, endStep: end },
    }
  },

  // With nothing left to pay, its aligners can be ordered.
  passed(at, plan) {
    if (isPaidBefore(at)) move(at, STATUS.unpaid, nameOf(plan))
  },

  paid(at, sheet) {
    if (sheet.kind === 1) payPlan(at, sheet)
    if (sheet.kind === 2) batchAt(at.backend, sheet.produceId).batch.status = 1
    if (sheet.kind === otherSeries) at.order.info.brandSerie = sheet.series
    if (sheet.kind === moreSteps) produce(at, batchAt(at.backend, sheet.produceId).batch, STATUS.producing)
  },
}

const firstInstalment = { begin: 0, end: 5 }

/** Aligners may be ordered with the payment; a first instalment pays for the first of them. */
function payPlan(at: At, { planId, choice, paid, orderId, clinicId, stageId }: Sheet) {
  const { backend, order, stage } = at
  const plan = backend.state.plans.find(({ id }) => id === planId)!
  if (stage.events.some(({ status, remark }) => status === STATUS.paid && remark.programId === planId)) return
  const { payType } = paid!
  const { brandSerie: series } = order.info
  move(at, STATUS.paid, { ...nameOf(plan), series, payType, invoiceType: choice.invoiceType })
  if (choice.period) newSheet(backend, { kind: 1, planId, orderId, clinicId, stageId, price: plan.final })
  const ordered = toRecord(choice.produceInfo) as (Partial<Batch> & { produceUrgent?: boolean }) | undefined
  if (!ordered) return
  const { begin, end, remark, remindDate, produceUrgent } = ordered
  const steps = choice.period ? firstInstalment : { begin, end }
  makeBatch(
    at,
    { ...steps, remark, remindDate, urgent: produceUrgent, addressId: Number(addressIdOf(choice)) },
    STATUS.producing,
  )
}

/** The stages of the case's own product; beside them a full-cycle case has those of others. */
const ownStages = ({ orderType, stages }: Order) => stages.filter((stage) => stage.orderType === orderType)

function newestAt({ backend, params }: Ask<'orderId'>, order: Order): At {
  return { backend, order, stage: ownStages(order).at(-1) ?? refuse(`病例${params.orderId}没有矫治阶段`) }
}

const statusAt = ({ stage }: At) => stage.events.at(-1)?.status ?? STATUS.incomplete

const isOrderPaid = ({ sheets }: Ask['state'], { orderId }: Order) =>
  sheets.some((sheet) => sheet.orderId === orderId && sheet.kind === 1 && sheet.paid)

/** A pay sheet that is still open takes the place of a second one. */
const openSheet = ({ sheets }: Ask['state'], { orderId }: Order, kind: Sheet['kind']) =>
  sheets.find((sheet) => sheet.orderId === orderId && sheet.kind === kind && !sheet.paid)

const alignersIn = ({ order }: At, { produceJson }: Plan, { begin = 0, end = 0 }: Partial<Batch>) => {
  const { content } = productionDetail(produceJson, { begin, end, series: order.info.brandSerie })
  return content.activeUpNum + content.activeDownNum
}

/** With which step the next batch of a stage begins. */
export function nextStep(at: At): number {
  const last = orderedBatches(at).at(-1)
  return last ? (last.end ?? 0) + 1 : 0
}

/** Ends the request unless the stage may order these steps. */
export function checkSteps(at: At, { begin, end }: Pick<ProductionOrder, 'begin' | 'end'>) {
  const { state } = at.backend
  const isReceived = orderedBatches(at).every(({ status }) => status === 3)
  if (!isReceived) refuse('已有生产单暂未确认收货，确认收货后即可进行下单')
  const isOwed = state.sheets.some(
    (sheet) => sheet.orderId === at.order.orderId && !sheet.paid && isFinal(state, sheet),
  )
  if (isOwed && end > firstInstalment.end) refuse('当前病例属于分期病例，请在完成支付尾款后操作')
  const plan = chosenPlan(at) ?? refuse('方案尚未通过，不能下单')
  if (begin !== nextStep(at) || end < begin || end > totalSteps(plan)) refuse('生产步数有误，请重新下单')
}

/** The steps that a clinic has ordered. */
export function orderSteps(at: At, ordered: ProductionOrder, status?: ProductionStatus): Batch {
  const { begin, end, remark, remindDate, produceUrgent: urgent, addressId, mebraneType, isCloseMebraneTip } = ordered
  if (isCloseMebraneTip) at.backend.state.toldOfMembrane.add(at.order.clinicId)
  const made = { mebraneType: mebraneType ?? undefined, addressId: Number(addressId) }
  return makeBatch(at, { begin, end, remark, remindDate, urgent, ...made }, status)
}

/** Aligners beyond those that the series includes. */
function surplusOf(at: At, ordered: Partial<Batch>): number {
  const plan = chosenPlan(at) ?? refuse('方案尚未通过，不能下单')
  const made = orderedBatches(at).reduce((sum, batch) => sum + alignersIn(at, plan, batch), 0)
  return diffNum(alignersIn(at, plan, ordered), alignerLimit(at.order.info.brandSerie), made)
}

/** Steps that were ordered beyond the limit and not paid. */
export function dropUnpaidSteps({ backend, order }: At) {
  const { state } = backend
  const sheet = openSheet(state, order, moreSteps)
  if (!sheet) return
  dropSheet(backend, sheet)
  state.batches = state.batches.filter(({ id }) => id !== sheet.produceId)
}

export const aligner = defineArea({
  seed(backend) {
    sampleAligners(backend)
    sampleLargeClinic(backend)
    return {}
  },

  handlers: {
    'POST /tayuline-api/stealth-order/pauseTreatment/{orderId}[/{stageId}]': (ask) => {
      pause(ask.backend, ownOrder(ask, ask.params.orderId))
      return null
    },

    'POST /tayuline-api/stealth-order/recoverTreatment/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      if (order.aside !== STATUS.paused) refuse('治疗未暂停')
      resume(ask.backend, order)
      return null
    },

    // Children's treatments begin anew too, at no cost.
    'POST /tayuline-api/stealth-order/stage-restart/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      const at = newestAt(ask, order)
      if (!ALIGNERS_OVER.includes(statusAt(at))) refuse('当前暂无已签收矫治器订单，无法重启')
      const needPay = order.orderType === PRODUCT.aligner && !freeRestartsOf(order)
      const earlier = ownStages(order).filter((stage) => stageTypeOf(stage) === 2).length
      const { id: stageId } = openStage(at, `阶段重启${earlier + 1}`, STATUS.incomplete)
      const { orderId, clinicId } = order
      if (needPay) newSheet(ask.backend, { kind: restart, orderId, clinicId, stageId, price: restartPrice })
      return reply(stageId, { needPay })
    },

    // Asked again it answers the stage that still waits for its data.
    'POST /tayuline-api/stealth-order/saveEndTreatment/{orderId}/{stageId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      const at = newestAt(ask, order)
      if (isEnd(at) && statusAt(at) === STATUS.incomplete) return at.stage.id
      if (order.stages.some((stage) => stageTypeOf(stage) === 4)) refuse('当前病例已有结束治疗阶段，无法再次结束治疗')
      if (isRestart(at) && !orderedBatches(at).length) refuse(RESTART_BEGUN)
      if (statusAt(at) !== STATUS.received) refuse('当前矫治器暂未收货，无法结束')
      return openStage(at, '结束治疗', STATUS.incomplete).id
    },

    'POST /tayuline-api/stealth-order/submitEndTreatment/{orderId}/{stageId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      const at = { backend: ask.backend, order, stage: stageOf(order, ask.params.stageId) }
      if (!isEnd(at) || !DATA_DUE.includes(statusAt(at))) refuse('病例已提交，请勿重复提交')
      move(at, STATUS.submitted)
      return null
    },

    'POST /tayuline-api/stealth-order/getPreStageId/{orderId}': (ask) =>
      ownStages(ownOrder(ask, ask.params.orderId)).at(-2)?.id ?? '',

    'POST /tayuline-api/stealth-order/giveUp/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      const { remark } = newestAt(ask, order).stage.events.at(-1)!
      if (!remark.lock) refuse('当前病例无需放弃治疗')
      remark.giveUp = true
      order.aside = STATUS.ignored
      return null
    },

    'POST /tayuline-api/stealth-order/general-program/apply/{dataId}': (ask) => {
      const at = ownData(ask, ask.params.dataId)
      if (at.stage.events.at(-1)!.remark.generalSchemeStatus !== '待申请') refuse('当前资料不能申请大致方案')
      move(at, STATUS.roughWanted, {
        generalScheme: true,
        generalSchemeStatus: '已申请',
        applyRemark: ask.query.remark,
      })
      return null
    },

    // The case goes back to the check of its data.
    'POST /tayuline-api/stealth-order/serie-change/{orderId}': (ask) => {
      const { state, params, query } = ask
      const order = ownOrder(ask, params.orderId)
      const at = newestAt(ask, order)
      if (statusAt(at) !== STATUS.riskToAssess) refuse('当前状态不能更换系列')
      const brands = state.brands[PRODUCT.aligner] as AlignerBrand[]
      const brand = brands.find(({ settings }) => settings?.series?.includes(query.serie)) ?? refuse('系列不存在')
      Object.assign(order.info, { brandId: brand.id, brandSerie: query.serie })
      move(at, STATUS.submitted)
      return null
    },

    'GET /tayuline-api/stealth-order/series-upgrade/{orderId}': (ask): SeriesUpgrade => {
      const { backend, state, params } = ask
      const order = ownOrder(ask, params.orderId)
      const plan = chosenPlan({ backend, order, stage: order.stages[0] })
      const brands = state.brands[PRODUCT.aligner] as AlignerBrand[]
      const unpaid = openSheet(state, order, otherSeries)
      return {
        paid: isOrderPaid(state, order),
        mouthShape: !plan || Object.values(lastSteps(plan)).every((step) => step >= 0),
        seriesInt: brands.find(({ id }) => id === Number(order.info.brandId))?.seriesInt,
        upgradeSeriesList: listedUpgrades(order.info.brandSerie),
        ...(unpaid && { unPaidId: unpaid.payInfoId, seriesSelected: unpaid.series }),
      }
    },

    // Whoever has paid for the former series pays the difference.
    'POST /tayuline-api/stealth-order/series-upgrade': (ask) => {
      const { backend, state, query } = ask
      const order = ownOrder(ask, query.orderId)
      const from = order.info.brandSerie
      const upgrade = upgradesOf(from).find(({ series }) => series === query.series) ?? refuse('暂不支持升级到该系列')
      if (!isOrderPaid(state, order)) {
        order.info.brandSerie = upgrade.series
        return null
      }
      const earlier = openSheet(state, order, otherSeries)
      if (earlier) dropSheet(backend, earlier)
      const plan = chosenPlan({ backend, order, stage: order.stages[0] })
      const isOneJaw = plan && Object.values(lastSteps(plan)).some((step) => step < 0)
      const { orderId, clinicId } = order
      return newSheet(backend, {
        ...{ kind: otherSeries, orderId, clinicId, series: upgrade.series },
        price: isOneJaw ? upgrade.one : upgrade.both,
        remark: `系列升级：${from}升级为${upgrade.series}`,
      }).payInfoId
    },

    'POST /tayuline-api/stealth-order/expert-support/{orderId}': (ask) => {
      const { backend } = ask
      const order = ownOrder(ask, ask.params.orderId)
      const { orderId, clinicId } = order
      const asked = expertSheets(backend, order)
      const open = asked.find(({ paid }) => !paid)
      if (open) return open.payInfoId
      if (asked.length) refuse('已申请专家服务')
      const { id: stageId } = newestAt(ask, order).stage
      const sheet = { kind: difference, orderId, clinicId, stageId, price: expertPrice, remark: '专家服务' } as const
      return newSheet(backend, sheet).payInfoId
    },

    // Batch and pay sheet share one number; a second order takes the place of the first.
    'POST /tayuline-api/stealth-order/continueProd': (ask) => {
      const { backend, body } = ask
      checkAddress(ask, body.addressId)
      const order = ownOrder(ask, body.orderId)
      const at = { backend, order, stage: stageOf(order, body.stageId) }
      const { begin, end } = body
      checkSteps(at, body)
      const surplus = surplusOf(at, body) || refuse('未超出系列的矫治器数量，请直接下单')
      dropUnpaidSteps(at)
      const { id } = orderSteps(at, body)
      const { orderId, clinicId } = order
      newSheet(backend, {
        ...{ payInfoId: id, produceId: id, kind: moreSteps, orderId, clinicId, stageId: at.stage.id },
        price: surplus * surplusPrice,
        remark: `第${begin}步至第${end}步，超出系列限制${surplus}个矫治器`,
      })
      return id
    },

    // Asked for children and removable dentures too.
    'POST /tayuline-api/stealth-order/getWarrantyInfo/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      const warranty = warrantyOf(ask.backend, order)
      if (!warranty) return {}
      const freeNum = freeRestartsOf(order)
      return { ...joined(ask.backend, order), ...warranty, warranty: { days: warranty.warrantyDay, freeNum } }
    },
  },
})
