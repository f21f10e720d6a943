import { computed, ref } from 'vue'
import { getStorage, setStorage } from '@/host'

interface Searched {
  /** The tab from which it was searched. */
  type: string
  value: string
}

declare module '@/host/storage' {
  interface StorageKeys {
    searchRecord: Searched[]
  }
}

const SHOWN = 16

/** What was searched from one tab, newest first; the other tabs keep theirs. */
export function useSearchHistory(origin: string) {
  const records = ref(getStorage('searchRecord') ?? [])
  const history = computed(() =>
    records.value
      .filter(({ type }) => type === origin)
      .map(({ value }) => value)
      .reverse()
      .slice(0, SHOWN),
  )

  function store(changed: Searched[]): void {
    records.value = changed
    setStorage('searchRecord', changed)
  }

  function record(value: string): void {
    const isKnown = records.value.some((one) => one.type === origin && one.value === value)
    if (!isKnown) store([...records.value, { type: origin, value }])
  }

  const clear = () => store(records.value.filter(({ type }) => type !== origin))

  return { history, record, clear }
}
