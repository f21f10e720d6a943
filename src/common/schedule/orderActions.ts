import { type ModalOptions, showModal, showToast } from '@/host'
import { imageDetail } from '@/api/caseCreation'
import { unlessRefused } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import { orderDetail, payRecord } from '@/api/stage'
import { type ViewedPlan, getAccessKey } from '@/common/order/programAccesKey'
import { trackParcel } from '@/common/order/trackParcel'
import { payOrder } from '@/common/pay/payOrder'
import { orderKindKey } from '@/domain/order/orderKinds'
import { STATUS } from '@/domain/order/orderStatus'
import { refusedStep } from '@/domain/order/refusedStep'
import { isStage } from '@/domain/order/stageKind'
import { CHILD_RESTART_URL } from '@/domain/order/stageWizards'
import { sheetKind } from '@/domain/pay/sheets'
import { PRODUCTS, PRODUCT } from '@/domain/products'
import { openPdfPreview } from '@/utils/phone/documents'
import type { Id } from '@/utils/values'
import type { ScheduleView } from './section'
import type { Changed, Trace } from './traces'

/*
 * What a dentist does from a schedule.
 */

const UNPAID = 0

interface Change<Sent> {
  /** The question before it. */
  ask?: string | ModalOptions
  makes: Trace
  /** What was chosen or written for it. */
  wish?: unknown
  /** False where the order takes more of them. */
  isFinal?: boolean
  send: () => Promise<Sent>
  /** The message after it. */
  done?: string
}

/** The one way to change an order. Returns what it has made, or its answer; nothing where the user has not confirmed. */
export async function change<Sent>(changed: Changed, { ask, makes, isFinal = true, ...sending }: Change<Sent>) {
  const question = typeof ask === 'string' ? { content: ask } : ask
  if (question && !(await showModal(question))) return
  const { order, schedule } = changed
  const subject = `order ${order.orderId} ${makes.ofStage ? schedule?.stage?.id : ''} ${makes.name}`
  return sendOnce(subject, { look: () => makes.look({ order, schedule }), isFinal, ...sending })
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

/** Of an order that was paid before, the price of a rework alone may be open. One that was never paid may have no sheet. */
export async function payRest(view: ScheduleView): Promise<void> {
  const { page, order, orderType: type, tayuvon, refresh } = view
  const orderId = order.orderId!
  const sheets = await unlessRefused(payRecord({ orderId }))
  const sheet = sheets?.data.find(({ status }) => status === UNPAID)
  if (!sheet) return (await orderDetail(stageQuery(view))).data.existNoPay ? pay(view) : refresh()
  const payment = { orderType: sheetKind(type, sheet.orderType), type, orderId, payInfoId: sheet.payInfoId }
  await payOrder(page, payment, { tayuvon })
}

/** Where the data of the selected stage were refused, their wizard opens the step that they belong to. */
export function correction({ schedule: { detail } }: ScheduleView): { step?: string } {
  return detail?.status === STATUS.dataRefused ? { step: refusedStep(detail.remark?.dataType) } : {}
}

/** An order by a photo of the paper form was refused: it is corrected as it was sent. */
const isByPhoto = async (view: ScheduleView) =>
  view.orderType === PRODUCT.denture &&
  view.schedule.firstStage &&
  view.schedule.detail?.status === STATUS.dataRefused &&
  Boolean((await imageDetail(stageQuery(view))).data.paperProduct)

/** Opens the page on which the data of the selected stage are completed or corrected. */
export async function edit(view: ScheduleView): Promise<void> {
  const { page, order, orderType, schedule } = view
  const name = schedule.stage?.name ?? ''
  const query = { ...stageQuery(view), ...correction(view) }
  if (orderType === PRODUCT.denture && isStage('rework', name)) {
    return page.navigateTo('/create/dentureTeeth/overAgain', { ...query, isReworkStage: true })
  }
  if (orderType === PRODUCT.child && isStage('restart', name)) return page.navigateTo(CHILD_RESTART_URL, query)
  const form = (await isByPhoto(view)) ? { createType: 'quick' } : { brandId: order.brandId ?? '' }
  return page.navigateTo(PRODUCTS[orderType].wizard, { ...query, ...form })
}

/** The payment may have arrived since the page was loaded: then the laboratory has the data. */
export async function editUnpaid(view: ScheduleView): Promise<void> {
  const { data } = await orderDetail(stageQuery(view))
  if (data.status === STATUS.unpaid) return edit(view)
  showToast('订单状态已变更')
  return view.refresh()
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

/** Opens a plan in the 3D viewer. */
export async function showPlan(view: ScheduleView, plan: ViewedPlan, programType?: number): Promise<void> {
  const { page, order, orderType } = view
  if (!order.orderId) return
  await getAccessKey(page, plan, orderType, programType, { ...order, orderId: order.orderId })
}

export const track = ({ page }: ScheduleView, expressNo?: string) => trackParcel(page, expressNo)
