import { showToast } from '@/host'
import { orderRework } from '@/api/appliance'
import { applianceSections } from '@/common/schedule/applianceSections'
import type { AskRework } from '@/common/schedule/askRework'
import { change, correction } from '@/common/schedule/orderActions'
import type { Cell, Line, ScheduleView, Section } from '@/common/schedule/section'
import {
  accept,
  courier,
  dataType,
  document,
  expected,
  finish,
  isToChange,
  parcel,
  plan3d,
  reason,
  records,
  refunds,
  request,
  rework,
  reworkForm,
} from '@/common/schedule/sections'
import { treatmentData } from '@/common/schedule/sharedSections'
import { event } from '@/common/schedule/traces'
import { DATA_DUE, STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'

function acceptProduct(view: ScheduleView): unknown {
  const { orderId } = view.order
  const stageId = view.schedule.stage?.id
  if (!orderId || !stageId) return showToast('订单信息缺失，请刷新后重试')
  return change(view, {
    ask: '确认验收合格',
    makes: event(STATUS.accepted),
    send: () => orderRework({ checkStatus: true, stageId }, orderId),
    done: '确认验收合格成功',
  })
}

/** Refused photos and models are sent again; a rework is asked for on a page of its own. */
const complete = (askRework: AskRework) => (view: ScheduleView) => {
  const { page, order, schedule } = view
  const { id: stageId, name } = schedule.stage ?? {}
  if (isStage('rework', name)) return askRework('complete')
  const query = { orderId: order.orderId, stageId, ...correction(view) }
  return page.navigateTo('/create/invisiblePages/cycleModelQcComplete/index', query)
}

/** The line stands there also where the dentist has only sent pictures. */
const noWish: Cell<Line> = (at) =>
  isToChange(at) && !at.remark.conversation?.content && { label: '修改意见：', always: true }

const description: Cell<Line> = (at) => {
  const { status } = at.step
  if (status !== STATUS.planToReview && status !== STATUS.planPassed) return
  const { dataType, remark } = at.remark
  return [{ label: '资料类型：', text: dataType }, { label: '方案描述：', rich: remark }, ...reason(at)]
}

/** An appliance of a full-cycle case: made like any other, but accepted and completed within the case. */
export function cycleApplianceSections(askRework: AskRework, openRefunds: (payInfoIds: string) => unknown): Section[] {
  const own: Record<string, Partial<Section>> = {
    acceptance: { items: [accept(acceptProduct), rework(() => askRework('rework'))] },
    review: { items: [expected, noWish, request, description, plan3d()] },
    dataCollection: {
      ...treatmentData,
      items: [
        ...[dataType, courier, reason],
        ...[finish({ run: complete(askRework), statuses: DATA_DUE }), records, reworkForm, document],
        ...[parcel, refunds(openRefunds)],
      ],
    },
  }
  return applianceSections(askRework, openRefunds).map((section) => ({ ...section, ...own[section.key] }))
}
