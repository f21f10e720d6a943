import { toRecord } from '@/utils/records'
import type { Backend } from '../app'
import { type Kind, type Step, defineArea, refuse } from '../area'
import { type Batch, batchAt, makeBatch, produce, trackOf } from '../batches'
import { type At, joined, move, ownOrder, paidFor, refused, stageTypeOf, submitted, unpaid } from '../orders'
import { type Plan, nameOf, sendPlan, showRoughPlan, stagePlans } from '../plans'
import { pause, resume } from '../pause'
import { sampleAligners } from '../samples/aligners'
import { sampleLargeClinic } from '../samples/largeClinic'
import { type Sheet, addressIdOf, newSheet } from '../sheets'
import { checkData, ship, to } from '../steps'
import { freeRestartsOf, warrantyOf } from '../warranty'

const isRestart = ({ stage }: At) => stageTypeOf(stage) === 2
const isEnd = ({ stage }: At) => stageTypeOf(stage) === 4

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

/** The plan by which the stage is treated: the paid one, else the last that was passed. */
export function chosenPlan(at: At): Plan | undefined {
  const passed = stagePlans(at).filter(({ decision }) => decision === 1)
  return passed.find((plan) => isPaid(at.backend, plan)) ?? passed.at(-1)
}

export const isPaid = ({ state }: Backend, { id }: Plan) =>
  state.sheets.some(({ planId, paid }) => planId === id && paid)

const sendDesign: Step = { label: '送审', act: (at) => void sendPlan(at, alignerPlan(40)) }
const roughDesign: Step = { label: '大致完成', act: (at) => showRoughPlan(at, alignerPlan(30)) }

const stopProduction: Step = {
  label: '终止',
  act: (at) => move(at, 27, { ...trackOf(at.stage.events.at(-1)!.remark), reason: '应医生要求终止生产' }),
}

const risk = { reason: '牙根较短，矫治有牙根吸收的风险', docUrl: 'document/refused.pdf' }

const kind: Kind = {
  steps: {
    2: [
      ...checkData,
      to('风险评估', 58, { assessmentSeries: 'TEEN版', assessmentRemark: '患者处于替牙期，建议更换系列' }),
      to('高风险', refused, { ...risk, lock: true }),
      to('大致方案', submitted, { generalScheme: true, generalSchemeStatus: '待申请' }),
    ],
    4: [to('待设计', 30)],
    51: [to('大致设计', 55, { generalScheme: true, generalSchemeDesignProgress: '设计中' })],
    55: [roughDesign],
    30: [to('设计中', 31)],
    31: [sendDesign],
    14: [to('提供方案', 20), { ...to('待下单', unpaid), when: isRestart }],
    16: [to('重新设计', 31)],
    23: [ship, stopProduction],
    25: [{ ...to('完成治疗', 26), when: isEnd }],
  },

  produce(at, { begin, end }) {
    const plan = chosenPlan(at)
    const { upTotalSteps = 0, downTotalSteps = 0 } = plan ? lastSteps(plan) : {}
    return {
      remark: { ...(plan && nameOf(plan)), totalSteps: Math.max(upTotalSteps, downTotalSteps) },
      record: { beginStep: begin, endStep: end },
    }
  },

  paid(at, sheet) {
    if (sheet.kind === 1) payPlan(at, sheet)
    // An additional or a continued production has its sheet's number.
    if (sheet.kind === 2) batchAt(at.backend, sheet.payInfoId).batch.status = 1
    if (sheet.kind === 15) produce(at, batchAt(at.backend, sheet.payInfoId).batch, 23)
  },
}

const firstInstalment = { begin: 0, end: 5 }

/** Aligners may be ordered with the payment; a first instalment pays for the first of them. */
function payPlan(at: At, { planId, choice, paid, orderId, clinicId, stageId }: Sheet) {
  const { backend, order, stage } = at
  const plan = backend.state.plans.find(({ id }) => id === planId)!
  if (stage.events.some(({ status, remark }) => status === paidFor && remark.programId === planId)) return
  const { payType } = paid!
  const { brandSerie: series } = order.info
  move(at, paidFor, { ...nameOf(plan), series, payType, invoiceType: choice.invoiceType })
  if (choice.period) newSheet(backend, { kind: 1, planId, orderId, clinicId, stageId, price: plan.final })
  const ordered = toRecord(choice.produceInfo) as (Partial<Batch> & { produceUrgent?: boolean }) | undefined
  if (!ordered) return
  const { begin, end, remark, remindDate, produceUrgent } = ordered
  const steps = choice.period ? firstInstalment : { begin, end }
  makeBatch(at, { ...steps, remark, remindDate, urgent: produceUrgent, addressId: Number(addressIdOf(choice)) }, 23)
}

export const aligner = defineArea({
  seed(backend) {
    sampleAligners(backend)
    sampleLargeClinic(backend)
    return {}
  },

  kinds: { 1: kind },

  handlers: {
    'POST /tayuline-api/stealth-order/pauseTreatment/{orderId}[/{stageId}]': (ask) => {
      pause(ask.backend, ownOrder(ask, ask.params.orderId))
      return null
    },

    'POST /tayuline-api/stealth-order/recoverTreatment/{orderId}': (ask) => {
      const order = ownOrder(ask, ask.params.orderId)
      if (order.aside !== 59) refuse('治疗未暂停')
      resume(ask.backend, order)
      return null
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
