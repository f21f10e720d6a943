import type { EventRemark, Progress } from '@/api/stage'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { type State, defineArea, refuse } from '../area'
import { endRework, isRework } from '../core/acceptance'
import { lastSteps } from '../core/alignerPlan'
import { extras } from '../core/batches'
import { type At, type Event, joined, lastStatus, move, ownData, ownOrder, stageOf, stageTypeOf } from '../core/orders'
import { dropSheet, refund } from '../core/payments'
import { stagePlans } from '../core/plans'

declare module '../area' {
  interface Lab {
    /** A clinic has begun it by mistake. */
    withdrawRestart(stageId: number): void
  }
}

/** What an event tells as things stand now. */
function shown(at: At, { status, createTime, remark }: Event) {
  const batches = at.backend.state.batches.filter(({ stageId, type }) => stageId === at.stage.id && type !== extras)
  const batch = batches.findIndex(({ id }) => id === remark.produceId) + 1
  return {
    status,
    createTime,
    remark: status === STATUS.planToProduce ? { ...remark, programs: offerOf(at) } : remark,
    ...(batch && { batch }),
  }
}

/** Ends a denture that nobody has looked at yet, and pays it back; of a delivered one only its rework. */
export function cancel(at: At, reason: string): void {
  const { backend, order, stage } = at
  const data = stage.events.at(-1)!
  if (data.status !== STATUS.submitted || order.orderType !== PRODUCT.denture) refuse('订单已开始处理，无法取消')
  const sheets = backend.state.sheets.filter(
    ({ orderId, stageId }) => orderId === order.orderId && (!isRework(stage) || stageId === stage.id),
  )
  const paid = sheets.filter((sheet) => sheet.paid && !sheet.refundTime)
  for (const sheet of paid) refund(backend, sheet)
  for (const sheet of sheets) if (!sheet.paid) dropSheet(backend, sheet)
  if (paid.length) data.remark.refundOrderPayInfo = paid.map(({ payInfoId }) => payInfoId).join(',')
  move(at, STATUS.cancelled, { reason })
  if (isRework(stage)) endRework(at)
}

/** The passed plans, of which the dentist pays one. */
const offerOf = (at: At): EventRemark['programs'] =>
  stagePlans(at)
    .filter(({ decision }) => decision === 1)
    .map((plan) => {
      const sheet = at.backend.state.sheets.find(({ planId }) => planId === plan.id)
      return {
        programId: plan.id,
        doctorProgramName: plan.name,
        ...lastSteps(plan),
        orderPayId: sheet?.payInfoId,
        payStatus: sheet ? (sheet.paid ? 1 : 0) : -1,
      }
    })

/** Treatments that begin anew, and whose data the clinic has not sent yet. */
const restartDrafts = ({ orders }: State) =>
  orders.flatMap((order) =>
    order.stages
      .filter((stage) => stageTypeOf(stage) === 2 && lastStatus(stage) === STATUS.incomplete)
      .map((stage) => ({ order, stage })),
  )

export const progress = defineArea({
  handlers: {
    'GET /tayuline-api/order/progress/{orderId}/{stageId}': (ask): Progress => {
      const { backend, state, params } = ask
      const order = ownOrder(ask, params.orderId)
      const at = { backend, order, stage: stageOf(order, params.stageId) }
      const events = at.stage.events.map((event) => shown(at, event))
      const sheets = state.sheets.filter(({ orderId }) => orderId === order.orderId)
      return {
        ...events.at(-1),
        states: events.slice(0, -1),
        existNoPay: sheets.some(({ paid }) => !paid),
        isVerify: sheets.some(({ kind, stageId }) => kind === 9 && stageId === at.stage.id),
      }
    },

    'POST /tayuline-api/order/archive/{orderId}': (ask) => {
      ownOrder(ask, ask.params.orderId).aside = STATUS.ignored
      return null
    },

    // A treatment that was paused before stays so, and one that was given up can go on.
    'POST /tayuline-api/order/unarchive/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      for (const { events } of order.stages) delete events.at(-1)?.remark.giveUp
      order.aside = order.pause && !order.pause.to ? STATUS.paused : undefined
      return null
    },

    'POST /tayuline-api/order/updateOrderUrgent': (ask) => {
      ownOrder(ask, ask.query.orderId).urgent = true
      return null
    },

    'POST /tayuline-api/order/cancelOrder': (ask) => {
      cancel(ownData(ask, ask.body.dataId), ask.body.reason)
      return null
    },
  },

  lab: (backend) => ({
    withdrawRestart(stageId) {
      const { state } = backend
      const { order, stage } =
        restartDrafts(state).find((one) => one.stage.id === stageId) ?? refuse('没有可撤回的重启')
      for (const sheet of state.sheets.filter((one) => one.stageId === stageId)) {
        if (sheet.paid) refund(backend, sheet)
        else dropSheet(backend, sheet)
      }
      order.stages = order.stages.filter((one) => one !== stage)
    },
  }),

  desk: (backend) =>
    restartDrafts(backend.state).map(({ order, stage }) => ({
      title: `${stage.name} ${order.orderId}`,
      text: joined(backend, order).patientName,
      buttons: [
        {
          label: '撤回',
          action: 'withdrawRestart',
          args: [stage.id],
          confirm: '门诊为重启填写的资料会被删除，已付的费用会退回，确定撤回吗？',
        },
      ],
    })),
})
