import { computed, reactive, shallowRef } from 'vue'
import type { Preference } from '@/api/preference'
import { replaceRow } from '@/domain/denture/processingOrder/edits'
import type { OrderedProduct } from '@/domain/denture/processingOrder/rows'
import { getSpecificationFormat } from '@/domain/preferences/preferFormat'
import type { BrandProducts } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'

export type OrderedProducts = ReturnType<typeof useOrderedProducts>

/** The products of the order, as the parts of the product step show and change them. */
export function useOrderedProducts(given: { offer: BrandProducts; preferences: Partial<Preference> }) {
  const rows = shallowRef<OrderedProduct[]>([])
  /** Shade photos. */
  const photos = shallowRef<string[]>([])

  void useDesignStore().getColorConfig()

  return reactive({
    rows,
    photos,
    offer: computed(() => given.offer),
    preferences: computed(() => given.preferences),
    /** The design requirement that a new crown starts with. */
    preferred: computed(() => getSpecificationFormat(given.preferences)),
    /** Takes a row that was changed. */
    put: (row: OrderedProduct) => void (rows.value = replaceRow(rows.value, row)),
    /** Takes all of them. */
    set: (changed: OrderedProduct[]) => void (rows.value = changed),
    setPhotos: (paths: string[]) => void (photos.value = paths),
  })
}
