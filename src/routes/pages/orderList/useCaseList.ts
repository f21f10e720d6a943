import { computed, ref, watch } from 'vue'
import { getStorage, onHide, onPullDownRefresh, onShow, removeStorage, setStorage, usePage } from '@/host'
import { type CaseRow, orderList } from '@/api/order'
import { useFresh } from '@/api/sendOnce'
import type { OrderType } from '@/domain/products'
import { useUserStore } from '@/store/user'
import { useLatest } from '@/utils/latest'
import { useRows } from '@/utils/rows'
import { sameSession, whoIsSignedIn } from '@/utils/session'
import { isEmpty } from '@/utils/values'
import { DRAFTS, REWORKED, statusTabs } from './statusTabs'

declare module '@/host/storage' {
  interface StorageKeys {
    /** The status tab that another page wants to be shown; empty for none. */
    stytype: number | string
  }
}

interface Filter {
  status: number | ''
  orderType: OrderType | ''
}

const everything: Filter = { status: '', orderType: '' }

/**
 * The cases of the clinic by status and type. They stay where the user has left them: who comes back from a case finds
 * its row as it is now, who comes back from elsewhere all of them.
 */
export function useCaseList() {
  const { isShown } = usePage()
  const user = useUserStore()
  /** For whom the cases are listed. */
  let owner: string | undefined

  const counts = ref<Record<string, number>>({})
  const unPayNum = ref(0)
  const tableFilter = computed(() =>
    statusTabs.map(({ counted, ...tab }) => ({ ...tab, count: counted ? counts.value[`y${tab.value}`] : 0 })),
  )

  async function getPage({ status, orderType }: Filter, pageNum: number, pageSize = 10, orderId = '') {
    const isFlag = status === DRAFTS || status === REWORKED
    const { data, extra } = await orderList({
      pageNum,
      pageSize,
      whetherPage: false,
      isAsc: 'asc',
      orderByColumn: '',
      total: 0,
      version: 'v1',
      orderType,
      orderId,
      brandId: '',
      keyWords: '',
      startDate: '',
      endDate: '',
      urgent: '',
      status: isFlag ? '' : status,
      holdBox: status === DRAFTS,
      stageRestart: status === REWORKED,
    })
    // Only the tab of drafts leads on to their wizards; elsewhere they open as any other case.
    const list = data.list.map((row) => (status === DRAFTS ? row : { ...row, stageType: undefined }))
    return { list, total: data.total, pages: data.pages, extra }
  }

  const cases = useRows(
    everything,
    async (pageNum, asked, pageSize) => {
      const isCurrent = sameSession()
      const { extra, ...rows } = await getPage(asked, pageNum, pageSize)
      if (isCurrent()) {
        unPayNum.value = extra?.unpay ?? 0
        for (const { status, count } of extra?.statusCount ?? []) counts.value[status] = count
      }
      return rows
    },
    ({ orderId }: CaseRow) => orderId,
  )
  const { list, filter, replace, lookAgain } = cases

  function getList(next: Filter = filter.value): Promise<void> {
    forgetRow()
    return cases.show(next)
  }

  /** The number on its tab follows. */
  function remove(orderId: string): void {
    const count = `y${filter.value.status}`
    if (counts.value[count] && list.value.some((row) => row.orderId === orderId)) counts.value[count]--
    cases.remove(orderId)
  }

  const { ask: Singlege, forget: forgetRow } = useLatest(
    (orderId: string) => getPage(filter.value, 1, 10, orderId),
    ({ list: [row] }, orderId) => {
      if (!row) remove(orderId)
      else if (!replace(row)) void lookAgain()
    },
  )

  /** What was sent for it may have an answer only after the user has come back. */
  let lastChanged = ''
  useFresh(() => lastChanged && Singlege(lastChanged))

  function forgetClinic(): void {
    list.value = []
    counts.value = {}
    unPayNum.value = 0
    lastChanged = ''
    removeStorage('Refreshnot')
  }

  /** The case that was opened from here. */
  let opened: string | undefined
  onHide(() => (opened = getStorage('Refreshnot')))

  function look(): void {
    // Without a clinic there are no cases. A sign-in by a coupon's link may leave unnamed which one it is for.
    const clinics = user.switchClinicList ?? getStorage('clinicList')
    if (!getStorage('token') || getStorage('clinicId') === '' || clinics?.length === 0) return
    // A new account has its own id there: whether it has a clinic, only their list tells.
    if (!clinics && getStorage('clinicId') === getStorage('currentUserId')) return

    const lastOwner = owner
    owner = whoIsSignedIn()
    if (lastOwner && lastOwner !== owner) forgetClinic()

    const changed = getStorage('Refreshnot')
    removeStorage('Refreshnot')
    if (changed) lastChanged = changed
    const wanted = getStorage('stytype')
    removeStorage('stytype')

    const isNew = !list.value.length
    if (!isEmpty(wanted)) void getList({ ...(isNew ? everything : filter.value), status: Number(wanted) })
    else if (isNew) void getList(everything)
    else if (changed && changed === opened) void Singlege(changed).catch(lookAgain)
    else void lookAgain()
  }

  onShow(() => {
    // Where a wizard that was opened as the first page leads back to.
    setStorage('tabbar', 'home')
    removeStorage('orderId')
    look()
  })
  // The first clinic may be approved while the user stands here.
  watch(
    () => user.switchClinicList,
    () => isShown() && whoIsSignedIn() !== owner && look(),
  )

  onPullDownRefresh(() => getList())

  return {
    ...cases,
    look,
    refresh: () => getList(),
    remove,
    tableFilter,
    unPayNum,
    changeFilter: (status: Filter['status']) => getList({ ...filter.value, status }),
    handleOrderTypeChange: (orderType: Filter['orderType']) => getList({ ...filter.value, orderType }),
  }
}
