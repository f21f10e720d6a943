import { confirmGoods } from '@/api/production'
import { getAddressText } from '@/domain/order/eventContent'
import { filterByStatus, firstStepPayment, ofPlansWith } from '@/domain/schedule'
import * as actions from './orderActions'
import type { At, Button, Cell, Line, ScheduleView, Section } from './section'

/*
 * Cells and sections that several schedules have.
 */

type Action = (view: ScheduleView) => unknown

/** The step is the newest of its panel and has one of these statuses. */
export const isNewest = ({ newest, step }: At, ...statuses: number[]) =>
  newest && statuses.includes(step.status as number)

// Buttons

const mayPay = (at: At) => isNewest(at, 21) && at.view.schedule.detail?.status === 21

export const pay: Cell<Button> = (at) =>
  mayPay(at) && { text: '立即付款', look: 'primary', run: () => actions.pay(at.view) }

export const edit: Cell<Button> = (at) => mayPay(at) && { text: '修改资料', run: () => actions.edit(at.view) }

export const finish =
  (run: Action = actions.edit, statuses = [5]): Cell<Button> =>
  (at) =>
    isNewest(at, ...statuses) && { text: '完善资料', run: () => run(at.view) }

export const records: Cell<Button> = (at) =>
  (isNewest(at, 2) || at.step.status === 4) && { text: '查看资料', run: () => actions.showRecords(at.view) }

/** Of the data that were sent last, as long as their price is to be confirmed. */
export const reworkForm: Cell<Button> = ({ step, remark: { dataId }, panel, view }) =>
  step.status === 2 &&
  view.schedule.detail?.isVerify &&
  !!dataId &&
  panel.find((one) => one.remark?.dataId)?.remark?.dataId === dataId && {
    text: '返工确认单',
    look: 'primary',
    run: () => actions.showReworkForm(view, dataId),
  }

export const document: Cell<Button> = ({ step, remark: { docUrl }, view }) =>
  step.status === 5 && docUrl && { text: '资料不合格说明', run: () => actions.showDocument(view, docUrl) }

export const refunds =
  (open: (payInfoIds: string) => unknown): Cell<Button> =>
  ({ remark: { refundOrderPayInfo } }) =>
    refundOrderPayInfo && { text: '退款明细', run: () => open(refundOrderPayInfo) }

export const receive =
  (status = 24, look: Button['look'] | null = 'primary'): Cell<Button> =>
  (at) => {
    const { produceId } = at.remark
    return (
      isNewest(at, status) &&
      !!produceId && {
        text: '确认收货',
        look: look ?? undefined,
        run: () =>
          actions.change(at.view, {
            ask: '确认已收货',
            send: () => confirmGoods({ produceId }),
            done: '确认收货成功',
          }),
      }
    )
  }

export const parcel: Cell<Button> = ({ remark: { expressType, expressNo }, view }) =>
  expressType && { text: '查看快递', run: () => actions.track(view, expressNo) }

export const plan3d =
  (programType?: number): Cell<Button> =>
  ({ newest, remark, view }) =>
    newest && { text: '查看3D方案', run: () => actions.showPlan(view, remark, programType) }

export const accept =
  (run: Action): Cell<Button> =>
  (at) =>
    isNewest(at, 46) && { text: '验收合格', look: 'primary', run: () => run(at.view) }

export const rework =
  (run: Action): Cell<Button> =>
  (at) =>
    isNewest(at, 46) && { text: '返工', run: () => run(at.view) }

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
  isNewest(at, 15, 16, 17) && { label: '预计出方案时间：', text: at.remark.expectProgramTime, always: true }

/** What the dentist has asked to change of a plan. */
export const request: Cell<Line> = (at) => {
  const { step, remark } = at
  if (step.status !== 16 && step.status !== 17) return
  const { createTime, content, images } = remark.conversation ?? {}
  return [
    { label: '提交时间：', text: createTime },
    { label: '修改意见：', rich: content },
    { pictures: images, videos: images },
    ...reason(at),
  ]
}

/** What to know before one accepts. */
export const passTip: Cell<Line> = (at) => isNewest(at, 46) && { text: at.remark.checkPassTip }

// Sections; where `items` are missing, each schedule has its own.

export const acceptance: Section = { key: 'acceptance', title: '产品验收', steps: [46, 47, 48, 27] }

export const placeOrder: Section = {
  key: 'placeOrder',
  title: '生产下单',
  steps: [23, 24, 25],
  beside: ({ step }) => step.status === 23 && '排产中',
}

/** The plans of a denture, in one panel. */
export const review: Section = {
  key: 'review',
  title: '方案审核',
  steps: (events) => [ofPlansWith(13, events, [13, 14, 15, 16, 17])],
  beside: planName,
}

/** The design of a denture: one step, however often it began. */
export const designInfo: Section = {
  key: 'designInfo',
  title: '方案设计',
  steps: (events) => [filterByStatus(events, [6, 7]).slice(0, 1)],
  status: () => '方案设计中',
  beside: dataName,
}

export const dataCollection: Section = {
  key: 'dataCollection',
  title: '资料收集',
  steps: [2, 4, 5],
  beside: dataName,
}

export const paymentCreation: Section = {
  key: 'paymentCreation',
  title: '付款创建',
  steps(events, { schedule: { detail, stage, firstStage } }) {
    return [firstStepPayment(events, [21, 22], detail?.createTime, firstStage ? [stage!] : [], stage)]
  },
  items: [pay, edit],
}
