import { computed, ref, shallowRef } from 'vue'
import { isLostLine, onLineBack, usePage } from '@/host'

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
 * rows, or in place of none, comes by itself once a lost line is back. `lookAgain` asks for the listed rows as they are
 * now; `load` needs its second parameter for that.
 */
export function usePagedList<Item>(
  load: (pageNum: number, pageSize: number) => Promise<ListPage<Item>>,
  { idOf = (item) => JSON.stringify(item), pageSize = 10 }: PagedList<Item> = {},
) {
  const { holdRows } = usePage()
  const list = shallowRef<Item[]>([])
  const total = ref(0)
  const state = ref<'new' | 'loading' | 'ready' | 'complete' | 'failed'>('new')
  let loaded = 0
  /** How many rows stand behind the loaded ones. */
  let unread = 0
  const asked = ref(1)
  let turn = 0
  let isRenewing = false
  const busy = computed(() => state.value === 'loading' && asked.value === 1)

  const loadPages = (first: number, last: number) =>
    Promise.all(Array.from({ length: Math.max(last - first + 1, 0) }, (_, index) => load(first + index, pageSize)))

  /** Each row once, without those of `before`. */
  function newRows(pages: ListPage<Item>[], before: Item[] = []): Item[] {
    const known = new Set(before.map(idOf))
    return pages.flatMap((page) => page.list).filter((item) => !known.has(idOf(item)) && known.add(idOf(item)))
  }

  /** What stood behind rows that are gone now stands on a page that was asked for already. */
  async function loadUpTo(pageNum: number): Promise<ListPage<Item>[]> {
    if (pageNum === 1) return loadPages(1, 1)
    const all = total.value
    const nextPage = (count: number) => Math.floor(Math.max(count - unread, 0) / pageSize) + 1
    const first = Math.min(pageNum, nextPage(all))
    const pages = await loadPages(first, pageNum)
    return [...(await loadPages(nextPage(pages.at(-1)!.total ?? all), first - 1)), ...pages]
  }

  async function ask(pageNum: number): Promise<void> {
    const mine = ++turn
    isRenewing = false
    asked.value = pageNum
    state.value = 'loading'
    const before = pageNum === 1 ? [] : list.value
    let pages: ListPage<Item>[]
    try {
      pages = await loadUpTo(pageNum)
    } catch (error) {
      if (mine === turn) state.value = 'failed'
      throw error
    }
    if (mine !== turn) return
    const added = newRows(pages, before)
    const newest = pages.at(-1)!
    list.value = pageNum === 1 ? added : [...list.value, ...added]
    total.value = newest.total ?? list.value.length
    loaded = pageNum
    const read = (pageNum - 1) * pageSize + newest.list.length
    unread = total.value - read
    state.value = isLast(newest, read, added.length > 0) ? 'complete' : 'ready'
    // Nothing has moved on the screen, and scrolling is what asks for more.
    if (!added.length) await more()
  }

  /** Judged by what the answer held, not by what of it was new, as long as it tells how much there is. */
  function isLast({ list: items, total: all, pages }: ListPage<Item>, read: number, hasNew: boolean): boolean {
    if (!items.length) return true
    if (all !== undefined) return read >= all
    if (pages !== undefined) return loaded >= pages
    // Else it may come whole each time.
    return !hasNew || items.length < pageSize
  }

  async function more(): Promise<void> {
    const next = state.value === 'ready' ? loaded + 1 : state.value === 'failed' && loaded ? asked.value : 0
    if (!next) return
    if (next === 1 || !isRenewing) return ask(next)
    // One answer for both: rows that move between two would be left out.
    asked.value = next
    state.value = 'loading'
    await renew()
  }

  /** The listed rows as they are now, with those that are still on their way. */
  async function renew(): Promise<void> {
    const mine = ++turn
    isRenewing = true
    const [before, pageNum] = [list.value, Math.max(loaded, asked.value)]
    const ofNow = () => load(1, pageNum * pageSize)
    try {
      // One lost request is made up for; after that the user keeps the rows as they are.
      const answer = await ofNow().catch((error) => {
        if (mine !== turn || !isLostLine(error)) throw error
        return ofNow()
      })
      if (mine !== turn) return
      // The answer may not know yet what was done to a row here.
      if (list.value !== before) return await renew()
      const { length } = answer.list
      loaded = asked.value = pageNum
      total.value = answer.total ?? length
      unread = total.value - length
      const isAll = answer.total === undefined ? length < pageNum * pageSize : length >= answer.total
      state.value = isAll ? 'complete' : 'ready'
      await holdRows(() => (list.value = newRows([answer])))
    } catch (error) {
      if (mine === turn && state.value === 'loading') state.value = 'failed'
      throw error
    } finally {
      if (mine === turn) isRenewing = false
    }
  }

  /** For who comes back to the list: he finds it where he has left it. */
  async function lookAgain(): Promise<void> {
    if (list.value.length && !busy.value) await renew()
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
    lookAgain,
    more,
  }
}
