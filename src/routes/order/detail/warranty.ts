import { hideLoading, showLoading, showToast } from '@/host'
import { getApplianceWarranty } from '@/api/appliance'
import { dentureorderwarranty } from '@/api/home'
import { type WarrantyCard, getWarrantyInfo } from '@/api/stage'
import type { ScheduleView } from '@/common/schedule/section'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { isEmpty } from '@/utils/values'
import { settled } from './settled'

/** Why the selected stage of an appliance has no warranty. */
function missingReason({ schedule: { stage, events } }: ScheduleView): string | undefined {
  if (stage?.name !== '初诊阶段') return '质保卡请在初诊阶段查看'
  if (!events?.some(({ status }) => status === STATUS.shipped)) return '暂无质保卡信息，请在收货后重试'
}

/** Once children's appliances and removable dentures have a card, it ends when the order says so. */
async function askWarranty({ orderType, order }: ScheduleView): Promise<WarrantyCard | undefined> {
  const orderId = order.orderId!
  if (orderType === PRODUCT.appliance) return (await getApplianceWarranty(orderId)).data
  if (orderType === PRODUCT.denture) {
    const { data } = await dentureorderwarranty({ orderId })
    if (isEmpty(data.securityCode)) return undefined
    const { warrantyTime, warrantyEndTime } = data
    return { ...data, ...order, warrantyTime, warrantyEndTime }
  }
  const { data } = await getWarrantyInfo({ orderId })
  const { warrantyEndTime } = order
  return isEmpty(data.warrantyEndTime) || isEmpty(warrantyEndTime) ? data : { ...data, warrantyEndTime }
}

/** The warranty of an order. Where there is none the user is told. */
export async function loadWarranty(view: ScheduleView): Promise<WarrantyCard | undefined> {
  if (view.orderType === PRODUCT.appliance) {
    await settled(view)
    const reason = missingReason(view)
    if (reason) return void showToast(reason)
  }
  showLoading('加载中...')
  const card = await askWarranty(view).finally(hideLoading)
  if (!view.page.isShown()) return
  return isEmpty(card?.warrantyEndTime) ? void showToast('暂无质保卡信息') : card
}
