import { confirmGoods } from '@/api/production'
import { getAddressText } from '@/domain/order/eventContent'
import { STATUS } from '@/domain/order/orderStatus'
import { DIFFERENCE } from '@/domain/pay/sheets'
import { filterByStatus, firstStepPayment, ofPlansWith } from '@/domain/schedule'
import type { Id } from '@/utils/values'
import * as actions from './orderActions'
import type { At, Button, Cell, Line, ScheduleView, Section } from './section'
import { event } from './traces'

/*
 * Cells and sections that several schedules have.
 */

type Action = (view: ScheduleView) => unknown

/** The dentist has not passed the plan. */
export const SENT_BACK: number[] = [STATUS.planRefused, STATUS.planToChange, STATUS.planChanging]
export const PLAN_REVIEW: number[] = [STATUS.planToReview, STATUS.planPassed, ...SENT_BACK]
export const PRODUCTION: number[] = [STATUS.producing, STATUS.shipped, STATUS.received]

/** The dentist has said what to change of a plan. */
export const isToChange = ({ step: { status } }: At) => status === STATUS.planToChange || status === STATUS.planChanging

/** The step is the newest of its panel and has one of these statuses. */
export const isNewest = ({ newest, step }: At, ...statuses: number[]) =>
  newest && statuses.includes(step.status as number)

/** The stage stands at this step, and not just at another one of its kind. */
export function isCurrent({ step, view }: At): boolean {
  const { status, createTime } = view.schedule.detail ?? {}
  return !!step.status && step.status === status && step.createTime === createTime
}

// Buttons

const mayPay = (at: At) => isNewest(at, STATUS.unpaid) && at.view.schedule.detail?.status === STATUS.unpaid

const AWAITED = '等待汇款到账'

/** While a transfer is awaited, the price can still be paid otherwise. */
const payButtons = (button: Button, isAwaited: boolean, { showAccount }: ScheduleView): Button[] =>
  isAwaited && showAccount ? [button, { text: '汇款账户', run: showAccount }] : [{ ...button, look: 'primary' }]

export const awaitsMoney = ({ transfers }: ScheduleView, payInfoId?: Id) =>
  !!transfers?.some((sheet) => sheet.payInfoId === payInfoId)

/** How a sheet of its own is paid. */
export function payLines(view: ScheduleView, payInfoId: Id | undefined, button: Button): (Line | Button)[] {
  const isAwaited = awaitsMoney(view, payInfoId)
  return [{ text: isAwaited ? AWAITED : '' }, ...payButtons(button, isAwaited, view)]
}

const awaitsTransfer = (at: At) => mayPay(at) && !!at.view.transfers?.length

export const pay: Cell<Button> = (at) =>
  mayPay(at) && payButtons({ text: '立即付款', run: () => actions.pay(at.view) }, awaitsTransfer(at), at.view)

export const edit: Cell<Button> = (at) => mayPay(at) && { text: '修改资料', run: () => actions.editUnpaid(at.view) }

interface Finish {
  run?: Action
  statuses?: number[]
  /** Stands beside it and comes first. */
  after?: Cell<Button>
}

export const finish =
  ({ run = actions.edit, statuses = [STATUS.dataRefused], after }: Finish = {}): Cell<Button> =>
  (at) =>
    isNewest(at, ...statuses) && {
      text: '完善资料',
      look: after?.(at) ? undefined : 'primary',
      run: () => run(at.view),
    }

export const records: Cell<Button> = (at) =>
  (isNewest(at, STATUS.submitted) || at.step.status === STATUS.dataPassed) && {
    text: '查看资料',
    run: () => actions.showRecords(at.view),
  }

/** Of the data that were sent last, as long as their price is to be confirmed; refused ones are sent anew first. */
export const reworkForm: Cell<Line | Button> = ({ step, remark: { dataId }, panel, view }) => {
  const { detail } = view.schedule
  if (step.status !== STATUS.submitted || !detail?.isVerify || detail.status === STATUS.dataRefused || !dataId) return
  if (panel.find((one) => one.remark?.dataId)?.remark?.dataId !== dataId) return
  const isAwaited = view.transfers?.some(({ orderType }) => orderType === DIFFERENCE)
  return [
    { text: isAwaited ? AWAITED : '' },
    {
      text: '返工确认单',
      look: view.order.noPay === 0 || isAwaited ? undefined : 'primary',
      run: () => actions.showReworkForm(view, dataId),
    },
  ]
}

export const document: Cell<Button> = ({ step, remark: { docUrl }, view }) =>
  step.status === STATUS.dataRefused &&
  docUrl && { text: '资料不合格说明', run: () => actions.showDocument(view, docUrl) }

export const refunds =
  (open: (payInfoIds: string) => unknown): Cell<Button> =>
  ({ remark: { refundOrderPayInfo } }) =>
    refundOrderPayInfo && { text: '退款明细', run: () => open(refundOrderPayInfo) }

export const receive =
  (status: number = STATUS.shipped): Cell<Button> =>
  (at) => {
    const { produceId } = at.remark
    return (
      isNewest(at, status) &&
      !!produceId && {
        text: '确认收货',
        look: 'primary',
        run: () =>
          actions.change(at.view, {
            ask: '确认已收货',
            // The receipt of a parcel stands right behind its dispatch.
            makes: event(status + 1),
            // Each batch is received by itself.
            wish: produceId,
            isFinal: false,
            send: () => confirmGoods({ produceId }),
            done: '确认收货成功',
          }),
      }
    )
  }

export const parcel: Cell<Button> = ({ remark: { expressType, expressNo }, view }) =>
  expressType && { text: '查看快递', run: () => actions.track(view, expressNo) }

/** The dentist's word on this plan is missing, and nothing was made without it. */
const isToDecide = (at: At) =>
  isNewest(at, STATUS.planToReview, STATUS.postToReview) &&
  [...PLAN_REVIEW, STATUS.postToReview].includes(at.view.schedule.detail?.status ?? 0)

export const plan3d =
  (programType?: number): Cell<Button> =>
  (at) =>
    at.newest && {
      text: '查看3D方案',
      look: isToDecide(at) ? 'primary' : undefined,
      run: () => actions.showPlan(at.view, at.remark, programType),
    }

export const accept =
  (run: Action): Cell<Button> =>
  (at) =>
    isNewest(at, STATUS.toAccept) && { text: '验收合格', look: 'primary', run: () => run(at.view) }

export const rework =
  (run: Action): Cell<Button> =>
  (at) =>
    isNewest(at, STATUS.toAccept) && { text: '返工', run: () => run(at.view) }

// Lines

export const dataName: Cell<string> = ({ remark }) => remark.dataName
export const planName: Cell<string> = ({ remark }) => remark.doctorProgramName

export const dataType: Cell<Line> = ({ remark }) => ({ label: '资料类型：', text: remark.dataType, red: true })

export const courier: Cell<Line> = ({ remark: { expressType, expressNo = '' } }) =>
  expressType && { label: '物流信息：', text: `${expressType} ${expressNo}` }

export const address: Cell<Line> = ({ remark }) => ({ label: '邮寄地址：', text: getAddressText(remark.address) })

export const reason = ({ remark }: At): Line[] => [
  { label: '原因说明：', text: remark.reason },
  { pictures: remark.picUrl },
]

/** When the next plan comes. */
export const expected: Cell<Line> = (at) =>
  isNewest(at, ...SENT_BACK) && { label: '预计出方案时间：', text: at.remark.expectProgramTime, always: true }

/** What the dentist has asked to change of a plan. */
export const request: Cell<Line> = (at) => {
  const { remark } = at
  if (!isToChange(at)) return
  const { createTime, content, images } = remark.conversation ?? {}
  return [
    { label: '提交时间：', text: createTime },
    { label: '修改意见：', rich: content },
    { pictures: images, videos: images },
    ...reason(at),
  ]
}

/** What to know before one accepts. */
export const passTip: Cell<Line> = (at) => isNewest(at, STATUS.toAccept) && { text: at.remark.checkPassTip }

// Sections; where `items` are missing, each schedule has its own.

export const acceptance: Section = {
  key: 'acceptance',
  title: '产品验收',
  steps: [STATUS.toAccept, STATUS.accepted, STATUS.rejected, STATUS.stopped],
}

export const placeOrder: Section = {
  key: 'placeOrder',
  title: '生产下单',
  steps: PRODUCTION,
  beside: ({ step }) => step.status === STATUS.producing && '排产中',
}

/** The plans of a denture, in one panel. */
export const review: Section = {
  key: 'review',
  title: '方案审核',
  steps: (events) => [ofPlansWith(STATUS.planToReview, events, PLAN_REVIEW)],
  beside: planName,
}

/** The design of a denture: one step, however often it began. */
export const designInfo: Section = {
  key: 'designInfo',
  title: '方案设计',
  steps: (events) => [filterByStatus(events, [STATUS.toDesign, STATUS.toDesignAgain]).slice(0, 1)],
  status: () => '方案设计中',
  beside: dataName,
}

export const dataCollection: Section = {
  key: 'dataCollection',
  title: '资料收集',
  steps: [STATUS.submitted, STATUS.cancelled, STATUS.dataPassed, STATUS.dataRefused],
  beside: (at) => at.step.status !== STATUS.cancelled && dataName(at),
}

export const paymentCreation: Section = {
  key: 'paymentCreation',
  title: '付款创建',
  steps(events, { schedule: { detail, stage, firstStage } }) {
    const payments = [STATUS.unpaid, STATUS.paid]
    return [firstStepPayment(events, payments, detail?.createTime, firstStage ? [stage!] : [], stage)]
  },
  status: (at) => (awaitsTransfer(at) ? AWAITED : undefined),
  items: [pay, edit],
}
