import type { OfferedPlan } from '@/api/stage'
import { payInstead } from '@/common/order/awaitedTransfers'
import type { Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import {
  PLAN_REVIEW,
  awaitsMoney,
  courier,
  dataCollection,
  dataType,
  designInfo,
  document,
  finish,
  isCurrent,
  parcel,
  payLines,
  placeOrder,
  planName,
  reason,
  records,
} from '@/common/schedule/sections'
import { ORDER_STATUS, STATUS } from '@/domain/order/orderStatus'
import { remarkInvoiceTypeLabel } from '@/domain/pay/invoiceType'
import { PAY_TYPE_TEXT } from '@/domain/pay/payTypes'
import { getDesignInfo, groupReviewData } from '@/domain/schedule'
import { isEmpty } from '@/utils/values'

/*
 * Sections that the orders of several products have.
 */

declare module '@/api/stage' {
  interface OfferedPlan {
    /** Of aligners. */
    upTotalSteps?: number
    downTotalSteps?: number
  }
}

/** The production of what is made without a plan, and of removable dentures. */
export const markedProduction: Section = {
  ...placeOrder,
  beside: undefined,
  status: ({ step: { status = '' } }) => ORDER_STATUS[status] + (status === STATUS.producing ? ' 【排产中】' : ''),
}

/** A panel for each plan. */
export const planReviews: Section = {
  key: 'review',
  title: (panel) => `方案审核【${panel.at(-1)?.remark?.doctorProgramName ?? ''}】`,
  steps: (events) => groupReviewData(events, PLAN_REVIEW),
  beside: planName,
}

/** The plans that are offered, of which one is paid and then made. */
export const planPayment: Section = {
  key: 'playProduct',
  title: '付款生产',
  steps: [STATUS.plansOffered, STATUS.planChosen, STATUS.planToProduce, STATUS.unpaid, STATUS.paid],
  beside: ({ step, remark }) => step.status === STATUS.paid && remark.doctorProgramName,
}

type PlanAction = (view: ScheduleView, plan: OfferedPlan) => unknown

function stepsOf({ upTotalSteps, downTotalSteps }: OfferedPlan): string {
  const steps = Math.max(upTotalSteps ?? 0, downTotalSteps ?? 0)
  return steps > 0 ? `${steps}步` : ''
}

/** How a plan is paid; `awaited` are those of the same stage whose money is on its way. */
function orderLines(
  view: ScheduleView,
  plan: OfferedPlan,
  awaited: Partial<Pick<OfferedPlan, 'programId' | 'doctorProgramName'>>[],
  pay: PlanAction,
): (Line | Button)[] {
  const other = awaited.find(({ programId }) => String(programId) !== String(plan.programId))
  async function order(): Promise<void> {
    if (!other || (await payInstead(other, plan))) await pay(view, plan)
  }
  const button = { text: '立即下单', run: order }
  return other && !awaitsMoney(view, plan.orderPayId) ? [button] : payLines(view, plan.orderPayId, button)
}

/** One of them is paid, and then made. */
export const offer =
  (pay: PlanAction, show: { text: string; run: PlanAction }): Cell<Line | Button> =>
  ({ remark: { programs }, view }) => {
    if (!programs?.length) return
    const isPaid = programs.some(({ payStatus }) => payStatus === 1)
    const awaited = programs.filter(({ orderPayId }) => awaitsMoney(view, orderPayId))

    const isChosen = isPaid || awaited.length > 0
    return [
      { label: '温馨提示：', text: isChosen ? '' : '请选择下面其中一项治疗方案，进行用于患者矫正治疗', red: true },
      ...programs.flatMap((plan): (Line | Button)[] => [
        { label: '治疗方案：', text: plan.doctorProgramName, always: true },
        { label: '治疗步数：', text: stepsOf(plan) },
        { label: '方案备注：', rich: plan.remark },
        ...(isPaid ? [] : orderLines(view, plan, awaited, pay)),
        { text: show.text, run: () => show.run(view, plan) },
      ]),
    ]
  }

/** A plan that has just passed can be paid at once, as the viewer offers it, too. */
export const payPassed =
  (pay: PlanAction): Cell<Line | Button> =>
  (at) => {
    const { step, newest, remark, view } = at
    const { programId, doctorProgramName } = remark
    if (!newest || !programId || step.status !== STATUS.planPassed || !isCurrent(at)) return
    const stage = view.schedule.stage?.name
    const awaited = (view.transfers ?? []).filter((sheet) => sheet.programId && sheet.stageName === stage)
    const own = awaited.find((sheet) => String(sheet.programId) === String(programId))
    const plan = { programId, doctorProgramName, orderPayId: own?.payInfoId }
    return orderLines(view, plan, awaited, pay)
  }

/** The plan that was chosen, and how it is paid. */
export const chosenPlan: Cell<Line> = ({ step, remark }) => {
  if (step.status === STATUS.planToProduce) return
  const { doctorProgramName, brand, series, mouthShape, payType, invoiceType } = remark
  return [
    { label: '治疗方案：', text: doctorProgramName },
    { label: '品牌：', text: brand },
    { label: '系列：', text: series },
    { label: '口型：', text: mouthShape },
    { label: '支付方式：', text: PAY_TYPE_TEXT[payType ?? ''], always: step.status === STATUS.paid },
    { label: '发票：', text: isEmpty(invoiceType) ? '' : remarkInvoiceTypeLabel(invoiceType) },
  ]
}

/** The design of aligners and of children's treatments. */
export const plannedDesign: Section = {
  ...designInfo,
  steps: (events) => [getDesignInfo(events, [STATUS.designToStart, STATUS.designUnderWay], [STATUS.toDesign])],
  status: ({ step }) => (step.status === STATUS.designToStart ? '方案待设计' : '方案设计中'),
}

/** Of a treatment the data are shown from the first draft on. */
export const treatmentData: Section = {
  ...dataCollection,
  steps: [STATUS.incomplete, STATUS.submitted, STATUS.dataPassed, STATUS.dataRefused],
}

/** The data of braces, retainers and bracket guides. */
export const checkedData: Section = {
  ...dataCollection,
  items: [dataType, courier, reason, finish(), records, document, parcel],
}
