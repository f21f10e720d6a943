import { nextTick, ref, shallowRef } from 'vue'
import { usePage } from '@/host'
import { type ListPage, usePagedList } from '@/utils/pagedList'

const PAGE_SIZE = 10

/**
 * A list by page behind a filter. Rows come and go while the user reads it, and later pages move up or down by that;
 * still no row is left out or listed twice.
 */
export function useRows<Row, Filter>(
  everything: Filter,
  load: (pageNum: number, filter: Filter) => Promise<ListPage<Row>>,
  idOf: (row: Row) => unknown,
) {
  const page = usePage()
  const filter = shallowRef(everything)
  /** That of the listed rows. */
  let shown = everything
  /** Other rows are on their way. */
  const busy = ref(false)

  const paged = usePagedList(async (pageNum): Promise<ListPage<Row>> => {
    // What stood behind rows that are gone now stands on a page that was asked for already.
    const first = pageNum === 1 ? 1 : Math.min(pageNum, Math.floor(list.value.length / PAGE_SIZE) + 1)
    const numbers = Array.from({ length: pageNum - first + 1 }, (_, index) => first + index)
    const pages = await Promise.all(numbers.map((number) => load(number, filter.value)))
    const known = new Set(pageNum === 1 ? [] : list.value.map(idOf))
    const isNew = (row: Row) => !known.has(idOf(row)) && known.add(idOf(row))
    return { list: pages.flatMap((one) => one.list).filter(isNew), pages: pages.at(-1)!.pages }
  }, PAGE_SIZE)
  const { list, state, more } = paged

  /** A tapped filter is marked at once. When its rows do not come, those that were shown remain, with their own. */
  async function show(next: Filter = filter.value): Promise<void> {
    filter.value = next
    busy.value = true
    try {
      await paged.refresh()
    } finally {
      if (state.value !== 'loading') busy.value = false
      if (state.value === 'failed' && list.value.length) filter.value = shown
    }
    if (busy.value) return
    shown = next
    await nextTick()
    page.scrollTo(0)
  }

  function remove(id: unknown): void {
    list.value = list.value.filter((row) => idOf(row) !== id)
    // So few leave nothing to scroll, and scrolling is what asks for more.
    if (list.value.length < PAGE_SIZE) void more()
  }

  /** Returns whether the row is listed. */
  function replace(row: Row): boolean {
    const at = list.value.findIndex((one) => idOf(one) === idOf(row))
    if (at >= 0) list.value = list.value.with(at, row)
    return at >= 0
  }

  return { ...paged, busy, filter, show, refresh: () => show(), remove, replace }
}
