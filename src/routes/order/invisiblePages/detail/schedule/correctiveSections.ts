import type { EventRemark, OfferedPlan } from '@/api/stage'
import { correctiveReport } from '@/common/order/programAccesKey'
import { correction } from '@/common/schedule/orderActions'
import type { Button, Cell, Line, ScheduleView, Section, Step } from '@/common/schedule/section'
import {
  PLAN_REVIEW,
  courier,
  dataName,
  dataType,
  finish,
  isCurrent,
  isToChange,
  reason,
} from '@/common/schedule/sections'
import { chosenPlan, offer, payPassed, planPayment } from '@/common/schedule/sharedSections'
import { DATA_OPEN, ORDER_STATUS, STATUS } from '@/domain/order/orderStatus'
import { groupReviewData } from '@/domain/schedule'
import { type Id, isEmpty, isNoEmpty } from '@/utils/values'
import {
  DATA_STATUSES,
  changeRequest,
  expectedFirstPlan,
  expectedPlan,
  isBeforeDesign,
  payPlan,
  refusal,
  showData,
} from './treatmentCells'

const CHECK_HANDLED = 1
const NEW_MATERIAL = 1

const expectedDay = '预计出报告时间：'

// Payment

/** What is decided about a report is loaded when the user comes back. */
function showReport({ page, order }: ScheduleView, programId?: Id): Promise<void> | void {
  if (!programId || !order.orderId) return
  return correctiveReport(page, programId, order.orderId)
}

const offeredReport = {
  text: '查看报告',
  run: (view: ScheduleView, { programId }: OfferedPlan) => showReport(view, programId),
}

/** The plan of the whole treatment names no jaws. */
const paidPlan: Cell<Line> = (at) => chosenPlan({ ...at, remark: { ...at.remark, mouthShape: '' } })

// Plans, and the check of the models that came for them

/** The check has no time of its own. */
const withoutTime = (panel: Step[]) => panel.map((step) => (step.isModelQc ? { ...step, createTime: '' } : step))

const isHandled = ({ qcStatus }: EventRemark) => qcStatus === CHECK_HANDLED

const checkState: Cell<string | Line> = ({ step, remark }) =>
  !!step.isModelQc && (isHandled(remark) ? '【模型质检已处理】' : { text: '【模型质检不合格】', red: true })

const checkResult: Cell<Line> = ({ step, remark: { qcResult } }) =>
  !!step.isModelQc &&
  isNoEmpty(qcResult) && {
    label: '处理结果：',
    text: `模型质检不合格-已处理（${qcResult === NEW_MATERIAL ? '提交新资料' : '知晓风险，继续生产'}）`,
  }

const description: Cell<Line> = ({ remark }) => [
  { label: '方案描述：', rich: remark.remark },
  { pictures: remark.images },
]

/** Where a change was asked for, the reason stands with it. */
const refusedFor: Cell<Line> = (at) => !isToChange(at) && reason(at)

/** Says whether the dentist has still to say what becomes of refused models. */
type IsOpen = (step: Step) => boolean

/** The models come first. */
const report =
  (isOpen: IsOpen): Cell<Button> =>
  (at) => {
    const { step, panel, remark, view } = at
    const isDue = step.status === STATUS.planToReview && isCurrent(at) && !panel.some(isOpen)
    return (
      step === panel.find(({ isModelQc }) => !isModelQc) && {
        text: '查看报告',
        look: isDue ? 'primary' : undefined,
        run: () => showReport(view, remark.programId),
      }
    )
  }

const handleCheck =
  (isOpen: IsOpen, open: (check: EventRemark) => unknown): Cell<Button> =>
  ({ step, remark }) => {
    if (!step.isModelQc) return
    const button = { text: '立即查看', run: () => open(remark) }
    return isOpen(step) ? { ...button, text: '立即处理', look: 'primary' } : button
  }

// Data

const scheme: Cell<Line> = ({ step, remark }) => ({
  label: '方案内容：',
  text: step.status === STATUS.roughDesigning ? remark.describe : '',
})

const refusalReason: Cell<Line> = ({ remark }) => ({ label: '原因说明：', text: remark.reason })

function complete(view: ScheduleView): Promise<void> {
  const { page, order, schedule } = view
  const query = { orderId: order.orderId, stageId: schedule.stage?.id, ...correction(view) }
  return page.redirectTo('/create/invisiblePages/create/create', query)
}

/** The plan of a whole treatment, which is paid before its parts; `openCheck` shows what is wrong with the models. */
export function correctiveSections(paid: boolean, openCheck: (check: EventRemark) => unknown): Section[] {
  const isOpen = ({ isModelQc, remark }: Step) => !!isModelQc && !paid && isEmpty(remark?.qcResult)
  return [
    { ...planPayment, items: [offer(payPlan, offeredReport), paidPlan] },
    {
      key: 'review',
      title: (panel) => `矫治计划【${panel.at(-1)?.remark?.doctorProgramName ?? ''}】`,
      steps: (events) => groupReviewData(events, PLAN_REVIEW).map(withoutTime),
      status: ({ step }) => (step.isModelQc ? '模型质检' : (ORDER_STATUS[step.status ?? ''] ?? '-')),
      beside: (at) => checkState(at) || dataName(at),
      active: isCurrent,
      items: [
        ...[expectedPlan(expectedDay), changeRequest, dataType, checkResult, description, refusedFor],
        ...[payPassed(payPlan), report(isOpen), handleCheck(isOpen, openCheck)],
      ],
    },
    {
      key: 'createInfo',
      title: '资料收集',
      steps: DATA_STATUSES,
      beside: (at) => isBeforeDesign(at) && dataName(at),
      active: isCurrent,
      items: [
        ...[expectedFirstPlan(expectedDay), scheme, dataType, refusalReason, courier],
        ...[showData, finish({ run: complete, statuses: DATA_OPEN }), refusal],
      ],
    },
  ]
}
