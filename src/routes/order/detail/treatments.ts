import { sendRequest } from '@/host'
import { path } from '@/api/areas'
import type { Plan } from '@/api/stage'
import { PRODUCT } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { config } from '@/utils/config'

/** Where the treatment of a bracket guide's plan is described, by the style of the guide. */
function treatmentAddress({ programPathId }: Plan, style?: string): string | undefined {
  if (!programPathId) return
  if (style === 'a-1') return config.minioApiMes + path`/yy-program/${programPathId}/refrence.pdf`
  if (style === 'a-2') return config.obsServer + path`/tayuline/daoban/${programPathId}/refrence.pdf`
}

/** Marks the plans whose description exists, each as soon as that is known. */
export function markTreatments(plans: Plan[], { orderType, orderAttr }: Partial<OrderRecord>): void {
  if (orderType !== PRODUCT.bracketGuide) return
  for (const plan of plans) {
    const url = treatmentAddress(plan, orderAttr)
    if (!url) continue
    sendRequest({ url, method: 'HEAD' }).then(
      ({ status }) => status === 200 && Object.assign(plan, { isRefrence: true, refrenceUrl: url }),
      () => undefined,
    )
  }
}
