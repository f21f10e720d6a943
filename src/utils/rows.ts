import { nextTick, shallowRef } from 'vue'
import { usePage } from '@/host'
import { type ListPage, usePagedList } from './pagedList'

/** A list by page behind a filter. */
export function useRows<Row, Filter>(
  everything: Filter,
  load: (pageNum: number, filter: Filter, pageSize: number) => Promise<ListPage<Row>>,
  idOf: (row: Row) => unknown,
  pageSize = 10,
) {
  const page = usePage()
  const filter = shallowRef(everything)
  /** That of the listed rows. */
  let shown = everything

  const paged = usePagedList((pageNum, size) => load(pageNum, filter.value, size), { idOf, pageSize })
  const { list, total, state, busy, more } = paged

  let turn = 0
  /** A tapped filter is marked at once. When its rows do not come, those that were shown remain, with their own. */
  async function show(next: Filter = filter.value): Promise<void> {
    const mine = ++turn
    filter.value = next
    if (!list.value.length) shown = next
    try {
      await paged.refresh()
    } finally {
      if (mine === turn && state.value === 'failed' && list.value.length) filter.value = shown
    }
    // Another one has been tapped since.
    if (mine !== turn) return
    shown = next
    await nextTick()
    page.scrollTo(0)
  }

  /** For who comes back. The rows of a filter that was tapped just before are on their way. */
  const lookAgain = () => (busy.value || !list.value.length ? show() : paged.lookAgain())

  function remove(id: unknown): void {
    const left = list.value.filter((row) => idOf(row) !== id)
    total.value -= list.value.length - left.length
    list.value = left
    // So few leave nothing to scroll, and scrolling is what asks for more.
    if (list.value.length < pageSize) void more()
  }

  /** Returns whether the row is listed. */
  function replace(row: Row): boolean {
    const at = list.value.findIndex((one) => idOf(one) === idOf(row))
    if (at >= 0) list.value = list.value.with(at, row)
    return at >= 0
  }

  return {
    ...paged,
    filter,
    show,
    refresh: () => show(),
    lookAgain,
    remove,
    replace,
  }
}
