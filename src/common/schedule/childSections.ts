import { edit, pay, showPlan } from '@/common/schedule/orderActions'
import type { Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import {
  acceptance,
  address,
  courier,
  dataType,
  document,
  expected,
  finish,
  parcel,
  placeOrder,
  plan3d,
  reason,
  receive,
  records,
  refunds,
  request,
} from '@/common/schedule/sections'
import {
  chosenPlan,
  offer,
  payPassed,
  planPayment,
  planReviews,
  plannedDesign,
  treatmentData,
} from '@/common/schedule/sharedSections'
import { type ProducedPiece, pieceText } from '@/domain/child/producedPieces'
import { DATA_DUE } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { jsonList } from '@/utils/jsonList'

const production: Cell<Line> = ({ remark: { produceRequirement, content } }) => [
  {
    label: '生产内容：',
    text: jsonList<ProducedPiece>(produceRequirement as string)
      .map(pieceText)
      .join('\n'),
  },
  { label: '备注：', text: content },
]

/** A restart costs nothing more, nor do the products of a full-cycle case. */
const payFirst: Cell<Line | Button> = (at) =>
  at.view.order.orderType === PRODUCT.child && at.view.schedule.firstStage && payPassed(pay)(at)

/** The schedule of a child's treatment; `complete` leads to where refused data are corrected. */
export const childSections = (
  openRefunds: (payInfoIds: string) => unknown,
  complete: (view: ScheduleView) => unknown = edit,
): Section[] => [
  acceptance,
  { ...placeOrder, items: [production, address, courier, receive(), parcel] },
  { ...planPayment, key: 'paymentCreation', items: [offer(pay, { text: '查看3D方案', run: showPlan }), chosenPlan] },
  { ...planReviews, items: [expected, request, payFirst, plan3d()] },
  plannedDesign,
  {
    ...treatmentData,
    items: [
      ...[dataType, courier, reason],
      ...[finish({ run: complete, statuses: DATA_DUE }), records, refunds(openRefunds), document, parcel],
    ],
  },
]
