import { hideLoading, setStorage, showLoading, showToast } from '@/host'
import { getApplianceReworkProdInfo, showApplianceSaleRework } from '@/api/appliance'
import { showRework } from '@/api/denture'
import { type ProducedGroup, type RemovableProduct, removableProductInfo } from '@/api/removable'
import type { Stage } from '@/api/stage'
import type { ScheduleView } from '@/common/schedule/section'
import { STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { PRODUCT } from '@/domain/products'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { type Id, objIsEmpty } from '@/utils/values'
import { settled } from './settled'

/** After the product was accepted, in place of its acceptance, or to complete what was asked for before. */
type ReworkKind = 'afterSale' | 'rework' | 'complete'

declare module '@/host/storage' {
  interface StorageKeys {
    /** What the page of a rework begins with. */
    applianceReworkProduct: ApplianceLine[]
    removeDentureReworkProduct: RemovableProduct
  }
}

async function appliances(orderId: Id): Promise<ApplianceLine[]> {
  const { data } = await getApplianceReworkProdInfo(orderId)
  return (data.applianceProduct ?? []).map((one) => ({ ...one, checked: true, accessory: null, reworkItem: [] }))
}

async function restorations(orderId: Id): Promise<RemovableProduct | undefined> {
  const { data } = await removableProductInfo(orderId)
  if (!data || objIsEmpty(data)) return
  const asked = (groups: ProducedGroup[] = []) => groups.map((group) => ({ ...group, checked: true, reworkItem: [] }))
  return {
    ...data,
    upRestoreDesignGroup: asked(data.upRestoreDesignGroup),
    downRestoreDesignGroup: asked(data.downRestoreDesignGroup),
  }
}

/** Hands over what was made, and opens the page on which the dentist says what is wrong with it. */
export async function rework(view: ScheduleView, kind: ReworkKind): Promise<void> {
  const { page, orderType, order, schedule } = view
  const { orderId } = order
  if (!orderId) return
  showLoading('加载中...')
  await settled(view)
  // What was delivered last comes back, whichever stage is shown.
  const stage = kind === 'afterSale' ? (schedule.stages as Stage[]).at(0) : schedule.stage
  const query = { orderId, stageId: stage?.id, reworkType: kind }
  if (orderType === PRODUCT.appliance) {
    const products = await appliances(orderId).finally(hideLoading)
    if (!page.isShown()) return
    setStorage('applianceReworkProduct', products)
    return page.navigateTo('/create/removeAppliance/overAgain', query)
  }
  const product = await restorations(orderId).finally(hideLoading)
  if (!product || !page.isShown()) return
  setStorage('removeDentureReworkProduct', product)
  await page.navigateTo('/createB/removeDenture/overAgain', query)
}

/** Of a product that has been delivered, as long as the laboratory allows it. */
export async function afterSaleRework(view: ScheduleView): Promise<void> {
  const { page, orderType, order, schedule } = view
  const { orderId, stageName, status } = order
  if (!orderId) return
  showLoading('加载中...')
  const asked =
    orderType === PRODUCT.denture ? showRework(orderId).then(({ data }) => data) : showApplianceSaleRework(orderId)
  const { data: isAllowed, extra } = await asked.finally(hideLoading)
  if (!page.isShown()) return

  const isFirstTry = isStage('first', stageName) && (status === STATUS.toAccept || status === STATUS.rejected)
  if (!isAllowed && !isFirstTry) return showToast(extra?.tips || '暂无法售后返工，请联系客服')
  if (orderType !== PRODUCT.denture) return rework(view, 'afterSale')
  await settled(view)
  const query = isAllowed ? { isRework: true } : { stageId: schedule.stage?.id }
  await page.navigateTo('/create/dentureTeeth/overAgain', { orderId, ...query })
}
