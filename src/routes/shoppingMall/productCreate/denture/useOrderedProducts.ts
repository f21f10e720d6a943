import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { Preference } from '@/api/preference'
import { replaceRow } from '@/domain/denture/processingOrder/edits'
import { type ProductPrice, productPrice, productPrices, totalPrice } from '@/domain/denture/processingOrder/prices'
import { writeRequirement } from '@/domain/denture/processingOrder/record'
import type { OrderedProduct } from '@/domain/denture/processingOrder/rows'
import { writeRows } from '@/domain/denture/processingOrder/stored'
import { getSpecificationFormat } from '@/domain/preferences/preferFormat'
import type { BrandProducts } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'

export type OrderedProducts = ReturnType<typeof useOrderedProducts>

/** The products of the order, as the parts of the product step show and change them. */
export function useOrderedProducts(given: { offer: BrandProducts; preferences: Partial<Preference> }) {
  const rows = shallowRef<OrderedProduct[]>([])
  /** What each change has replaced, the latest first. */
  const replaced = shallowRef<OrderedProduct[]>([])
  watch(rows, (now, before) => (replaced.value = [...before.filter((row) => !now.includes(row)), ...replaced.value]), {
    flush: 'sync',
  })
  /** Shade photos. */
  const photos = shallowRef<string[]>([])

  /** The implant analogs are the clinic's own; the laboratory's cost a deposit. */
  const sendsAnalogs = ref(false)
  const placed = computed(() => rows.value.filter(({ position }) => position))
  const ordered = computed(() => writeRequirement(placed.value, photos.value, given.offer))

  void useDesignStore().getColorConfig()

  return reactive({
    rows,
    /** The products now and before each change: a tooth that is chosen again gets its shade and implant back. */
    seen: computed(() => [...rows.value, ...replaced.value]),
    photos,
    sendsAnalogs,
    /** Those that have their teeth. */
    placed,
    priceOf: (row: OrderedProduct): ProductPrice =>
      productPrice(writeRows([row], given.offer), ordered.value, sendsAnalogs.value),
    total: computed(() => totalPrice(productPrices(ordered.value, sendsAnalogs.value))),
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
