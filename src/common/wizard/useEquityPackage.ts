import { ref, shallowRef } from 'vue'
import { type EquityPackage, equityPackage } from '@/api/caseCreation'
import { unlessRefused } from '@/api/requst'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { Submission } from './casePage'
import type { OpenCase } from './useOpenCase'

/** The package of rights that can be bought with a denture of the laboratory's own line, on its review. */
export function useEquityPackage(openCase: OpenCase) {
  const equity = shallowRef<EquityPackage>()
  const isChosen = ref(false)

  /** `typed`: whether it was ticked before the page was loaded again. */
  async function load(typed?: boolean): Promise<void> {
    if (openCase.order.brandName === PARTNER_BRAND) return
    const { data = [] } = (await unlessRefused(equityPackage(openCase.orderId!))) ?? {}
    const chosen = data.find(({ id }) => String(id) === String(openCase.extra.equityPackageId))
    equity.value = chosen ?? data[0]
    isChosen.value = typed ?? Boolean(chosen)
  }

  /** Goes along with the case. */
  const submission = (): Submission => ({ equityPackageId: isChosen.value ? equity.value?.id : undefined })

  return { equity, isChosen, load, submission }
}
