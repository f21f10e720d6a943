import { removableDentureordercheck, tryCheck } from '@/api/removable'
import type { ProgressEvent } from '@/api/stage'
import { type AskRework, complete } from '@/common/schedule/askRework'
import { change } from '@/common/schedule/orderActions'
import type { At, Button, Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import {
  PLAN_REVIEW,
  PRODUCTION,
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
  isNewest,
  parcel,
  passTip,
  paymentCreation,
  plan3d,
  reason,
  receive,
  records,
  request,
  review,
  rework,
  reworkForm,
} from '@/common/schedule/sections'
import { markedProduction } from '@/common/schedule/sharedSections'
import { event } from '@/common/schedule/traces'
import { STATUS } from '@/domain/order/orderStatus'
import { type Restoration, restorationLines, tryResultLines } from '@/domain/removable/restorationLines'
import { trayText } from '@/domain/removable/trayText'
import { filterByStatus } from '@/domain/schedule'
import { toRecord } from '@/utils/records'
import type { Id } from '@/utils/values'

const TRY_PRODUCTION = [STATUS.tryInProducing, STATUS.tryInShipped, STATUS.tryInReceived]
const TRY_ACCEPTANCE = [STATUS.tryInToAccept, STATUS.tryInRejected, STATUS.tryInAccepted]
const DESIGN = [STATUS.toDesign, STATUS.toDesignAgain, ...PLAN_REVIEW]

const hasEvents = ({ schedule }: ScheduleView, ...statuses: number[]) =>
  filterByStatus(schedule.events, statuses).length > 0

const acceptProduct = (view: ScheduleView) =>
  change(view, {
    ask: '确认验收合格',
    makes: event(STATUS.accepted),
    send: () => removableDentureordercheck({ checkStatus: true, imageInfo: { orderId: view.order.orderId! } }),
    done: '确认验收合格成功',
  })

/** Lines that steps of one status show. */
const only =
  (status: number, cell: Cell<Line>): Cell<Line> =>
  (at) =>
    at.step.status === status && cell(at)

const restorations: Cell<Line> = ({ remark: { produceRequirement }, view }) => ({
  label: '生产内容：',
  text: restorationLines((produceRequirement ?? []) as Restoration[], view.order.orderAttr).join('\n'),
})

const note: Cell<Line> = ({ remark }) => ({ label: '备注：', text: remark.remark })

/** What the clinic has had in the patient's mouth goes back to the laboratory. */
const pickUp = (at: At): Button => ({
  text: '上门取件',
  look: 'primary',
  run: () => at.view.page.navigateTo('/components/mailimodel/mailimodel', { orderId: at.view.order.orderId }),
})

const pickUpNote = (then: string): Line => ({ text: `已在模型邮寄列表为您创建邮寄任务，请${then}。`, red: true })

// Custom tray

const trayDesign: Cell<Line> = ({ remark }) => ({
  label: '生产内容：',
  text: `个性化托盘：${trayText(toRecord(remark.produceRequirement))}`,
})

const trayWaits = (at: At) =>
  isNewest(at, STATUS.trayReceived) &&
  at.remark.hasPost &&
  !hasEvents(at.view, ...DESIGN, ...TRY_PRODUCTION, ...PRODUCTION)

const tray: Section = {
  key: 'trayInfo',
  title: '托盘生产',
  steps: [STATUS.trayProducing, STATUS.trayShipped, STATUS.trayReceived],
  items: [
    courier,
    only(STATUS.trayProducing, trayDesign),
    only(STATUS.trayProducing, address),
    (at) => trayWaits(at) && pickUpNote('在完成患者印模后立即寄回，以便进行下一步的支架设计'),
    (at) => trayWaits(at) && pickUp(at),
    receive(STATUS.trayShipped),
    parcel,
  ],
}

// Try-ins

const acceptTry = (view: ScheduleView) =>
  change(view, {
    ask: '确认验收合格',
    makes: event(STATUS.tryInAccepted),
    send: () => tryCheck({ checkStatus: true }, view.order.orderId!),
    done: '试戴验收合格',
  })

const tryResult: Cell<Line> = ({ step, remark: { tryResult, reason, image }, view }) =>
  step.status !== STATUS.tryInToAccept && [
    { label: '反馈结果：', text: tryResultLines(tryResult, view.order.orderAttr).join('\n') },
    { label: '返工原因：', text: reason },
    { label: '返工图片：', pictures: image },
  ]

/** Two panels for each try; only the newest can still be judged, and only until the denture itself is made. */
function trySections(tryId: Id | undefined, isLast: boolean, openTryRework: () => unknown): Section[] {
  const ofTry = (events: ProgressEvent[], statuses: number[]) => [
    filterByStatus(events, statuses).filter(({ remark }) => remark?.tryId === tryId),
  ]
  const isOpen = (at: At, ...statuses: number[]) =>
    isLast && isNewest(at, ...statuses) && !hasEvents(at.view, ...PRODUCTION)
  const goesBack = (at: At) => isOpen(at, STATUS.tryInRejected, STATUS.tryInAccepted) && at.remark.hasPost

  return [
    {
      key: `tryOnAcceptance_${tryId}`,
      title: '试戴验收',
      steps: (events) => ofTry(events, TRY_ACCEPTANCE),
      items: [
        (at) => goesBack(at) && pickUpNote('立即寄回试戴产品，以便进行后续生产'),
        tryResult,
        (at) =>
          isOpen(at, STATUS.tryInToAccept) && [
            { text: '合格', look: 'primary', run: () => acceptTry(at.view) },
            { text: '不合格', run: openTryRework },
          ],
        (at) => goesBack(at) && pickUp(at),
      ],
    },
    {
      key: `tryOnProduct_${tryId}`,
      title: '试戴生产',
      steps: (events) => ofTry(events, TRY_PRODUCTION),
      items: [
        courier,
        only(STATUS.tryInProducing, restorations),
        only(STATUS.tryInProducing, address),
        receive(STATUS.tryInShipped),
        parcel,
      ],
    },
  ]
}

/** The schedule of a removable denture. */
export function removableSections(
  { schedule }: ScheduleView,
  askRework: AskRework,
  openTryRework: () => unknown,
): Section[] {
  const tries = new Set(filterByStatus(schedule.events, TRY_PRODUCTION).map(({ remark }) => remark?.tryId))
  return [
    { ...acceptance, items: [accept(acceptProduct), rework(() => askRework('rework')), passTip] },
    { ...markedProduction, items: [restorations, note, address, courier, receive(), parcel] },
    ...[...tries].flatMap((tryId, index) => trySections(tryId, index === 0, openTryRework)),
    { ...review, items: [expected, request, plan3d()] },
    designInfo,
    tray,
    {
      ...dataCollection,
      items: [dataType, courier, reason, finish({ run: complete(askRework) }), records, reworkForm, document, parcel],
    },
    paymentCreation,
  ]
}
