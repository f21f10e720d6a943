import type { OfferedPlan } from '@/api/stage'
import { payOrder } from '@/common/pay/payOrder'
import { showDocument, showRecords } from '@/common/schedule/orderActions'
import type { At, Button, Cell, Line, ScheduleView } from '@/common/schedule/section'
import { PLAN_REVIEW, SENT_BACK, isNewest, isToChange, reason } from '@/common/schedule/sections'
import { timeIsDay } from '@/domain/order/eventContent'
import { DATA_DUE, STATUS, statusRange } from '@/domain/order/orderStatus'

/*
 * Cells that the stages of an aligner case have, those of aligners and that of the treatment's plan.
 */

// Plans to choose from

export const payPlan = ({ page, order, tayuvon }: ScheduleView, { programId, orderPayId, payStatus }: OfferedPlan) =>
  payOrder(
    page,
    {
      orderType: 'invisibleOrder',
      orderId: order.orderId!,
      programId,
      payInfoId: payStatus === -1 ? undefined : orderPayId,
    },
    { tayuvon },
  )

// Plans to decide on

const expectedDay = (label: string, day?: string): Line => ({ label, text: day && timeIsDay(day) })

export const expectedPlan =
  (label = '预计出方案时间：'): Cell<Line> =>
  (at) =>
    isNewest(at, ...SENT_BACK) && expectedDay(label, at.remark.expectProgramTime)

/** While the data are being checked, as long as there is no plan. */
export const expectedFirstPlan =
  (label = '预计出方案时间：'): Cell<Line> =>
  ({ remark, view }) =>
    !view.schedule.events?.some(({ status }) => PLAN_REVIEW.includes(status)) &&
    expectedDay(label, remark.expectProgramTime)

/** What the dentist has asked to change of a plan. */
export const changeRequest: Cell<Line> = (at) => {
  const { remark } = at
  if (!isToChange(at)) return
  const { createTime, images } = remark.conversation ?? {}
  return [
    { label: '提交时间：', text: createTime },
    { label: '修改意见：', rich: remark.content, always: true },
    { pictures: images, videos: images },
    ...reason(at),
  ]
}

// Data

/** Everything about the data that came before the design. */
export const DATA_STATUSES = [
  ...statusRange(STATUS.incomplete, STATUS.toDesign),
  STATUS.done,
  ...statusRange(STATUS.roughDesign, STATUS.paused),
]

/** Nobody has begun to design. */
export const isBeforeDesign = ({ step }: At) => Number(step.status) < STATUS.roughDesign

export const showData: Cell<Button> = ({ step, view }) =>
  step.status === STATUS.submitted && { text: '查看资料', run: () => showRecords(view) }

export const refusal: Cell<Button> = ({ step, remark: { docUrl }, view }) =>
  DATA_DUE.includes(step.status as number) &&
  docUrl && { text: '资料不合格说明', run: () => showDocument(view, docUrl) }
