import { type PageNavigation, type QueryInput, pagesBetween } from '@/host'
import { newCheckIsPay } from '@/api/payInfo'
import { unlessRefused } from '@/api/requst'
import { getStages } from '@/api/stage'
import { type OrderKindKey, orderKind } from '@/domain/order/orderKinds'
import { isStage } from '@/domain/order/stageKind'
import { RESTART_URL } from '@/domain/order/stageWizards'
import { PAY } from '@/domain/pay/payTypes'
import { PRODUCT, PRODUCTS } from '@/domain/products'
import { forgetKept } from '@/utils/kept'
import type { Id } from '@/utils/values'

/** Ways to pay whose outcome another app tells. */
const BY_PROVIDER: number[] = [PAY.alipay, PAY.wechat, PAY.balanceAndAlipay, PAY.balanceAndWechat]
/** Credit and balance are settled with their request. */
const AT_ONCE: number[] = [PAY.quota, PAY.balance]

/** The laboratory may also refuse to answer for what nobody has paid yet. */
export const isPaid = async (orderPayId: Id): Promise<boolean> =>
  (await unlessRefused(newCheckIsPay({ orderPayId })))?.data === true

/** Opens a page in place of everything but what the user was doing when he tapped a notice. */
export async function startOver(page: PageNavigation, address: string, query?: QueryInput): Promise<void> {
  const between = pagesBetween()
  if (between) await page.redirectTo(address, query, between)
  else await page.reLaunch(address, query)
}

/** Opens the order that was paid for, in place of everything. */
export const confirmPayRedirectTo = (page: PageNavigation, orderId: Id, kind: unknown): Promise<void> =>
  startOver(page, orderKind(kind)?.backRoute ?? PRODUCTS[PRODUCT.denture].page, { orderId, type: 'home' })

/** The restart that was paid for can be filled in; other treatments of its case may have begun since. */
export async function enterNewStage(page: PageNavigation, orderId: Id): Promise<void> {
  const restarts = (await getStages({ orderId })).data.filter(({ name }) => isStage('restart', name))
  const stageId = restarts.at(-1)?.id
  if (stageId) await startOver(page, RESTART_URL, { orderId, stageId })
}

interface PaidRestart {
  orderId: Id
  orderPayId: Id
  payType?: number
}

/** After the payment of a restart: on to its wizard once it is paid, else to the order. */
async function invisibleRestartRouter(
  page: PageNavigation,
  { orderId, orderPayId, payType = -1 }: PaidRestart,
): Promise<void> {
  const paid =
    AT_ONCE.includes(payType) || (BY_PROVIDER.includes(payType) && (await isPaid(orderPayId).catch(() => false)))
  await (paid ? enterNewStage(page, orderId) : confirmPayRedirectTo(page, orderId, 'invisibleRestart'))
}

/** Where more pieces are ordered. */
const EXTRAS: Partial<Record<OrderKindKey, string>> = {
  additionalProduction: '/order/invisiblePages/create/attachProduction',
  childAttachPlace: '/order/childCorrect/attachProduction',
}

/** Pieces that are ordered are no choice for the next ones. */
export function forgetExtras(kind: unknown, orderId: Id): void {
  const extras = EXTRAS[kind as OrderKindKey]
  if (extras) forgetKept(extras, orderId)
}

/** From a payment that has ended to what it was for. What was chosen for it is no choice for the next one. */
export async function leavePayment(page: PageNavigation, kind: unknown, payment: PaidRestart): Promise<void> {
  forgetKept('/components/confirmOrder/index')
  forgetKept('/components/mergePay/savePay')
  if (kind === 'invisibleRestart') await invisibleRestartRouter(page, payment)
  else if (kind === 'mergePay' || kind === 'shoppingMall') await startOver(page, orderKind(kind)!.backRoute)
  else {
    forgetExtras(kind, payment.orderId)
    await confirmPayRedirectTo(page, payment.orderId, kind)
  }
}
