import { dentureordercheck } from '@/api/denture'
import type { ProgressEvent } from '@/api/stage'
import { change, payRest } from '@/common/schedule/orderActions'
import type { Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import {
  accept,
  acceptance,
  address,
  courier,
  dataCollection,
  dataName,
  dataType,
  designInfo,
  document,
  expected,
  finish,
  isNewest,
  parcel,
  passTip,
  paymentCreation,
  placeOrder,
  plan3d,
  planName,
  reason,
  receive,
  records,
  refunds,
  request,
  review,
  rework,
} from '@/common/schedule/sections'
import { event } from '@/common/schedule/traces'
import { produceInfoFormat } from '@/domain/denture/produceInfo'
import { timeIsDay } from '@/domain/order/eventContent'
import { ABUTMENT_CHOICE, STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { filterByStatus, ofPlansWith } from '@/domain/schedule'
import type { Id } from '@/utils/values'

/** What opens the popups beside the schedule. */
interface Popups {
  openRefunds: (payInfoIds: string) => unknown
  openCancel: (dataId: Id) => unknown
}

const stageQuery = ({ order, schedule }: ScheduleView) => ({ orderId: order.orderId, stageId: schedule.stage?.id })

// Acceptance

const acceptProduct = (view: ScheduleView) =>
  change(view, {
    ask: '确认验收合格',
    makes: event(STATUS.accepted),
    send: () => dentureordercheck({ checkStatus: true, imageInfo: { orderId: view.order.orderId! } }),
    done: '确认验收合格成功',
  })

const askRework = (view: ScheduleView) => view.page.navigateTo('/create/dentureTeeth/overAgain', stageQuery(view))

const productAcceptance: Section = { ...acceptance, items: [accept(acceptProduct), rework(askRework), passTip] }

/** From which model the work goes on after the try-in. */
const FEEDBACK = ['原模型制作', '新模型制作']

const giveFeedback: Cell<Button> = (at) =>
  isNewest(at, STATUS.toAccept) && {
    text: '试戴反馈',
    look: 'primary',
    run: () => at.view.page.navigateTo('/create/dentureTeeth/tryOnFeedback', stageQuery(at.view)),
  }

const tryInFeedback: Section = {
  ...acceptance,
  title: '试戴反馈',
  status({ step, remark }) {
    if (step.status === STATUS.toAccept) return '待反馈'
    return (step.status === STATUS.accepted && FEEDBACK[remark.feedbackType ?? -1]) || ''
  },
  items: [giveFeedback, passTip],
}

// Production

const positions =
  (label: string, kind: Parameters<typeof produceInfoFormat>[1]): Cell<Line> =>
  ({ remark }) => ({ label, text: produceInfoFormat(remark.produceRequirement, kind).join('、') })

const crowns = positions('冠：', 'color')
const postCores = positions('桩核：', 'postCore')
const abutments = positions('基台：', 'implantSystem')

const shippingDay: Cell<Line> = (at) => {
  const { expectDeliveryTime } = at.remark
  return (
    isNewest(at, STATUS.producing) &&
    expectDeliveryTime && { label: '预计发货时间：', text: timeIsDay(expectDeliveryTime) }
  )
}

const note: Cell<Line> = ({ remark }) => ({ label: '备注：', text: remark.content })

// Posts and abutments, which are made before the crowns

const POST_KINDS = ['基台', '桩核', '基桩']

const postPlans = (events: ProgressEvent[]) =>
  ofPlansWith(STATUS.postToReview, events, [STATUS.postToReview, STATUS.planChanging, STATUS.planPassed])

/** What the plans of the stage call them. */
function postKind({ schedule: { events = [] } }: ScheduleView): string {
  const names = [...filterByStatus(events, [STATUS.designToStart, STATUS.postProducing]), ...postPlans(events)].map(
    ({ remark }) => [remark?.programName, remark?.dentureProgramType].join(' '),
  )
  return POST_KINDS.find((kind) => names.some((name) => name.includes(kind))) ?? ''
}

const postPlaceOrder: Section = {
  key: 'basePilePlaceOrder',
  title: (_, view) => `${postKind(view)}生产下单`,
  steps: [STATUS.postProducing],
  beside: () => '排产中',
  items: [postCores, abutments],
}

const postReview: Section = {
  key: 'basePileReview',
  title: (_, view) => `${postKind(view)}方案审核`,
  steps: (events) => [postPlans(events)],
  status({ step, view }) {
    if (step.status === STATUS.postToReview) return '方案待审核'
    return postKind(view) + (step.status === STATUS.planChanging ? '待调整' : '已通过')
  },
  beside: planName,
  items: [expected, request, plan3d(3)],
}

const postDesign: Section = {
  key: 'basePileDesignInfo',
  title: (_, view) => `${postKind(view)}方案设计`,
  steps: [STATUS.designToStart],
  status: () => '方案设计中',
  beside: dataName,
}

const showAbutments: Cell<Button> = ({ newest, step: { status }, remark: { dataId }, view }) =>
  newest &&
  status !== STATUS.abutmentChoosing && {
    text: '查看基台型号',
    look: status === STATUS.abutmentToConfirm ? 'primary' : undefined,
    run: () => view.page.navigateTo('/order/detail/baseStation', { dataId, status, orderId: view.order.orderId }),
  }

const abutmentChoice: Section = {
  key: 'basestation',
  title: '基台确认',
  steps: ABUTMENT_CHOICE,
  beside: dataName,
  items: [
    ({ step, remark }) =>
      step.status === STATUS.abutmentFeedback && [
        { label: '反馈意见：', text: remark.feedbackReason },
        { pictures: remark.feedbackImages },
      ],
    showAbutments,
  ],
}

// Data

/** Something is still to be paid of an order whose data were refused. */
const payOpen: Cell<Button> = (at) =>
  isNewest(at, STATUS.dataRefused) &&
  at.step.existNoPay && { text: '立即付款', look: 'primary', run: () => payRest(at.view) }

const cancel =
  (open: Popups['openCancel']): Cell<Button> =>
  (at) => {
    const { dataId } = at.remark
    const isOpen = isNewest(at, STATUS.submitted) && at.view.schedule.detail?.status === STATUS.submitted
    return isOpen && !!dataId && { text: '取消订单', run: () => open(dataId) }
  }

/** The schedule of a fixed denture. */
export function dentureSections(view: ScheduleView, { openRefunds, openCancel }: Popups): Section[] {
  const isTryIn = isStage('tryIn', view.schedule.stage?.name)
  return [
    isTryIn ? tryInFeedback : productAcceptance,
    {
      ...placeOrder,
      items: [shippingDay, crowns, postCores, abutments, note, address, courier, receive(), parcel],
    },
    { ...review, items: [expected, request, plan3d(1)] },
    designInfo,
    postPlaceOrder,
    postReview,
    postDesign,
    abutmentChoice,
    {
      ...dataCollection,
      items: [
        ...[dataType, courier, reason],
        ...[payOpen, finish({ after: payOpen }), refunds(openRefunds), records, document, parcel, cancel(openCancel)],
      ],
    },
    paymentCreation,
  ]
}
