import { showModal } from '@/host'
import { type EventRemark, giveUp } from '@/api/stage'
import { change, showPlan } from '@/common/schedule/orderActions'
import type { Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import { courier, dataType, isCurrent, isNewest, parcel } from '@/common/schedule/sections'
import { aside } from '@/common/schedule/traces'
import { DATA_OPEN, STATUS } from '@/domain/order/orderStatus'
import type { Id } from '@/utils/values'
import { DATA_STATUSES, expectedFirstPlan, isBeforeDesign, refusal, showData } from './treatmentCells'

declare module '@/api/stage' {
  interface EventRemark {
    /** The rough design as the dentist knows it. */
    generalSchemeDoctorName?: string
  }
}

export interface DataActions {
  /** Opens the wizard of the stage, whose data are incomplete. */
  complete: () => unknown
  /** Opens the choice of a series that suits the case. */
  changeSeries: (assessment: EventRemark) => unknown
  applyForScheme: (dataId: Id) => unknown
}

// Rough design

const CANCELLED = '取消设计'
const PROGRESS: Record<string, string | undefined> = { [CANCELLED]: '已取消', 设计完成: '已完成' }

const roughDesign: Cell<Line> = ({ remark }) => {
  const { generalScheme, generalSchemeStatus: status, applyRemark, generalSchemeDesignProgress: progress } = remark
  if (!generalScheme) return
  return [
    { label: '大致方案：', text: status },
    { label: '申请说明：', text: applyRemark },
    ...(status === CANCELLED
      ? []
      : [
          { label: '温馨提示：', text: '大致设计方案不作为矫治生产设计方案', red: true },
          { label: '大致方案设计状态：', text: progress && (PROGRESS[progress] ?? '设计中') },
        ]),
  ]
}

const applyForRoughDesign =
  (apply: DataActions['applyForScheme']): Cell<Button> =>
  (at) => {
    const { generalScheme, generalSchemeStatus, dataId } = at.remark
    const isOffered = at.newest && isBeforeDesign(at) && generalScheme && generalSchemeStatus === '待申请'
    return isOffered && !!dataId && { text: '大致方案申请', run: () => apply(dataId) }
  }

const showRoughDesign: Cell<Button> = ({ step, remark, view }) => {
  if (step.status !== STATUS.roughDone) return
  const { programId, doctorProgramName, generalSchemeDoctorName } = remark
  const programName = doctorProgramName || generalSchemeDoctorName
  return { text: '查看3D方案', run: () => showPlan(view, { programId, programName }) }
}

// What was sent, and what the laboratory says of it

const judgement: Cell<Line> = ({ step, remark }) => {
  const { describe, reason, generalSchemeStatus, picUrl, assessmentUrl, assessmentRemark } = remark
  const isRisk = step.status === STATUS.riskToAssess
  return [
    { label: '方案内容：', text: step.status === STATUS.roughDesigning ? describe : '' },
    { label: '原因说明：', text: isRisk || generalSchemeStatus === CANCELLED ? '' : reason },
    { label: isRisk ? '评估报告：' : '', pictures: picUrl || assessmentUrl },
    { label: '评估内容：', text: isRisk ? assessmentRemark : '' },
  ]
}

// What the dentist does about it

const finish =
  ({ complete, changeSeries }: DataActions): Cell<Button> =>
  (at) => {
    const { lock, assessmentSeries } = at.remark
    if (lock) return
    if (isNewest(at, STATUS.riskToAssess) && assessmentSeries) {
      return { text: '更换系列', look: 'primary', run: () => changeSeries(at.remark) }
    }
    return isNewest(at, ...DATA_OPEN) && { text: '完善资料', look: 'primary', run: complete }
  }

const GO_ON = '我已知晓风险，继续正畸治疗'
const GIVE_UP = '放弃当前正畸治疗，病例存档'

const question = (content: string) => ({ title: '提示', content })

const stop = (view: ScheduleView) =>
  change(view, {
    ask: question(`确认${GIVE_UP}`),
    makes: aside(STATUS.ignored),
    send: () => giveUp(view.order.orderId!),
    done: '病例已存档',
  })

/** The laboratory has warned of a risk: the dentist takes it, or ends the treatment. */
const decide =
  ({ complete, changeSeries }: DataActions): Cell<Button> =>
  ({ newest, step, remark, view }) => {
    if (!newest || !remark.lock) return
    if (remark.giveUp) return { text: GIVE_UP, look: 'off', run: () => {} }
    async function goOn() {
      if (!(await showModal(question(GO_ON)))) return
      await (step.status === STATUS.riskToAssess ? changeSeries(remark) : complete())
    }
    return [
      { text: GO_ON, look: 'warning', run: goOn },
      { text: GIVE_UP, run: () => stop(view) },
    ]
  }

/** What was sent of an aligner stage before its design. */
export const dataSection = (actions: DataActions): Section => ({
  key: 'createInfo',
  title: '资料收集',
  steps: DATA_STATUSES,
  beside(at) {
    const { dataName, generalSchemeDoctorName, generalSchemeName } = at.remark
    return isBeforeDesign(at) ? dataName : generalSchemeDoctorName || generalSchemeName
  },
  active: isCurrent,
  items: [
    ...[expectedFirstPlan(), roughDesign, dataType, judgement, courier],
    ...[showData, finish(actions), decide(actions), refusal, applyForRoughDesign(actions.applyForScheme)],
    ...[showRoughDesign, parcel],
  ],
})
