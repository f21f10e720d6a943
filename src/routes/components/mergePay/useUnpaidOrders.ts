import { computed, reactive, ref, watch } from 'vue'
import { onPullDownRefresh, onShow, showToast, usePage } from '@/host'
import { unPayList } from '@/api/payInfo'
import { useFresh } from '@/api/sendOnce'
import { companyName } from '@/domain/pay/companies'
import { allSheets, sheetBySheet, sheetTotal, toggleSheet } from '@/domain/pay/sheets'
import { useRootStore } from '@/store/root'
import { useKept } from '@/utils/kept'
import { usePagedList } from '@/utils/pagedList'

const PAGE_SIZE = 20

type OrderType = number | ''

/** What the clinic has to pay, by order, and what of it is ticked. Each show begins anew, as something may be paid by now. */
export function useUnpaidOrders() {
  const page = usePage()
  const root = useRootStore()

  /** None: orders of all types. */
  const orderType = ref<OrderType>('')
  const counts = ref<Record<string, number>>({})
  const orderTypeFormat = computed(() =>
    [{ value: '' as OrderType, label: '全部' }, ...root.orderTypeList].map(({ value, label }) => ({
      type: value,
      text: label,
      count: counts.value[value] ?? 0,
    })),
  )

  const orders = usePagedList(
    async (pageNum) => {
      const paging = { pageNum, pageSize: PAGE_SIZE, isAsc: '', orderByColumn: '', whetherPage: true }
      const { data, extra } = await unPayList({ ...paging, orderType: orderType.value })
      counts.value = Object.fromEntries((extra?.statusCount ?? []).map(({ status, count }) => [status, count]))
      return { ...data, list: data.list.map((order) => reactive({ ...order, tayuvon: Boolean(order.tayuvon) })) }
    },
    { idOf: ({ orderId }) => orderId, pageSize: PAGE_SIZE },
  )
  const { list, state, refresh } = orders

  onShow(() => page.scrollTo(0))
  useFresh(refresh, { everyShow: true })
  onPullDownRefresh(refresh)

  /** What was ticked when the page was thrown away, as by an expired sign-in. Who goes back and comes again ticks anew. */
  let left = useKept('ticked', () => {
    const ids = chosen.value.map((order) => order.list[0].payInfoId)
    return ids.length && !page.keepsTyped() ? ids : undefined
  })

  let shownType: OrderType = ''
  watch(list, () => {
    shownType = orderType.value
    for (const sheet of list.value.flatMap((order) => order.list)) sheet.check ||= left?.includes(sheet.payInfoId)
    left = undefined
  })

  /** When the orders of that type do not come, those that were shown remain. */
  async function handleOrderTypeChange(type: OrderType): Promise<void> {
    orderType.value = type
    try {
      await refresh()
    } finally {
      if (state.value === 'failed') orderType.value = shownType
    }
  }

  /** One order for each ticked payment. */
  const chosen = computed(() => sheetBySheet(list.value, ({ check }) => check))
  const totalPrice = computed(() => chosen.value.reduce((sum, { list: [sheet] }) => sum + sheetTotal(sheet), 0))

  const isCheckAll = computed(() => {
    const sheets = allSheets(list.value)
    return sheets.length > 0 && sheets.every(({ check }) => check)
  })
  /** Both companies' orders stand in the list. */
  const isMixed = computed(() => new Set(list.value.map(({ tayuvon }) => tayuvon)).size > 1)

  function handleChangeAll(): void {
    const all = new Set(isCheckAll.value ? [] : allSheets(list.value))
    for (const sheet of list.value.flatMap((order) => order.list)) sheet.check = all.has(sheet)
    const [first] = chosen.value
    const other = first && list.value.find(({ tayuvon }) => tayuvon !== first.tayuvon)
    if (other) showToast(`${companyName(other.tayuvon)}的订单需另行支付`)
  }

  return {
    ...orders,
    orderType,
    orderTypeFormat,
    handleOrderTypeChange,
    toggleCheckStatus: toggleSheet,
    chosen,
    totalPrice,
    isCheckAll,
    isMixed,
    handleChangeAll,
  }
}
