import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { type UsablePoints, availableIntegration } from '@/api/points'
import type { Bill, Points } from '@/domain/pay/bill'
import { isFixed } from '@/domain/pay/discount'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { type PricedPayment, idsOf } from './pricedPayment'

/** Points that the clinic can pay with. */
export function usePoints(payment: PricedPayment, bill: () => Bill) {
  const answer = shallowRef<Partial<UsablePoints>>({})
  const used = ref(false)
  /** Outlives a look at another page, and a reload. */
  let decision: boolean | undefined = useKept('points', () => decision)
  /** Beside a discount of the platform only what the pay sheet has already. */
  const fixed = computed(() => isFixed(bill()))

  const { loading, failed, ask } = useLatest(
    (_keepsUsed: boolean) => availableIntegration(idsOf(payment)),
    ({ data }, keepsUsed) => {
      if (!data) return
      answer.value = data
      if (keepsUsed) used.value = decision ?? Boolean(data.useIntegration)
      else untick()
    },
  )
  watch(payment.record, (record) => record && void ask(true))
  watch(
    () => payment.terms().pays,
    () => {
      decision = undefined
      used.value = Boolean(answer.value.useIntegration)
    },
  )

  /** Nothing is left that points could pay, or they are refused. */
  function untick(): void {
    decision = undefined
    used.value = false
  }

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
      if (!fixed.value) decision = used.value = !used.value
    },
    untick,
    /** After a save with code 39701. */
    refused: () => ask(false),
  })
}
