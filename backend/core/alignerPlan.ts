import { STATUS } from '@/domain/order/orderStatus'
import { toRecord } from '@/utils/records'
import type { Backend } from '../area'
import type { At } from './orders'
import { type Plan, stagePlans } from './plans'

/** A design of so many aligners for each jaw. */
export function alignerPlan(steps: number): Partial<Plan> {
  const range = { stepStart: 1, stepEnd: steps }
  const none = { stepStart: -1, stepEnd: -1 }
  const templates = { templateDatas: Array.from({ length: Math.ceil(steps / 10) }, (_, index) => index * 10) }
  const produceJson = JSON.stringify({
    ...{ template_up: templates, template_down: templates, active_up: range, active_down: range },
    ...{ overCorrection_up: none, overCorrection_down: none },
  })
  return { produceJson, price: 1_000_000 }
}

/** The last step of each jaw; -1 for none. */
export function lastSteps({ produceJson }: Plan): { upTotalSteps: number; downTotalSteps: number } {
  const { active_up, active_down } = (toRecord(produceJson) ?? {}) as Record<string, { stepEnd: number } | undefined>
  return { upTotalSteps: active_up?.stepEnd ?? -1, downTotalSteps: active_down?.stepEnd ?? -1 }
}

export const totalSteps = (plan: Plan): number => Math.max(...Object.values(lastSteps(plan)), 0)

/** The plan by which the stage is treated: the paid one, else the last that was passed. */
export function chosenPlan(at: At): Plan | undefined {
  const passed = stagePlans(at).filter(({ decision }) => decision === 1)
  return passed.find((plan) => isPaid(at.backend, plan)) ?? passed.at(-1)
}

export const isPaid = ({ state }: Backend, { id }: Plan) =>
  state.sheets.some(({ planId, paid }) => planId === id && paid)

/** Those that a stage has ordered; what was stopped can be ordered anew. */
export const orderedBatches = ({ backend, stage }: At) =>
  backend.state.batches.filter(
    ({ id, stageId, type, status }) =>
      stageId === stage.id &&
      type === 1 &&
      status &&
      stage.events.findLast(({ remark }) => remark.produceId === id)?.status !== STATUS.stopped,
  )
