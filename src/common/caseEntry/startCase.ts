import { useTemplateRef } from 'vue'
import { type QueryInput, buildAddress, usePage } from '@/host'
import { forgetCase } from '@/common/wizard/leaveWizard'
import { mustKnow } from '@/domain/order/openOrder'
import { PRODUCTS } from '@/domain/products'
import { useSubmit } from '@/utils/submit'
import { isEmpty } from '@/utils/values'
import { needsAgreement } from './needsAgreement'
import { type QuickChoice, setQuickChoice } from './quickChoice'

interface CaseKind {
  orderType: number
  /** Only of a partner brand's product. */
  brandId?: number | string | null
}

/**
 * Opens the wizard of a new case, after the product agreement where the account has still to accept it.
 * The page shows `<TayuProtocol ref="tayuProtocol" />`.
 */
export function useStartCase() {
  const { navigateTo } = usePage()
  const agreement = useTemplateRef<{ open: (page: string) => void }>('tayuProtocol')

  const { submit } = useSubmit(async ({ orderType, brandId }: CaseKind, query?: QueryInput, choice?: QuickChoice) => {
    mustKnow(orderType)
    const mustAgree = await needsAgreement(orderType)
    forgetCase()
    if (choice) setQuickChoice(choice)
    const page = buildAddress(PRODUCTS[orderType].wizard, { ...query, brandId: isEmpty(brandId) ? undefined : brandId })
    if (mustAgree) agreement.value?.open(page)
    else await navigateTo(page)
  })
  return submit
}
