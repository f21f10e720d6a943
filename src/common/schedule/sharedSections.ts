import type { Section } from '@/common/schedule/section'
import {
  PLAN_REVIEW,
  courier,
  dataCollection,
  dataType,
  designInfo,
  document,
  finish,
  parcel,
  placeOrder,
  planName,
  reason,
  records,
} from '@/common/schedule/sections'
import { ORDER_STATUS, STATUS } from '@/domain/order/orderStatus'
import { getDesignInfo, groupReviewData } from '@/domain/schedule'

/*
 * Sections that the orders of several products have.
 */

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
