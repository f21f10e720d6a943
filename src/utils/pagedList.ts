import { computed, ref, shallowRef } from 'vue'
import { onLineBack } from '@/host'

export interface ListPage<Item> {
  list: Item[]
  /** How many items there are in all, or how many pages. */
  total?: number
  pages?: number
}

interface PagedList<Item> {
  /** Rows come and go while the user reads; by its id none is listed twice. Without one the whole row tells it. */
  idOf?: (item: Item) => unknown
  pageSize?: number
}

/**
 * A list that loads by page. `refresh` asks for the first page, which replaces the list; `more` for the next one.
 * Answers to an older question are dropped, and a page that failed can be asked for again. What would stand below the
 * rows, or in place of none, comes by itself once a lost line is back. `renew` asks for the listed rows as they are now;
 * `load` needs its second parameter for that.
 */
export function usePagedList<Item>(
  load: (pageNum: number, pageSize: number) => Promise<ListPage<Item>>,
  { idOf = (item) => JSON.stringify(item), pageSize = 10 }: PagedList<Item> = {},
) {
  const list = shallowRef<Item[]>([])
  const total = ref(0)
  const state = ref<'new' | 'loading' | 'ready' | 'complete' | 'failed'>('new')
  let loaded = 0
  const asked = ref(1)
  let turn = 0
  let refreshes = 0
  let renewals = 0
  const busy = computed(() => state.value === 'loading' && asked.value === 1)

  const loadPages = (first: number, last: number) =>
    Promise.all(Array.from({ length: Math.max(last - first + 1, 0) }, (_, index) => load(first + index, pageSize)))

  /** What stood behind rows that are gone now stands on a page that was asked for already. */
  async function loadUpTo(pageNum: number): Promise<ListPage<Item>[]> {
    if (pageNum === 1) return loadPages(1, 1)
    const pageBehind = (rows: number) => Math.floor(Math.max(rows, 0) / pageSize) + 1
    const first = Math.min(pageNum, pageBehind(list.value.length))
    const pages = await loadPages(first, pageNum)
    const gone = total.value - (pages.at(-1)!.total ?? total.value)
    return gone > 0 ? [...(await loadPages(pageBehind(list.value.length - gone), first - 1)), ...pages] : pages
  }

  async function ask(pageNum: number): Promise<void> {
    const mine = ++turn
    if (pageNum === 1) refreshes++
    asked.value = pageNum
    state.value = 'loading'
    let pages: ListPage<Item>[]
    try {
      pages = await loadUpTo(pageNum)
    } catch (error) {
      if (mine === turn) state.value = 'failed'
      throw error
    }
    if (mine !== turn) return
    const before = pageNum === 1 ? [] : list.value
    const known = new Set(before.map(idOf))
    const added = pages.flatMap((page) => page.list).filter((item) => !known.has(idOf(item)) && known.add(idOf(item)))
    const newest = pages.at(-1)!
    list.value = [...before, ...added]
    total.value = newest.total ?? list.value.length
    loaded = pageNum
    state.value = isLast(newest) ? 'complete' : 'ready'
    // Nothing has moved on the screen, and scrolling is what asks for more.
    if (!added.length) await more()
  }

  /** Judged by what the answer held, not by what of it was new. */
  function isLast({ list: items, total: all, pages }: ListPage<Item>): boolean {
    if (!items.length) return true
    if (all !== undefined) return (loaded - 1) * pageSize + items.length >= all
    return pages !== undefined ? loaded >= pages : items.length < pageSize
  }

  async function more(): Promise<void> {
    if (state.value === 'ready') await ask(loaded + 1)
    else if (state.value === 'failed' && loaded) await ask(asked.value)
  }

  /** The user may scroll on meanwhile. `show` puts the rows on the screen. */
  async function renew(show: (change: () => void) => unknown = (change) => change()): Promise<void> {
    const size = loaded * pageSize
    if (!size || busy.value) return
    const [refresh, renewal] = [refreshes, ++renewals]
    const { list: rows, total: all } = await load(1, size)
    if (refresh !== refreshes || renewal !== renewals) return
    // He has read on: those rows too.
    if (size !== loaded * pageSize) return renew(show)
    total.value = all ?? rows.length
    // No other page has been asked for since.
    if (asked.value === loaded)
      state.value = (all === undefined ? rows.length < size : rows.length >= all) ? 'complete' : 'ready'
    await show(() => (list.value = rows))
  }

  /** For who comes back to the list: he finds it where he has left it. */
  async function lookAgain(show?: Parameters<typeof renew>[0]): Promise<void> {
    const isListed = list.value.length > 0 && state.value !== 'failed' && !busy.value
    // One lost request is made up for; after that he keeps the rows as they are.
    if (isListed) await renew(show).catch(() => renew(show))
    else await ask(1)
  }

  onLineBack(() => {
    const leavesRows = asked.value > 1 || !list.value.length
    if (state.value === 'failed' && leavesRows) void ask(asked.value)
  })

  return {
    list,
    total,
    state,
    /** The first page is asked for; what is listed until then may be of a former choice. */
    busy,
    /** There is nothing to show, and that is the answer. */
    empty: computed(() => state.value === 'complete' && !list.value.length),
    refresh: () => ask(1),
    renew,
    lookAgain,
    more,
  }
}
