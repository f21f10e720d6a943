import { type QueryInput, buildAddress, usePage } from '@/host'
import { forgetCase } from '@/common/wizard/leaveWizard'
import { mustKnow } from '@/domain/order/openOrder'
import { PRODUCTS } from '@/domain/products'
import { useSubmit } from '@/utils/submit'
import { isEmpty } from '@/utils/values'
import { type QuickChoice, setQuickChoice } from './quickChoice'
import { useAgreement } from './useAgreement'

interface CaseKind {
  orderType: number
  /** Only of a partner brand's product. */
  brandId?: number | string | null
}

/** Opens the wizard of a new case, after the product agreement where the account has still to accept it. */
export function useStartCase() {
  const { navigateTo } = usePage()
  const hasAgreed = useAgreement()

  const { submit } = useSubmit(async ({ orderType, brandId }: CaseKind, query?: QueryInput, choice?: QuickChoice) => {
    mustKnow(orderType)
    const page = buildAddress(PRODUCTS[orderType].wizard, { ...query, brandId: isEmpty(brandId) ? undefined : brandId })
    const agreed = await hasAgreed(orderType, page)
    forgetCase()
    if (choice) setQuickChoice(choice)
    if (agreed) await navigateTo(page)
  })
  return submit
}
