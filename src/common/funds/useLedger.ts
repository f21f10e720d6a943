import { reactive, watch } from 'vue'
import { onPullDownRefresh, onShow } from '@/host'
import type { LedgerQuery } from '@/api/funds'
import type { Page } from '@/api/lists'
import { usePagedList } from '@/utils/pagedList'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'

const DAYS = 30
const PAGE_SIZE = 20

/**
 * What has happened in a range of days, at first the last thirty. `load` gets their plain dates.
 * Other days, or another answer of `question`, begin with an empty list.
 */
export function useLedger<Row>(
  load: (query: Required<LedgerQuery>) => Promise<{ data: Page<Row> }>,
  question: () => unknown = () => undefined,
) {
  const today = labTime()
  const range = reactive({
    startDate: today.subtract(DAYS, 'day').format(DATE),
    endDate: today.format(DATE),
  })

  const paged = usePagedList(
    async (pageNum): Promise<Page<Row>> => {
      const order = { isAsc: '', orderByColumn: '', whetherPage: true }
      return (await load({ ...range, pageNum, pageSize: PAGE_SIZE, total: total.value, ...order })).data
    },
    { pageSize: PAGE_SIZE },
  )
  const { list, total, refresh } = paged

  watch([range, question], () => {
    list.value = []
    total.value = 0
    void refresh()
  })

  // A list that comes up behind a tab has missed the page's own show.
  void refresh()
  onShow(refresh)
  onPullDownRefresh(refresh)

  return { ...paged, range }
}

export type Ledger<Row = unknown> = ReturnType<typeof useLedger<Row>>
