import { type ModalOptions, setStorage, showModal, showToast } from '@/host'
import { urgent } from '@/api/order'
import { orderDetail, payRecord } from '@/api/stage'
import { type ViewedPlan, getAccessKey } from '@/common/order/programAccesKey'
import { trackParcel } from '@/common/order/trackParcel'
import { orderChanged } from '@/common/order/useOrderPage'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import { orderKindKey } from '@/domain/order/orderKinds'
import { payOrder } from '@/domain/order/payOrder'
import { isStage } from '@/domain/order/stageKind'
import { sheetKind } from '@/domain/pay/sheets'
import { PRODUCTS, PRODUCT } from '@/domain/products'
import { openPdfPreview } from '@/utils/phone/documents'
import type { Id } from '@/utils/values'
import type { ScheduleView } from './section'

/*
 * What a dentist does from a schedule.
 */

const UNPAID = 0

interface Change {
  /** The question before it. */
  ask?: string | ModalOptions
  send: () => Promise<unknown>
  /** The message after it. */
  done?: string
}

/** Schedules of which a change got no answer, so that nobody knows whether it has arrived. */
const unsure = new WeakSet<object>()

/** The laboratory's schedule is no longer the one that the page shows. */
async function hasMoved({ order, schedule }: ScheduleView): Promise<boolean> {
  if (!schedule.detail) return false
  const shown = JSON.stringify(schedule.detail)
  try {
    const { data } = await orderDetail({ orderId: order.orderId, stageId: schedule.stage?.id })
    return JSON.stringify(data) !== shown
  } catch {
    return false
  }
}

/**
 * The one way to change an order. A lost request that has arrived all the same counts as answered; after any other
 * lost one, or a refused one, it rejects, and what is shown stays.
 */
export async function change(view: ScheduleView, { ask, send, done }: Change): Promise<void> {
  const { page, schedule, refresh } = view
  const question = typeof ask === 'string' ? { content: ask } : ask
  if (question && !(await showModal(question))) return
  try {
    await send()
  } catch (error) {
    const isLost = isUnanswered(error)
    if (isLost) unsure.add(schedule)
    else if (!unsure.has(schedule)) throw error
    if (!(await hasMoved(view))) {
      // The first try may have arrived, which the schedule alone need not tell.
      if (!isLost && unsure.delete(schedule)) void refresh()
      throw error
    }
  }
  unsure.delete(schedule)
  if (done) showToast(done)
  if (page.isShown()) void refresh()
  else orderChanged()
}

const stageQuery = ({ order, schedule }: ScheduleView) => ({ orderId: order.orderId, stageId: schedule.stage?.id })

export async function pay(
  { page, order, orderType, tayuvon }: ScheduleView,
  plan: { programId?: Id; orderPayId?: Id } = {},
): Promise<void> {
  const kind = orderKindKey(orderType)
  if (!kind || !order.orderId) return
  const { programId, orderPayId = '' } = plan
  await payOrder(page, { orderId: order.orderId, orderType: kind, programId, payInfoId: orderPayId }, { tayuvon })
}

/** Of an order that was paid before, the price of a rework alone may be open. */
export async function payRest({ page, order, orderType: type, tayuvon, refresh }: ScheduleView): Promise<void> {
  const orderId = order.orderId!
  const sheet = (await payRecord({ orderId })).data?.find(({ status }) => status === UNPAID)
  if (!sheet) return refresh()
  const payment = { orderType: sheetKind(type, sheet.orderType), type, orderId, payInfoId: sheet.payInfoId }
  await payOrder(page, payment, { tayuvon })
}

/** Opens the page on which the data of the selected stage are completed or corrected. */
export function edit(view: ScheduleView): Promise<void> {
  const { page, order, orderType, schedule } = view
  const name = schedule.stage?.name ?? ''
  const query = stageQuery(view)
  if (orderType === PRODUCT.denture && isStage('rework', name)) {
    return page.navigateTo('/create/dentureTeeth/overAgain', { ...query, isReworkStage: true })
  }
  if (orderType === PRODUCT.child && isStage('restart', name))
    return page.navigateTo('/create/childCorrect/restartCreate', query)
  return page.navigateTo(PRODUCTS[orderType].wizard, { ...query, brandId: order.brandId ?? '' })
}

export function showRecords(view: ScheduleView): Promise<void> {
  const { page, order, orderType } = view
  const query = { detailType: 'dataDetail', ...stageQuery(view) }
  return order.orderType === PRODUCT.aligner
    ? page.navigateTo('/order/invisiblePages/detail/detailInfo', { ...query, brand: order.brandSerie })
    : page.navigateTo('/order/detail/detailInfo', { ...query, orderType })
}

export const showDocument = ({ page, back }: ScheduleView, address: string) => openPdfPreview(page, address, back)

export const showReworkForm = ({ page, orderType }: ScheduleView, dataId: Id) =>
  page.navigateTo('/order/detail/reworkConfirm', { dataId, isFromDetail: true, orderType })

/** Opens a plan in the 3D viewer. What is decided there is loaded when the user comes back. */
export async function showPlan(view: ScheduleView, plan: ViewedPlan, programType?: number): Promise<void> {
  const { page, order, orderType } = view
  if (!order.orderId) return
  setStorage('action', true)
  await getAccessKey(page, plan, orderType, programType, { ...order, orderId: order.orderId })
}

export const track = ({ page }: ScheduleView, expressNo?: string) => trackParcel(page, expressNo)

export async function urge({ order }: ScheduleView): Promise<void> {
  await urgent({ orderId: order.orderId! })
  showToast('催单成功，已加急进行处理')
}
