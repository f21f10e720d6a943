import { type Ref, computed, shallowRef } from 'vue'
import { clinicviprights } from '@/api/clinic'
import { queryMyAccount } from '@/api/home'
import { getMallOrderNum } from '@/api/shoppingMall'
import { useLatest } from '@/utils/latest'

function useFigures<Figures>(ask: () => Promise<{ data: Figures }>) {
  const figures = shallowRef() as Ref<Figures | undefined>
  const latest = useLatest(ask, ({ data }) => (figures.value = data))
  return { figures, load: latest.ask, arriving: computed(() => latest.loading.value && !figures.value) }
}

/** What the tab tells of the clinic. Each part loads by itself, and keeps what it showed where that fails. */
export function useClinicFigures() {
  const summary = useFigures(queryMyAccount)
  const vip = useFigures(clinicviprights)
  const orders = useFigures(getMallOrderNum)
  const all = [summary, vip, orders]

  return {
    summary: summary.figures,
    vip: vip.figures,
    orders: orders.figures,
    /** One of them is asked for the first time. */
    arriving: computed(() => all.some(({ arriving }) => arriving.value)),
    load: () => all.forEach(({ load }) => void load()),
    loadOrders: orders.load,
    /** Nothing of one clinic may stand under the name of another. */
    clear: () => all.forEach(({ figures }) => (figures.value = undefined)),
  }
}
