import { showToast } from '@/host'
import { orderRework } from '@/api/appliance'
import { change } from '@/common/schedule/orderActions'
import type { Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import {
  accept,
  acceptance,
  address,
  courier,
  dataCollection,
  dataType,
  designInfo,
  document,
  expected,
  finish,
  parcel,
  paymentCreation,
  placeOrder,
  plan3d,
  reason,
  receive,
  records,
  refunds,
  request,
  rework,
  reworkForm,
} from '@/common/schedule/sections'
import { ORDER_STATUS, STATUS } from '@/domain/order/orderStatus'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { renderAccessoryText } from '@/domain/schedule'
import { jsonList } from '@/utils/jsonList'
import { type AskRework, complete } from './askRework'
import { planReviews } from './sharedSections'
import { event } from './traces'

function acceptProduct(view: ScheduleView): unknown {
  const { orderId } = view.order
  if (!orderId) return showToast('订单信息缺失，请刷新后重试')
  return change(view, {
    ask: '确认验收合格',
    makes: event(STATUS.accepted),
    send: () => orderRework({ checkStatus: true }, orderId),
    done: '确认验收合格成功',
  })
}

const production: Cell<Line> = ({ remark: { produceRequirement, content } }) => {
  const products = jsonList(produceRequirement as ApplianceLine[] | string)
  return [
    { label: '生产内容：', text: products.map((one) => one.name + renderAccessoryText(one)).join('\n') },
    { label: '备注：', text: content },
  ]
}

/** The schedule of a removable appliance. */
export const applianceSections = (askRework: AskRework, openRefunds: (payInfoIds: string) => unknown): Section[] => [
  { ...acceptance, items: [accept(acceptProduct), rework(() => askRework('rework'))] },
  { ...placeOrder, items: [production, address, courier, receive(), parcel] },
  { ...planReviews, items: [expected, request, plan3d()] },
  {
    ...designInfo,
    steps: [STATUS.toDesign, STATUS.toDesignAgain, STATUS.designing, STATUS.designChecked, STATUS.designSent],
    status: ({ step: { status = '' } }) => (status === STATUS.toDesign ? '方案设计中' : (ORDER_STATUS[status] ?? '-')),
  },
  {
    ...dataCollection,
    items: [
      ...[dataType, courier, reason],
      ...[finish({ run: complete(askRework) }), records, reworkForm, document, parcel, refunds(openRefunds)],
    ],
  },
  paymentCreation,
]
