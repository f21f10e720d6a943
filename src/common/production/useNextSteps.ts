import { ref } from 'vue'
import { usePage } from '@/host'
import type { OrderNotice } from '@/api/patient'
import { useAgreement } from '@/common/caseEntry/useAgreement'
import NeedFinalPay from '@/common/order/NeedFinalPay.vue'
import { PRODUCT } from '@/domain/products'
import { useSubmit } from '@/utils/submit'

interface Options {
  /** To which the pages behind it lead back. */
  origin: 'homepage' | 'untreated'
  /** Asked of the last instalment. */
  checkType: 1 | 2
}

/** Leads from a reminder to the order of the next aligners, once the agreement is given and no instalment is due. */
export function useNextSteps({ origin, checkType }: Options) {
  const { dialog, navigateTo } = usePage()
  const isAgreed = useAgreement()
  const hasAgreed = () => isAgreed(PRODUCT.aligner)

  /** The reminder whose button waits for an answer. */
  const opening = ref<OrderNotice>()
  const { submit: orderSteps } = useSubmit(async (notice: OrderNotice) => {
    opening.value = notice
    const { orderId, stageId } = notice
    try {
      if (!(await hasAgreed())) return
      if (await (await dialog(NeedFinalPay))?.open(orderId, { type: checkType })) return
      await navigateTo('/order/invisiblePages/create/placeProduction', { orderId, stageId, type: origin })
    } finally {
      opening.value = undefined
    }
  })

  const openCase = ({ orderId }: OrderNotice) =>
    navigateTo('/order/invisiblePages/detail/detail', { orderId, type: origin })

  return { opening, orderSteps, openCase, hasAgreed }
}
