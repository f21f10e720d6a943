import { computed, ref, shallowRef, watch } from 'vue'
import { onePerKey } from '@/domain/applianceCatalogue'
import { useDesignStore } from '@/store/design'

/** A product of the catalogue, as the list shows it. */
export interface Entry<Product = unknown> {
  product: Product
  name: string
  /** The tab that it stands under. */
  kind: string
  /** Shown in place of name and kind. */
  label?: string
  /** Tells products of one name apart. */
  series?: string
  /** Lower comes first. */
  sort?: number
}

/** Where the store `design` keeps the clinic's common product of each kind. */
export type CommonType = `type${1 | 2 | 3 | 4 | 5 | 6}`

/** How a common product is stored. */
export const commonName = ({ name, kind }: Entry): string => `${name};${kind}`

export const keyOf = (entry: Entry) => `${entry.series ?? ''};${commonName(entry)}`

export type ProductList<Product> = ReturnType<typeof useProductList<Product>>

/** Products under tabs, with a search and the common one first; one of them is chosen. */
export function useProductList<Product>(
  type: CommonType,
  entries: () => Entry<Product>[],
  /** What is chosen already. */
  isFirstChoice: (entry: Entry<Product>) => boolean,
) {
  const design = useDesignStore()
  const words = ref('')
  const tab = ref<string>()

  const all = computed(() => onePerKey(entries(), keyOf).sort((a, b) => (a.sort ?? 0) - (b.sort ?? 0)))
  const chosen = shallowRef(all.value.find(isFirstChoice))

  const kinds = computed(() => [...new Set(all.value.map(({ kind }) => kind))])
  const kind = computed(() => (kinds.value.length === 1 ? kinds.value[0] : tab.value))
  watch(words, (typed) => typed && (tab.value = undefined))

  /** It is common for one series; others may have a product of the same name. */
  const isCommon = (entry: Entry) =>
    commonName(entry) === design.defaultProduct[type] &&
    (entry.series === undefined || entry.series === design.defaultProductOf?.series)
  const shown = computed(() =>
    all.value
      .filter((entry) => !kind.value || entry.kind === kind.value)
      .filter((entry) => `${entry.name}(${entry.kind})`.includes(words.value))
      .sort((a, b) => Number(isCommon(b)) - Number(isCommon(a))),
  )

  function openTab(name?: string): void {
    tab.value = name
    words.value = ''
    chosen.value = undefined
  }

  return {
    words,
    kinds,
    /** The open tab; none shows all products. */
    kind,
    shown,
    chosen,
    isCommon,
    isChosen: (entry: Entry) => Boolean(chosen.value && keyOf(chosen.value) === keyOf(entry)),
    openTab,
    /** As it was at first. */
    restart(): void {
      openTab()
      chosen.value = all.value.find(isFirstChoice)
    },
  }
}
