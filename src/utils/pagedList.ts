import { computed, ref, shallowRef } from 'vue'

export interface ListPage<Item> {
  list: Item[]
  /** How many items there are in all, or how many pages. */
  total?: number
  pages?: number
}

/**
 * A list that loads by page. `refresh` asks for the first page, which replaces the list; `more` for the next one.
 * Answers to an older question are dropped, and a page that failed can be asked for again.
 */
export function usePagedList<Item>(load: (pageNum: number) => Promise<ListPage<Item>>, pageSize = 10) {
  const list = shallowRef<Item[]>([])
  const total = ref(0)
  const state = ref<'new' | 'loading' | 'ready' | 'complete' | 'failed'>('new')
  let loaded = 0
  let asked = 1
  let turn = 0

  async function ask(pageNum: number): Promise<void> {
    const mine = ++turn
    asked = pageNum
    state.value = 'loading'
    try {
      const page = await load(pageNum)
      if (mine !== turn) return
      list.value = pageNum === 1 ? page.list : [...list.value, ...page.list]
      total.value = page.total ?? list.value.length
      loaded = pageNum
      state.value = isLast(page) ? 'complete' : 'ready'
    } catch (error) {
      if (mine === turn) state.value = 'failed'
      throw error
    }
  }

  function isLast({ list: items, total: all, pages }: ListPage<Item>): boolean {
    if (!items.length) return true
    if (all !== undefined) return list.value.length >= all
    return pages !== undefined ? loaded >= pages : items.length < pageSize
  }

  return {
    list,
    total,
    state,
    /** There is nothing to show, and that is the answer. */
    empty: computed(() => state.value === 'complete' && !list.value.length),
    refresh: () => ask(1),
    more: async () => {
      if (state.value === 'ready') await ask(loaded + 1)
      else if (state.value === 'failed' && loaded) await ask(asked)
    },
  }
}
