import { computed, ref } from 'vue'
import { onShow, removeStorage, setStorage } from '@/host'
import { type PlanRow, type PlannedCase, orderListprogramV2 } from '@/api/order'
import { programRecord } from '@/api/stage'
import { type ChosenType, type TypeCounts, everyType, named, plannedTypes, typeTabs } from '@/common/plans/typeTabs'
import { useRootStore } from '@/store/root'
import { useLatest } from '@/utils/latest'
import { useRows } from '@/utils/rows'

const idOf = ({ programId, id }: Pick<PlanRow, 'id' | 'programId'>) => String(programId ?? id)

/** Cases whose designs wait for the dentist, by type. They stay as the user has left them; what was answered goes. */
export function usePlannedCases() {
  const root = useRootStore()
  const statusCount = ref<TypeCounts>({})
  const tabs = computed(() => {
    const total = Object.values(statusCount.value).reduce((sum, count) => sum + count, 0)
    const types = plannedTypes.map(({ value, label }) => ({ value, label: root.orderTypeText[value] ?? label }))
    return [{ name: named('全部', total), value: '' as ChosenType }, ...typeTabs(types, statusCount.value)]
  })

  const cases = useRows(
    '' as ChosenType,
    async (pageNum, type, pageSize) => {
      const orderTypes = type === '' ? everyType : [type]
      const query = { isAsc: 'asc', pageNum, pageSize, orderTypes, whetherPage: false }
      const { data, extra } = await orderListprogramV2(query)
      statusCount.value = { ...extra?.statusCount }
      return data
    },
    ({ orderId }: PlannedCase) => orderId,
  )

  /** The case that the user has looked at, and may have answered there. */
  let seen: PlannedCase | undefined

  const { ask: lookAgain } = useLatest(
    ({ orderId }: PlannedCase) => programRecord({ orderId }),
    ({ data }, order) => {
      const answered = new Set(data.filter(({ doctorAuditStatus }) => doctorAuditStatus).map(idOf))
      const programs = order.programs?.filter((plan) => !answered.has(idOf(plan)))
      if (programs?.length) return cases.replace({ ...order, programs })
      cases.remove(order.orderId)
      const isLast = !--statusCount.value[order.orderType]
      // Its tab is gone as well.
      if (isLast && cases.filter.value) void cases.show('')
    },
  )

  onShow(() => {
    removeStorage('orderId')
    // Where a wizard that was opened as the first page leads back to.
    setStorage('tabbar', 'home')
    // Of a case that was listed without its plans nobody can tell whether they are answered.
    void (seen?.programs?.length ? lookAgain(seen).catch(cases.lookAgain) : cases.lookAgain())
    seen = undefined
  })

  return { cases, tabs, look: (order: PlannedCase) => (seen = order) }
}
