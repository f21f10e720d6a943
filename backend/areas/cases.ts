import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { DATA_DUE, ORDER_STATUS, STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { type OrderType, PRODUCT } from '@/domain/products'
import { toRecord } from '@/utils/records'
import { type Ask, type Backend, type DeskEntry, type Step, defineArea, page, refuse, reply } from '../area'
import { upgradesOf } from '../core/alignerSeries'
import { productionStatuses } from '../core/batches'
import { caseFacts } from '../core/caseFacts'
import { clinicNameOf } from '../core/clinics'
import { requirementOf } from '../core/dentureRequirement'
import { factories } from '../core/factories'
import { waits } from '../core/messages'
import {
  type At,
  type Order,
  type Stage,
  TO_HANDLE,
  checkOpen,
  isTayuvon,
  joined,
  lastStatus,
  latest,
  move,
  newOrder,
  newestStage,
  numbered,
  ownOrder,
  shownStage,
  stageOf,
  stageTypeOf,
  statusOf,
} from '../core/orders'
import { ownPatient } from '../core/patients'
import { resume } from '../core/pause'
import { expertSheets, isDue, isFinal, newSheet, packageOf } from '../core/sheets'
import { beginFullCycle, checkProducts } from '../core/treatments'
import { spendUrgentProgram } from '../core/vipRights'
import { warrantyOf } from '../core/warranty'
import { sampleCases } from '../samples/cases'
import { waitsForMailing } from './modelSend'
import { updatePatient } from './patients'

const isDraft = ({ aside }: Order, stage: Stage) => aside !== STATUS.ignored && lastStatus(stage) === STATUS.incomplete

/** A further stage can wait as a draft while its treatment is paused, or while others go on. */
const draftOf = (order: Order) => order.stages.findLast((stage) => isDraft(order, stage))
const isNewDraft = (order: Order) => order.stages.length === 1 && Boolean(draftOf(order))

/** How long the case is served, and when its treatment rests. */
const serviceOf = (backend: Backend, order: Order) => {
  const { warrantyTime, warrantyEndTime, warrantyDay } = warrantyOf(backend, order) ?? {}
  return { warrantyTime, warrantyEndTime, warrantyDay, pauseTime: order.pause?.from, pauseEndTime: order.pause?.to }
}

/** A case as lists show it. */
export function caseRow(backend: Backend, order: Order, stage = shownStage(order)) {
  const record = joined(backend, order, stage)
  const equityPackage = packageOf(backend.state, order)
  return {
    ...record,
    craftsmanPackage: Boolean(equityPackage),
    equityUrl: equityPackage?.imageUrl,
    gender: record.patientGender,
    birthday: record.patientBirthday,
    age: record.patientAge,
    stageId: isNewDraft(order) ? undefined : stage.id,
    stageType: isDraft(order, stage) ? record.stageType : undefined,
    orderStageType: record.stageType,
    dentureTeeth:
      order.orderType === PRODUCT.denture
        ? requirementOf(order.stages[0]).dentures.map(({ position }) => position)
        : [],
  }
}

/** The case with what its own page tells beside it: warranty, mailing, and how much waits there. */
function record(backend: Backend, order: Order) {
  const { state } = backend
  const own = <Row extends { orderId: string }>(all: Row[]) => all.filter(({ orderId }) => orderId === order.orderId)
  const plans = own(state.sheets).filter(({ kind }) => kind === 1)
  const stage = shownStage(order)
  return {
    ...joined(backend, order, stage),
    stageId: stage.id,
    lastStatus: lastStatus(stage),
    ...serviceOf(backend, order),
    period: plans.some(({ paid, choice }) => paid && choice.period),
    fullPay: plans.some(({ paid }) => paid) && !plans.some((sheet) => !sheet.paid && isFinal(state, sheet)),
    firstPayTime: own(state.sheets)
      .flatMap(({ paid }) => paid?.time ?? [])
      .sort()[0],
    orderAttr: toRecord(order.stages[0].diagnosis?.orderProperty)?.attrType ?? order.stages[0].images?.orderProperty,
    craftsmanPackage: Boolean(packageOf(state, order)),
    factoryId: factories[order.orderType]?.id,
    isShowPost: waitsForMailing(backend, order),
    expertSupport: expertSheets(backend, order).some(({ paid }) => paid),
    noBack: own(state.messages).filter(waits).length,
    noPay: own(state.sheets).filter(({ paid }) => !paid).length,
    produceCount: own(state.batches).length,
  }
}

/** One page of cases; only its rows are joined with what belongs to them. */
function rows({ backend, body }: Ask, orders: Order[], stageIn?: (order: Order) => Stage | undefined) {
  const { list, ...paging } = page(orders, body)
  return { list: list.map((order) => caseRow(backend, order, stageIn?.(order))), ...paging }
}

/** Tab of the case list → the statuses in it. */
const tabs: Record<number, readonly number[]> = {
  1: TO_HANDLE,
  2: [STATUS.paid],
  3: [STATUS.received, STATUS.done, STATUS.stopped, STATUS.accepted],
  4: [STATUS.ignored],
  7: productionStatuses,
  8: [STATUS.shipped, STATUS.trayShipped, STATUS.tryInShipped],
}

/** The clinic's cases under which something is saved, newest first. */
export function findCases({ state, clinic, body }: Ask): Order[] {
  const words = String(body.keyWords ?? '').trim()
  const patients = new Set(
    words ? state.patients.filter(({ name }) => name.includes(words)).map((one) => one.patientId) : [],
  )
  return state.orders
    .filter(
      (order) =>
        order.clinicId === clinic.clinicId &&
        statusOf(order) !== numbered &&
        (!body.orderType || order.orderType === Number(body.orderType)) &&
        (!body.orderId || order.orderId === String(body.orderId)) &&
        (!words || order.orderId.includes(words) || patients.has(order.info.patientId ?? '')),
    )
    .reverse()
    .sort((one, other) => Number(one.createTime < other.createTime) - Number(one.createTime > other.createTime))
}

const again = (order: Order) =>
  isStage('restart', newestStage(order).name) || isStage('rework', newestStage(order).name)

/** What the desk offers for a stage as it stands. */
function stepsOf(at: At): Step[] {
  const { backend, order, stage } = at
  const steps = backend.kinds[stage.orderType]?.steps[lastStatus(stage)] ?? []
  return order.aside ? [] : steps.filter(({ when }) => !when || when(at))
}

const lastMoved = ({ stages }: Order) =>
  stages
    .map(({ events }) => events.at(-1)?.createTime ?? '')
    .sort()
    .at(-1)!

/** The case as it stands, and what else of a full-cycle case the laboratory goes on with beside it. */
function workedOn(backend: Backend, order: Order): At[] {
  const now = latest(backend, order)
  const others = order.info.fullCycle ? order.stages.filter((stage) => stage !== now.stage) : []
  return [
    ...(statusOf(order, now.stage) > STATUS.incomplete ? [now] : []),
    ...others.map((stage) => ({ ...now, stage })).filter((at) => stepsOf(at).length > 0),
  ]
}

function deskEntry(at: At): DeskEntry {
  const { backend, order, stage } = at
  const { orderTypes } = backend.state
  const { orderId, patientName = '' } = joined(backend, order)
  const typeName = (type: number) => orderTypes.names.find(({ code }) => code === type)?.name
  const status = order.aside ?? stage.events.at(-1)!.status
  return {
    title: `${patientName} ${orderId}`,
    text: [
      clinicNameOf(backend.state, order.clinicId),
      typeName(stage.orderType) ?? typeName(order.orderType),
      stage.name,
      ORDER_STATUS[status],
    ].join('，'),
    facts: caseFacts(at),
    buttons: stepsOf(at).map(({ label }) => ({ label, action: 'step', args: [orderId, label, stage.id] })),
  }
}

const deskRows = 50

export const cases = defineArea({
  seed(backend) {
    sampleCases(backend)
    return {}
  },

  handlers: {
    'POST /tayuline-api/order/createOrderNo/{orderType}': ({ backend, clinic, account, params }) =>
      newOrder(backend, clinic.clinicId, Number(params.orderType) as OrderType, account.userId).orderId,

    'POST /tayuline-api/denture-order/getOrderId': ({ backend, clinic, account }) =>
      newOrder(backend, clinic.clinicId, PRODUCT.denture, account.userId).orderId,

    // What is not sent keeps its value.
    'POST /tayuline-api/order/save': (ask) => {
      const { backend, clinic, account, body } = ask
      const { orderId, brandSpec: _, ...info } = body
      if (info.patientId) ownPatient(ask, info.patientId)
      const order = orderId
        ? ownOrder(ask, orderId)
        : newOrder(backend, clinic.clinicId, Number(info.orderType) as OrderType, account.userId)
      checkOpen(order.stages)
      order.info = { ...order.info, ...info }
      order.orderType = Number(info.orderType ?? order.orderType) as OrderType
      if (statusOf(order) === numbered) move(latest(backend, order), STATUS.incomplete)
      return { orderId: order.orderId, patientId: order.info.patientId }
    },

    'GET /tayuline-api/order/detail/{orderId}': (ask) => {
      const { backend, state, params } = ask
      const order = ownOrder(ask, params.orderId)
      if (statusOf(order) === numbered) return {}
      const equityPackage = packageOf(state, order)
      return reply(record(backend, order), {
        paid: state.sheets.some(({ orderId, paid }) => orderId === order.orderId && paid),
        tayuvon: isTayuvon(state, order),
        canUpgradeSeries: upgradesOf(order.info.brandSerie).length > 0,
        equityPackageId: equityPackage?.id,
        equityUrl: equityPackage?.imageUrl,
        kdAddress: factories[order.orderType]?.address,
      })
    },

    'POST /tayuline-api/order/update-patient-info/{orderId}': (ask) => {
      const { info } = ownOrder(ask, ask.params.orderId)
      info.patientId = updatePatient(ask, ask.body.patientId || info.patientId).patientId
      return null
    },

    // An order with a price of its own is paid before anybody looks at it.
    'POST /tayuline-api/order/submit/{orderId}[/{stageId}]': (ask) => {
      const { backend, state, params, query } = ask
      const order = ownOrder(ask, params.orderId)
      const stage = stageOf(order, params.stageId)
      const at = { backend, order, stage }
      checkProducts(at)
      const status = lastStatus(stage)
      if (![...DATA_DUE, STATUS.unpaid, STATUS.roughDone].includes(status)) refuse('病例已提交')
      if (query.urgent === 'true' && !order.urgent) {
        spendUrgentProgram(ask)
        order.urgent = true
      }
      if (state.sheets.some(({ kind, stageId, paid }) => kind === 3 && stageId === stage.id && !paid)) {
        refuse('请先支付阶段重启费用')
      }
      resume(backend, order)
      beginFullCycle(at)
      const hasPrice = backend.kinds[stage.orderType]?.price
      const sheet = state.sheets.find((one) => one.kind === 5 && one.orderId === order.orderId)
      if (!hasPrice || sheet?.paid) move(at, STATUS.submitted)
      else {
        const { orderId, clinicId } = order
        const due = sheet ?? newSheet(backend, { kind: 5, orderId, clinicId, stageId: stage.id })
        if (query.equityPackageId) due.choice.equityPackageId = query.equityPackageId
        if (status !== STATUS.unpaid) move(at, STATUS.unpaid)
      }
      return reply(null, { tayuvon: isTayuvon(state, order) })
    },

    'POST /tayuline-api/order/cancel/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      if (!isNewDraft(order)) refuse('只能删除未提交的病例')
      ask.state.orders = ask.state.orders.filter((other) => other !== order)
      return null
    },

    // The plan of a whole treatment is told with its treatments alone.
    'GET /tayuline-api/stealth-order/stages/{orderId}': (ask) =>
      ownOrder(ask, ask.params.orderId)
        .stages.filter(({ orderType }) => orderType !== WHOLE_TREATMENT)
        .map(({ id, name, orderType, images }) => ({
          id,
          name,
          orderType,
          stlPosition: 1,
          imagePathId: images?.imagePathId,
        })),

    'POST /tayuline-api/stealth-order/getEndFirstStageId/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      // Beside them a full-cycle case has those of others.
      const stages = order.stages.filter(({ orderType }) => orderType === order.orderType)
      const end = stages.findIndex((stage) => stageTypeOf(stage) === 4)
      return (end >= 0 && stages[end + 1]?.id) || ''
    },

    'POST /tayuline-api/order/list4phone': (ask) => {
      const { state, clinic, body } = ask
      const all = findCases(ask)
      const sent = all.filter((order) => !isNewDraft(order))
      const drafts = all.filter(draftOf)
      const inTab = (tab: number) => sent.filter((order) => tabs[tab]?.includes(statusOf(order)))
      const counts = [1, 2, 7, 8].map((tab) => ({ status: `y${tab}`, count: inTab(tab).length }))
      const reworked = sent.filter(again)
      const shown = body.holdBox
        ? drafts
        : body.stageRestart
          ? reworked
          : body.status
            ? inTab(Number(body.status))
            : sent
      return reply(rows(ask, shown, body.holdBox ? draftOf : undefined), {
        statusCount: [...counts, { status: 'y5', count: drafts.length }, { status: 'y6', count: reworked.length }],
        unpay: state.sheets.filter((sheet) => sheet.clinicId === clinic.clinicId && isDue(sheet)).length,
      })
    },

    'POST /tayuline-api/order/hold-box': (ask) => {
      const drafts = findCases(ask).filter(draftOf)
      const ofType = (type: number) => drafts.filter((order) => stageTypeOf(draftOf(order)!) === type)
      return reply(rows(ask, ask.body.stageType ? ofType(Number(ask.body.stageType)) : drafts, draftOf), {
        statusCount: { newCase: ofType(1).length, stage: ofType(2).length, end: ofType(4).length },
      })
    },

    'POST /tayuline-api/denture-order/list': ({ state, clinic, body }) => {
      const quick = state.orders.filter((order) => order.quick && order.clinicId === clinic.clinicId).reverse()
      return page(
        quick.map((order) => ({
          orderId: order.orderId,
          createTime: order.createTime,
          status: statusOf(order),
          stealthImageInfo: order.stages[0].images,
        })),
        body,
      )
    },

    'GET /tayuline-api/order-pay-info/equity-packages/{orderId}': (ask) =>
      ask.state.equityPackages[ownOrder(ask, ask.params.orderId).orderType] ?? [],
  },

  lab: (backend) => ({
    step(orderId, label, stageId) {
      const order = backend.state.orders.find((one) => one.orderId === orderId)
      if (!order) throw new Error(`没有这个病例：${orderId}`)
      const at = { backend, order, stage: stageId ? stageOf(order, stageId) : newestStage(order) }
      const steps = stepsOf(at)
      const step = steps.find((one) => one.label === label)
      if (!step) throw new Error(`现在不能“${label}”，可以：${steps.map((one) => one.label).join('、') || '无'}`)
      step.act(at)
    },
  }),

  desk: (backend) =>
    backend.state.orders
      .map((order) => ({ order, entries: workedOn(backend, order) }))
      .filter(({ entries }) => entries.length)
      .sort((one, other) => lastMoved(other.order).localeCompare(lastMoved(one.order)))
      .slice(0, deskRows)
      .flatMap(({ entries }) => entries.map(deskEntry)),
})
