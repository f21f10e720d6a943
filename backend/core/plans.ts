import type { EventRemark } from '@/api/stage'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { type Ask, type Backend, refuse } from '../area'
import { type At, move, stageTypeOf } from './orders'

/** A design that the dentist passes or sends back. Money in cents. */
export interface Plan {
  id: number
  orderId: string
  stageId: number
  name: string
  /** 3 a post or an abutment, 4 a report. */
  type: 1 | 3 | 4
  produceJson: string
  price?: number
  /** The two instalments, where the plan offers them. */
  first?: number
  final?: number
  /** 1 passed, -1 sent back. */
  decision: 0 | 1 | -1
  createTime: string
}

declare module '../area' {
  interface State {
    plans: Plan[]
  }
}

export const stagePlans = ({ backend, stage }: At) => backend.state.plans.filter(({ stageId }) => stageId === stage.id)

/** Paid before: by the plan of the first stage, or that of the whole treatment, which includes a child's products. */
export const isPaidBefore = ({ order, stage }: At) =>
  stageTypeOf(stage) === 2 || (stage.orderType === PRODUCT.child && order.orderType !== PRODUCT.child)

export function planAt(backend: Backend, planId: unknown): At & { plan: Plan } {
  const plan = backend.state.plans.find(({ id }) => id === Number(planId)) ?? refuse('方案不存在')
  const order = backend.state.orders.find(({ orderId }) => orderId === plan.orderId)!
  return { backend, order, stage: order.stages.find(({ id }) => id === plan.stageId)!, plan }
}

export function ownPlan({ backend, clinic }: Pick<Ask, 'backend' | 'clinic'>, planId: unknown): Plan {
  const { plan, order } = planAt(backend, planId)
  return order.clinicId === clinic.clinicId ? plan : refuse('方案不存在')
}

/** How an event names a plan. */
export const nameOf = ({ id, name }: Plan): EventRemark => ({
  programId: id,
  programName: name,
  doctorProgramName: name,
})

function newPlan(at: At, details: Partial<Plan>): Plan {
  const { backend, order, stage } = at
  const plan: Plan = {
    id: backend.newId(),
    orderId: order.orderId,
    stageId: stage.id,
    name: `方案${stagePlans(at).length + 1}`,
    type: 1,
    produceJson: '',
    decision: 0,
    createTime: backend.clock.text(),
    ...details,
    ...(isPaidBefore(at) && { price: 0 }),
  }
  backend.state.plans.push(plan)
  return plan
}

/** Lays a design before the dentist. */
export function sendPlan(at: At, details: Partial<Plan> = {}): Plan {
  const plan = newPlan(at, details)
  move(at, plan.type === 3 ? STATUS.postToReview : STATUS.planToReview, nameOf(plan))
  return plan
}

/** A rough design is only looked at: nobody has to pass it. */
export function showRoughPlan(at: At, details: Partial<Plan> = {}) {
  const plan = newPlan(at, { name: '大致方案', ...details })
  move(at, STATUS.roughDone, {
    ...nameOf(plan),
    generalScheme: true,
    generalSchemeName: plan.name,
    generalSchemeDesignProgress: '设计完成',
  })
}

export function decide(
  backend: Backend,
  planId: number,
  isPassed: boolean,
  wish: { content: string; images: string } = { content: '', images: '' },
) {
  const { plan, ...at } = planAt(backend, planId)
  if (plan.decision) refuse('方案已审核，请勿重复操作')
  plan.decision = isPassed ? 1 : -1
  if (isPassed) {
    move(at, STATUS.planPassed, nameOf(plan))
    return backend.kinds[at.stage.orderType]?.passed?.(at, plan)
  }
  move(at, plan.type === 3 ? STATUS.planChanging : STATUS.planToChange, {
    ...nameOf(plan),
    content: wish.content,
    conversation: { createTime: backend.clock.text(), ...wish },
    expectProgramTime: backend.clock.text(2 * 24 * 3600_000),
  })
}
