import { useTimeoutFn } from '@vueuse/core'
import { computed, ref } from 'vue'
import { type SearchHit, type SearchKind, querySearchList } from '@/api/home'
import { useFresh } from '@/api/sendOnce'
import { useRows } from '@/utils/rows'

const PAUSE = 500

const PAGING = { whetherPage: false, orderByColumn: '', isAsc: '' }

/** A kind's place here is the number under which the back-end knows it. */
const SEARCH_TYPE_LIST: readonly { label: string; countKey?: SearchKind }[] = [
  { label: '全部' },
  { label: '病例', countKey: 'order' },
  { label: '产品', countKey: 'brandProduct' },
  { label: '商品', countKey: 'product' },
  { label: '视频', countKey: 'video' },
  { label: '文章', countKey: 'article' },
]

/** A series may be found without a product of its own, and others may bear its name. */
export const hitId = (hit: SearchHit) => (hit.caseType === 'order' ? `order ${hit.caseNo}` : JSON.stringify(hit))

/** Everything that bears a text: cases, products, goods, videos and articles. */
export function useSearch() {
  const words = ref('')
  /** The last text that was answered. */
  const answered = ref('')
  const counts = ref<Partial<Record<SearchKind, number>>>({})

  const kinds = computed(() =>
    SEARCH_TYPE_LIST.flatMap(({ label, countKey }, value) => {
      const count = countKey && counts.value[countKey]
      if (countKey && !count) return []
      return { value, name: count ? `${label}(${count})` : label }
    }),
  )

  const hits = useRows<SearchHit, number>(
    0,
    async (pageNum, type, pageSize) => {
      const keyWords = words.value
      if (!keyWords) return { list: [], total: 0 }
      const { data, extra } = await querySearchList({ ...PAGING, pageNum, pageSize, keyWords, type }).catch((error) => {
        // What stands there may have been found for another text.
        if (answered.value !== words.value) hits.list.value = []
        throw error
      })
      if (keyWords === words.value) {
        answered.value = keyWords
        counts.value = extra?.typeCount ?? {}
      }
      return { list: data.products ?? [], total: data.totalCount }
    },
    hitId,
  )
  const { filter: kind, refresh: search, show: choose } = hits
  const { start: searchSoon, stop: searchNoMore } = useTimeoutFn(search, PAUSE, { immediate: false })

  // A case may have changed while it was open.
  useFresh(() => words.value && hits.lookAgain(), { everyShow: true })

  /** A new text begins with hits of every kind. */
  function searchFor(text: string): Promise<void> {
    searchNoMore()
    words.value = text
    kind.value = 0
    return search()
  }

  /** While the user types, the search waits for a pause. */
  function typeWords(text: string): void {
    // An empty text has no hits, at once.
    if (!text) return void searchFor(text)
    words.value = text
    kind.value = 0
    searchSoon()
  }

  return {
    ...hits,
    /** Nothing bears this text; of one that is being typed nobody knows yet. */
    empty: computed(() => hits.empty.value && answered.value === words.value),
    words,
    kind,
    kinds,
    search,
    searchFor,
    typeWords,
    choose,
  }
}
