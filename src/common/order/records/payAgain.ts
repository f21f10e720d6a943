import type { PageNavigation } from '@/host'
import type { PaySheet } from '@/api/stage'
import { payTreatmentFirst } from '@/common/order/payTreatmentFirst'
import { payOrder } from '@/common/pay/payOrder'
import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { mustKnow } from '@/domain/order/openOrder'
import { sheetKind } from '@/domain/pay/sheets'
import { type OrderType, PRODUCT } from '@/domain/products'
import { isEmpty } from '@/utils/values'
import { PLAN } from './paySheet'

interface ShownOrder {
  orderId: string
  orderType: OrderType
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
  if (isAligner && kind === PLAN && !isEmpty(programId)) {
    const query = { orderId, stageOrderType: WHOLE_TREATMENT }
    const showReport = () => page.redirectTo('/order/invisiblePages/detail/orderSchedule', query)
    if (await payTreatmentFirst(programId, showReport)) return
  }
  const type = isAligner ? undefined : orderType
  const payment = { orderType: sheetKind(orderType, kind), type, orderId, payInfoId, programId, produceId }
  await payOrder(page, payment, { tayuvon, webType: 'Record' })
}
