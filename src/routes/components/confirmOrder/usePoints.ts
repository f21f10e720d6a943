import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { type UsablePoints, availableIntegration } from '@/api/points'
import type { Bill, Points } from '@/domain/pay/bill'
import { isFixed } from '@/domain/pay/discount'
import { useLatest } from '@/utils/latest'
import { type PricedPayment, idsOf } from './pricedPayment'

/** Points that the clinic can pay with. */
export function usePoints(payment: PricedPayment, bill: () => Bill) {
  const answer = shallowRef<UsablePoints>({})
  const used = ref(false)
  /** Beside a discount of the platform only what the pay sheet has already. */
  const fixed = computed(() => isFixed(bill()))

  const { loading, failed, ask } = useLatest(
    (_keepsUsed: boolean) => availableIntegration(idsOf(payment)),
    ({ data }, keepsUsed) => {
      if (!data) return
      answer.value = data
      used.value = keepsUsed && Boolean(data.useIntegration)
    },
  )
  watch(payment.record, (record) => record && void ask(true))
  watch(
    () => payment.terms().pays,
    () => (used.value = Boolean(answer.value.useIntegration)),
  )

  const points = computed<Points | undefined>(() => {
    const { suitType, point = 0, useIntegration = 0, pointAmount = 0 } = answer.value
    const types = String(suitType ?? '').split(',')
    if (!types.includes(String(idsOf(payment).orderType))) return undefined
    return { worth: pointAmount, available: fixed.value ? useIntegration : point + useIntegration, used: used.value }
  })

  return reactive({
    points,
    used,
    loading,
    failed,
    /** How many a yuan earns. */
    times: computed(() => answer.value.integrationTimes ?? 1),
    toggle(): void {
      if (!fixed.value) used.value = !used.value
    },
    /** Nothing is left that points could pay. */
    untick(): void {
      used.value = false
    },
    /** After a save with code 39701. */
    refused: () => ask(false),
  })
}
