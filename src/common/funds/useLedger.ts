import { reactive, watch } from 'vue'
import { onPullDownRefresh } from '@/host'
import type { LedgerQuery } from '@/api/funds'
import type { Page } from '@/api/lists'
import { useFresh } from '@/api/sendOnce'
import { usePagedList } from '@/utils/pagedList'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { useToday } from '@/utils/time/today'

const DAYS = 30
const PAGE_SIZE = 20

const lastDays = (today: string) => ({
  startDate: labTime(today).subtract(DAYS, 'day').format(DATE),
  endDate: today,
})

interface Question<Row> {
  /** Another answer of it begins with an empty list, as other days do. */
  question?: () => unknown
  /** Movements have no id. */
  idOf?: (row: Row) => unknown
}

/** What has happened in a range of days, at first the last thirty. `load` gets their plain dates. */
export function useLedger<Row>(
  load: (query: Required<LedgerQuery>) => Promise<{ data: Page<Row> }>,
  { question = () => undefined, idOf }: Question<Row> = {},
) {
  const today = useToday()
  const range = reactive(lastDays(today.value))
  watch(today, (day, yesterday) => {
    const [now, before] = [lastDays(day), lastDays(yesterday)]
    // What the user has chosen stays.
    for (const end of ['startDate', 'endDate'] as const) if (range[end] === before[end]) range[end] = now[end]
  })

  const paged = usePagedList(
    async (pageNum, pageSize): Promise<Page<Row>> => {
      const order = { isAsc: '', orderByColumn: '', whetherPage: true }
      return (await load({ ...range, pageNum, pageSize, total: total.value, ...order })).data
    },
    { idOf, pageSize: PAGE_SIZE },
  )
  const { list, total, refresh } = paged

  watch([range, question], () => {
    list.value = []
    total.value = 0
    void refresh()
  })

  // A list that comes up behind a tab has missed the page's own show.
  void refresh()
  useFresh(paged.lookAgain, { everyShow: true })
  onPullDownRefresh(refresh)

  return { ...paged, range }
}

export type Ledger<Row = unknown> = ReturnType<typeof useLedger<Row>>
