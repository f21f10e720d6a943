import { type Ref, computed, reactive, ref, shallowRef, watch } from 'vue'
import { type EquityPackage, equityPackage } from '@/api/caseCreation'
import type { OrderKindKey } from '@/domain/order/orderKinds'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { PayRecord } from '@/domain/pay/records'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { toCents, toYuan } from '@/utils/money'

/** A package of rights that can be bought with a fixed denture, but not with what is charged for one later. */
export function useEquity(kind: OrderKindKey, record: Ref<PayRecord | undefined>) {
  const offered = shallowRef<EquityPackage>()
  /** Until the user decides, what is saved holds. */
  const decision = ref<boolean>()
  decision.value = useKept('equity', () => decision.value)

  const isSaved = ({ id }: EquityPackage) => Number(id) === Number(record.value?.equityPackageId)

  const { loading, failed, ask } = useLatest(equityPackage, ({ data }) => {
    const saved = data.find(isSaved)
    const paid = record.value?.equityPackagePayAmount
    offered.value = saved && paid ? { ...saved, price: toYuan(paid) } : (saved ?? data[0])
  })

  watch(record, (now) => {
    const { orderId, brandName } = now?.orderInfo ?? {}
    if (kind === 'dentureTeeth' && orderId && brandName !== PARTNER_BRAND) void ask(orderId)
  })

  const chosen = computed(() => {
    const one = offered.value
    return one && (decision.value ?? isSaved(one)) ? one : undefined
  })

  return reactive({
    loading,
    failed,
    offered,
    chosen,
    amount: computed(() => toCents(chosen.value?.price)),
    tick: (ticked: boolean) => (decision.value = ticked),
  })
}
