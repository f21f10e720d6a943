import type { Backend } from '../app'
import { type Ask, defineArea, page, refuse, reply } from '../area'
import {
  draft,
  joined,
  latest,
  move,
  newOrder,
  numbered,
  type Order,
  ownOrder,
  refused,
  stageOf,
  statusOf,
  submitted,
} from '../orders'
import { sampleCases } from '../samples/cases'
import { ownPatient, updatePatient } from './patients'
import { spendUrgentProgram } from './vipRights'

declare module '../area' {
  interface Lab {
    setOrderStatus(orderId: string, status: number): void
  }
}

function row(backend: Backend, order: Order) {
  const record = joined(backend, order)
  return {
    ...record,
    gender: record.patientGender,
    birthday: record.patientBirthday,
    age: record.patientAge,
    stageId: order.stages.at(-1)?.id,
    stageType: statusOf(order) === draft ? record.stageType : undefined,
    orderStageType: record.stageType,
  }
}

/** Tab of the case list → the statuses in it. */
const tabs: Record<number, number[]> = {
  1: [refused, 10, 13, 20, 21, 35, 42, 46, 58, 59, 71],
  2: [22],
  3: [25, 26, 47],
  4: [29],
  7: [23],
  8: [24],
}

/** The clinic's cases under which something is saved, newest first. */
function listed({ backend, state, clinic, body }: Ask) {
  const words = String(body.keyWords ?? '').trim()
  return state.orders
    .filter((order) => order.clinicId === clinic.clinicId && statusOf(order) !== numbered)
    .map((order) => row(backend, order))
    .filter(
      ({ orderId, orderType, patientName = '' }) =>
        (!body.orderType || orderType === Number(body.orderType)) &&
        (!body.orderId || orderId === String(body.orderId)) &&
        (!words || orderId.includes(words) || patientName.includes(words)),
    )
    .reverse()
}

const isDraft = ({ status }: { status: number }) => status === draft

export const cases = defineArea({
  seed(backend) {
    backend.state.orders = []
    sampleCases(backend)
    return {}
  },

  handlers: {
    'POST /tayuline-api/order/createOrderNo/{orderType}': ({ backend, clinic, account, params }) =>
      newOrder(backend, clinic.clinicId, Number(params.orderType), account.userId).orderId,

    'POST /tayuline-api/denture-order/getOrderId': ({ backend, clinic, account }) =>
      newOrder(backend, clinic.clinicId, 2, account.userId).orderId,

    // What is not sent keeps its value.
    'POST /tayuline-api/order/save': (ask) => {
      const { backend, clinic, account, body } = ask
      const { orderId, brandSpec: _, ...info } = body
      if (info.patientId) ownPatient(ask, info.patientId)
      const order = orderId
        ? ownOrder(ask, orderId)
        : newOrder(backend, clinic.clinicId, Number(info.orderType), account.userId)
      order.info = { ...order.info, ...info }
      order.orderType = Number(info.orderType ?? order.orderType)
      if (statusOf(order) === numbered) move(latest(backend, order), draft)
      return { orderId: order.orderId, patientId: order.info.patientId }
    },

    'GET /tayuline-api/order/detail/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      if (statusOf(order) === numbered) return {}
      return reply(joined(ask.backend, order), {
        paid: false,
        tayuvon: false,
        canUpgradeSeries: false,
      })
    },

    'POST /tayuline-api/order/update-patient-info/{orderId}': (ask) => {
      const { info } = ownOrder(ask, ask.params.orderId)
      info.patientId = updatePatient(ask, ask.body.patientId || info.patientId).patientId
      return null
    },

    'POST /tayuline-api/order/submit/{orderId}[/{stageId}]': (ask) => {
      const { backend, params, query } = ask
      const order = ownOrder(ask, params.orderId)
      const stage = stageOf(order, params.stageId)
      if (![draft, refused].includes(statusOf(order))) refuse('病例已提交，请勿重复提交')
      if (query.urgent === 'true' && !order.urgent) {
        spendUrgentProgram(ask)
        order.urgent = true
      }
      move({ backend, order, stage }, submitted)
      return reply(null, { tayuvon: false })
    },

    'POST /tayuline-api/order/cancel/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      if (statusOf(order) !== draft) refuse('只能删除未提交的病例')
      ask.state.orders = ask.state.orders.filter((other) => other !== order)
      return null
    },

    'GET /tayuline-api/stealth-order/stages/{orderId}': (ask) => {
      const { orderType, stages } = ownOrder(ask, ask.params.orderId)
      return stages.map(({ id, name, images }) => ({
        id,
        name,
        orderType,
        stlPosition: 1,
        imagePathId: images?.imagePathId,
      }))
    },

    // No treatment has come to its end yet.
    'POST /tayuline-api/stealth-order/getEndFirstStageId/{orderId}': (ask) => {
      ownOrder(ask, ask.params.orderId)
      return ''
    },

    'POST /tayuline-api/order/list4phone': (ask) => {
      const { body } = ask
      const all = listed(ask)
      const sent = all.filter((one) => !isDraft(one))
      const inTab = (tab: number) => sent.filter(({ status }) => tabs[tab]?.includes(status))
      const counts = [1, 2, 7, 8].map((tab) => ({ status: `y${tab}`, count: inTab(tab).length }))
      const rows = body.holdBox ? all.filter(isDraft) : body.status ? inTab(Number(body.status)) : sent
      return reply(page(rows, body), {
        statusCount: [...counts, { status: 'y5', count: all.length - sent.length }],
        unpay: 0,
      })
    },

    'POST /tayuline-api/order/hold-box': (ask) => {
      const drafts = listed(ask).filter(isDraft)
      const rows = drafts.filter(({ stageType }) => !ask.body.stageType || stageType === Number(ask.body.stageType))
      return reply(page(rows, ask.body), { statusCount: { newCase: drafts.length, stage: 0, end: 0 } })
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
    setOrderStatus(orderId, status) {
      const order = backend.state.orders.find((one) => one.orderId === orderId)
      if (!order) throw new Error(`没有这个病例：${orderId}`)
      move(latest(backend, order), status)
    },
  }),

  desk: (backend) =>
    backend.state.orders
      .filter((order) => statusOf(order) === submitted)
      .map((order) => ({
        title: `${joined(backend, order).patientName ?? ''} ${order.orderId}`,
        text: '资料待审核',
        buttons: [
          { label: '通过', action: 'setOrderStatus', args: [order.orderId, 4] },
          { label: '不通过', action: 'setOrderStatus', args: [order.orderId, refused] },
        ],
      })),
})
