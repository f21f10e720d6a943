import { type PageNavigation, showToast } from '@/host'
import { modelSenddetail } from '@/api/patient'
import { isEmpty } from '@/utils/values'

/** Shows where a parcel is; nobody knows of one without a waybill. */
export async function trackParcel(page: PageNavigation, expressNo?: string): Promise<void> {
  const traces = isEmpty(expressNo) ? [] : (await modelSenddetail(expressNo)).data
  if (!traces?.length) return showToast('暂无物流信息')
  await page.navigateTo('/components/logistics/logistics', { expressNo })
}
