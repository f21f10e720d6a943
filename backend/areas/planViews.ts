import type { PlannedCase } from '@/api/order'
import type { OrderNotice } from '@/api/patient'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { toRecord } from '@/utils/records'
import { type Ask, type Backend, Refusal, defineArea, page, reply } from '../area'
import { chosenPlan, orderedBatches, totalSteps } from '../core/alignerPlan'
import { type Order, type Stage, ownOrder, stageOf } from '../core/orders'
import { type Plan, decide, ownPlan } from '../core/plans'
import { caseRow, findCases } from './cases'

const shown = ({ id, name, type, decision, createTime }: Plan, stage: Stage) => ({
  id,
  programId: id,
  programPathId: String(id),
  programName: name,
  doctorProgramName: name,
  programType: type,
  doctorAuditStatus: decision,
  createTime,
  stageId: stage.id,
  stageName: stage.name,
  orderType: stage.orderType,
})

/** A design, or that of a post or an abutment. */
const toAnswer: number[] = [STATUS.planToReview, STATUS.postToReview]

/** What the dentist has to answer of a case: rough designs are only looked at. */
export function waitingPlans({ state }: Backend, { aside, stages }: Order): Plan[] {
  if (aside) return []
  return stages
    .filter(({ events }) => toAnswer.includes(events.at(-1)?.status ?? 0))
    .flatMap(({ id, events }) => {
      const sent = new Set(events.flatMap(({ status, remark }) => (toAnswer.includes(status) ? remark.programId : [])))
      return state.plans.filter((plan) => plan.stageId === id && !plan.decision && sent.has(plan.id))
    })
}

function plannedCase(backend: Backend, order: Order): PlannedCase {
  const plans = waitingPlans(backend, order)
  const stage = stageOf(order, plans[0].stageId)
  return {
    ...(caseRow(backend, order) as Omit<PlannedCase, 'id' | 'programs'>),
    id: order.orderId,
    stageName: stage.name,
    orderAttr: toRecord(order.stages[0].diagnosis?.orderProperty)?.attrType as string | undefined,
    programs: plans.map((plan) => shown(plan, stageOf(order, plan.stageId))),
  }
}

export const planViews = defineArea({
  handlers: {
    // The counts tell of all types, whichever are asked for.
    'POST /tayuline-api/order/list4ProgramV2': (ask) => {
      const { backend, body } = ask
      const waiting = findCases(ask).filter((order) => waitingPlans(backend, order).length)
      const { list, ...paging } = page(
        waiting.filter(({ orderType }) => !body.orderTypes || body.orderTypes.includes(orderType)),
        body,
      )
      const statusCount: Record<number, number> = {}
      for (const { orderType } of waiting) statusCount[orderType] = (statusCount[orderType] ?? 0) + 1
      return reply({ list: list.map((order) => plannedCase(backend, order)), ...paging }, { statusCount })
    },

    'POST /tayuline-api/order-notify/page': (ask) => page(dueReminders(ask), ask.body),

    // Newest first.
    'GET /tayuline-api/stealth-order/program-record/{orderId}[/{stageId}]': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      const stages = ask.params.stageId ? [stageOf(order, ask.params.stageId)] : order.stages
      return stages
        .flatMap((stage) =>
          ask.state.plans.filter(({ stageId }) => stageId === stage.id).map((plan) => shown(plan, stage)),
        )
        .reverse()
    },

    'GET /tayuline-api/stealth-order/programDetail': (ask) => ({
      produceJson: ownPlan(ask, ask.query.programId).produceJson,
    }),
  },

  // The buttons of the 3D viewer, whose key proves that the clinic has opened it.
  routes(app, backend) {
    app.post('/web/done/plan', async (c) => {
      const key = backend.state.planKeys.get(c.req.query('key') ?? '')
      if (!key) return c.text('方案链接已失效', 404)
      const { content } = await c.req.parseBody()
      try {
        decide(backend, Number(key.programId), c.req.query('passed') === 'true', {
          content: String(content ?? ''),
          images: '',
        })
      } catch (error) {
        if (error instanceof Refusal) return c.text(error.message, 409)
        throw error
      }
      return c.body(null, 204)
    })
  },
})

/** Treatments whose next aligners the clinic wanted to be reminded of by now, the latest day first. */
export function dueReminders({ backend, state, clinic }: Ask): OrderNotice[] {
  const today = backend.clock.date()
  return state.orders
    .filter(({ clinicId, orderType, aside }) => clinicId === clinic.clinicId && orderType === PRODUCT.aligner && !aside)
    .flatMap((order) => {
      const stage = order.stages.findLast(({ orderType }) => orderType === PRODUCT.aligner)
      const at = stage && { backend, order, stage }
      const last = at && orderedBatches(at).at(-1)
      const plan = at && chosenPlan(at)
      if (!plan || !last?.remindDate || last.remindDate > today) return []
      const steps = totalSteps(plan)
      const { end = 0, remindDate } = last
      return end < steps
        ? [{ order, stage, last, remindDate, context: `已生产至第${end}步，共${steps}步，即将佩戴完毕` }]
        : []
    })
    .sort((one, other) => other.remindDate.localeCompare(one.remindDate))
    .map(({ order, stage, last, context }) => {
      const { orderId, patientName = '', gender, birthday, age, avatar } = caseRow(backend, order)
      return {
        id: last.id,
        stageId: stage.id,
        orderId,
        patientName,
        gender,
        birthday,
        age: age ?? undefined,
        avatar,
        context,
      }
    })
}
