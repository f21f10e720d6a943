import { computed, reactive, ref } from 'vue'
import { usePage } from '@/host'
import { useDesignStore } from '@/store/design'
import type { RowList } from './useProductForm'

export type RowCards = ReturnType<typeof useRowCards>

/** The rows of each list stand below each other, or one is shown at a time. The phone keeps which. */
export function useRowCards() {
  const page = usePage()
  const design = useDesignStore()
  const isList = computed(() => design.denturesProductShowType === 'list')

  /** The shown row's position. */
  const shown = reactive<Partial<Record<RowList, string>>>({})
  /** Lists whose chips take several lines. */
  const unfolded = ref<RowList[]>([])

  return reactive({
    isList,
    shown,
    unfolded,
    toggle(): void {
      const denturesProductShowType = isList.value ? 'card' : 'list'
      design.STATE_CHANGES({ denturesProductShowType })
      page.setStorage('denturesProductShowType', denturesProductShowType)
    },
    show(list: RowList, position: string): void {
      shown[list] = position
      unfolded.value = []
    },
    unfold(list: RowList): void {
      const others = unfolded.value.filter((one) => one !== list)
      unfolded.value = others.length < unfolded.value.length ? others : [...others, list]
    },
  })
}
