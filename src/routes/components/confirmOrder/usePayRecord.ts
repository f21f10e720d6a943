import { computed, ref, shallowRef } from 'vue'
import { onShow } from '@/host'
import { type PaidKind, type PayQuery, PAY_REQUESTS } from '@/api/payInfo'
import { type Terms, termsOf } from '@/domain/pay/planTerms'
import type { PayRecord } from '@/domain/pay/records'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { type Id, isEmpty } from '@/utils/values'

/** Nothing that the user does on other pages changes what these cost. */
const ASKED_ONCE: PaidKind[] = ['expertServices', 'invisibleSeriesUpgrade', 'invisibleExceedLimitStep']

/** What is to be paid for, asked anew at every show. */
export function usePayRecord(query: PayQuery) {
  const kind = query.orderType as PaidKind
  /** The page's address may come from outside. */
  const isKnown = Object.hasOwn(PAY_REQUESTS, kind)

  const record = shallowRef<PayRecord>()
  const terms = ref<Terms>({ pays: 'whole', choice: false, produces: false })
  terms.value = useKept('terms', () => terms.value) ?? terms.value
  /** What the last save has made, or an earlier one. */
  const payInfoId = ref<Id | undefined>(query.payInfoId)

  const orderId = computed(() => query.orderId ?? record.value?.orderInfo?.orderId ?? '')

  const { loading, ask: load } = useLatest(
    () => PAY_REQUESTS[kind].check(query),
    ({ data }) => {
      if (!data?.orderInfo) return
      record.value = data
      if (!isEmpty(data.payInfoId)) payInfoId.value = data.payInfoId
      const offered = termsOf(data, query.actionValue)
      // What the user has chosen meanwhile stays.
      terms.value = offered.choice && terms.value.choice ? { ...offered, pays: terms.value.pays } : offered
    },
  )

  onShow(() => {
    if (isKnown && (!record.value || !ASKED_ONCE.includes(kind))) void load()
  })

  return { isKnown, record, terms, orderId, payInfoId, loading, load }
}
