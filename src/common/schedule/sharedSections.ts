import type { Section } from '@/common/schedule/section'
import {
  courier,
  dataCollection,
  dataType,
  document,
  finish,
  parcel,
  placeOrder,
  planName,
  reason,
  records,
} from '@/common/schedule/sections'
import { ORDER_STATUS } from '@/domain/order/orderStatus'
import { groupReviewData } from '@/domain/schedule'

/*
 * Sections that the orders of several products have.
 */

/** The production of what is made without a plan, and of removable dentures. */
export const markedProduction: Section = {
  ...placeOrder,
  beside: undefined,
  status: ({ step: { status = '' } }) => ORDER_STATUS[status] + (status === 23 ? ' 【排产中】' : ''),
}

/** A panel for each plan. */
export const planReviews: Section = {
  key: 'review',
  title: (panel) => `方案审核【${panel.at(-1)?.remark?.doctorProgramName ?? ''}】`,
  steps: (events) => groupReviewData(events, [13, 14, 15, 16, 17]),
  beside: planName,
}

/** The data of braces, retainers and bracket guides. */
export const checkedData: Section = {
  ...dataCollection,
  items: [dataType, courier, reason, finish(), records, document, parcel],
}
