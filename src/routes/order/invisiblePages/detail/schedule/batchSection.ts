import { payOrder } from '@/common/pay/payOrder'
import type { Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import { address, courier, isNewest, parcel, payLines, reason, receive } from '@/common/schedule/sections'
import { timeIsDay } from '@/domain/order/eventContent'
import { STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { type Id, isEmpty } from '@/utils/values'
import { batchStates, batchesIn } from '../treatment'
import type { UnpaidProduction } from '../useCaseOrder'

const payUnpaid = ({ page, order }: ScheduleView, { payId: payInfoId, programId }: UnpaidProduction) =>
  payOrder(
    page,
    { orderType: 'invisibleExceedLimitStep', orderId: order.orderId!, payInfoId, programId },
    { webType: 'Record' },
  )

/** Steps that were ordered, but are made once they are paid. */
const unpaidSteps =
  (place: () => unknown, unpaid?: UnpaidProduction): Cell<Line | Button> =>
  ({ step, view }) =>
    !!unpaid &&
    step === batchStates(view.schedule)[0] && [
      { text: `${unpaid.beginStep}步到${unpaid.endStep}步，待付款` },
      ...payLines(view, unpaid.payId, { text: '去支付>', run: () => payUnpaid(view, unpaid) }),
      { text: '修改步数，重新下单', run: place },
    ]

const textOf = (value?: Id) => (isEmpty(value) ? '' : String(value))

const content: Cell<Line> = (at) => {
  const { step, remark } = at
  const { expectDeliveryTime: day, doctorProgramName, totalSteps, begin, end } = remark
  return [
    { label: '预计发货时间：', text: isNewest(at, STATUS.producing) && day ? timeIsDay(day) : '' },
    ...reason(at),
    { label: '治疗方案：', text: doctorProgramName },
    { label: '生产批次：', text: textOf(step.batch) },
    { label: '治疗步数：', text: textOf(totalSteps) },
    { label: '生产内容：', text: isEmpty(end) ? '' : `${begin}步-${end}步` },
    { label: '备注：', text: remark.content },
  ]
}

/** A panel for each batch of aligners. */
export const batchSection = (place: () => unknown, unpaid?: UnpaidProduction): Section => ({
  key: 'placeOrder',
  title(panel, { schedule }) {
    if (isStage('end', schedule.stage?.name)) return '生产阶段'
    const { begin, end } = panel.at(-1)?.remark ?? {}
    return `生产阶段（${begin}步～${end}步）`
  },
  steps: batchesIn,
  items: [unpaidSteps(place, unpaid), content, address, courier, receive(), parcel],
})
