import type { PageNavigation } from '@/host'
import { payRestartFirst } from '@/common/pay/payRestartFirst'
import { mustKnow } from '@/domain/order/openOrder'
import { RESTART } from '@/domain/order/stageKind'
import { CHILD_RESTART_URL, END_URL, RESTART_URL } from '@/domain/order/stageWizards'
import { PRODUCT, PRODUCTS } from '@/domain/products'
import type { Id } from '@/utils/values'
import { endFirstWizard } from './stageWizard'

const OVER_TREATMENT = 4

interface SavedCase {
  orderId: Id
  orderType: number
  stageId?: Id | null
  /** 2 a restart, 4 the end of a treatment with aligners. */
  stageType?: number
  brandId?: Id
  /** Several combined treatments in one case. */
  fullCycle?: number | boolean
}

/** Opens the page on which a saved case goes on. */
export async function stagingBoxEditOrder(page: PageNavigation, saved: SavedCase): Promise<void> {
  const { orderId, stageId, orderType, stageType, brandId, fullCycle } = saved
  const query = { orderId, stageId: stageId ?? '' }
  mustKnow(orderType)
  const isRestart = stageType === RESTART
  if (orderType === PRODUCT.child && isRestart) return page.navigateTo(CHILD_RESTART_URL, query)
  if (orderType === PRODUCT.aligner && (isRestart || stageType === OVER_TREATMENT)) {
    if (isRestart && (await payRestartFirst(page, orderId)) === 'due') return
    const address = isRestart ? ((await endFirstWizard(orderId, stageId ?? '')) ?? RESTART_URL) : END_URL
    return page.navigateTo(address, fullCycle ? { ...query, isCycle: Number(fullCycle) } : query)
  }
  await page.navigateTo(PRODUCTS[orderType].wizard, orderType === PRODUCT.denture ? { ...query, brandId } : query)
}
