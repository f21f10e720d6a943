import { shallowRef } from 'vue'
import { type VipRights, clinicviprights } from '@/api/clinic'
import { type AccountSummary, queryMyAccount } from '@/api/home'
import { type ShopOrderCounts, getMallOrderNum } from '@/api/shoppingMall'
import { useLatest } from '@/utils/latest'

/** What the tab tells of the clinic. Each part loads by itself, and keeps what it showed where that fails. */
export function useClinicFigures() {
  const summary = shallowRef<AccountSummary>()
  const vip = shallowRef<VipRights>({})
  const orders = shallowRef<ShopOrderCounts>({})

  const { ask: loadSummary } = useLatest(queryMyAccount, ({ data }) => (summary.value = data ?? {}))
  const { ask: loadVip } = useLatest(clinicviprights, ({ data }) => (vip.value = data ?? {}))
  const { ask: loadOrders } = useLatest(getMallOrderNum, ({ data }) => (orders.value = data ?? {}))

  function load(): void {
    void loadSummary()
    void loadVip()
    void loadOrders()
  }

  /** Nothing of one clinic may stand under the name of another. */
  function clear(): void {
    summary.value = undefined
    vip.value = {}
    orders.value = {}
  }

  return { summary, vip, orders, load, loadOrders, clear }
}
