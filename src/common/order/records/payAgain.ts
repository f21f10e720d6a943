import { type PageNavigation, showModal } from '@/host'
import { checkPlanPay } from '@/api/production'
import type { PaySheet } from '@/api/stage'
import { payOrder } from '@/common/pay/payOrder'
import { mustKnow } from '@/domain/order/openOrder'
import { sheetKind } from '@/domain/pay/sheets'
import { type OrderType, PRODUCT } from '@/domain/products'
import { isEmpty } from '@/utils/values'
import { PLAN } from './paySheet'

interface ShownOrder {
  orderId: string
  orderType: OrderType
}

/** The plan of a whole treatment is paid before those of its products; its report leads to the payment. */
async function waitsForTreatment(page: PageNavigation, { orderId, programId }: PaySheet): Promise<boolean> {
  if (isEmpty(programId) || !(await checkPlanPay(programId)).data) return false
  const wantsReport = await showModal({
    title: '提示',
    content: '请您先支付【矫治计划确认单】，再进行隐形正畸支付排产',
    cancelText: null,
    confirmText: '查看报告',
  })
  const query = { orderId, stageOrderType: -1 }
  if (wantsReport) await page.redirectTo('/order/invisiblePages/detail/orderSchedule', query)
  return true
}

/** Leads to the payment of a sheet that is open still. */
export async function payAgain(
  page: PageNavigation,
  order: ShownOrder,
  sheet: PaySheet,
  tayuvon: boolean,
): Promise<void> {
  const { orderType } = order
  mustKnow(orderType)
  const { orderId, payInfoId, programId, produceId, orderType: kind } = sheet
  const isAligner = orderType === PRODUCT.aligner
  if (isAligner && kind === PLAN && (await waitsForTreatment(page, sheet))) return
  const type = isAligner ? undefined : orderType
  const payment = { orderType: sheetKind(orderType, kind), type, orderId, payInfoId, programId, produceId }
  await payOrder(page, payment, { tayuvon, webType: 'Record' })
}
