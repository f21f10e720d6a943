import { computed, watch } from 'vue'
import { onShow } from '@/host'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import type { AlignerBrand, Brand, SeriesRights } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'

/** What a case of this series may use. */
export function rightsOf(brand: Brand | undefined, series: string): SeriesRights {
  return (brand as AlignerBrand | undefined)?.brandRights?.[series] ?? {}
}

/** Keeps the rights of an open case's series where all its steps find them. */
export function useBrandRights(openCase: OpenCase) {
  const design = useDesignStore()
  const rights = computed(() => rightsOf(openCase.brand, openCase.series))
  const tell = () => design.STATE_CHANGES({ brandRights: rights.value })
  watch(rights, tell, { flush: 'sync' })
  // Another case, open above this one, has put its own there.
  onShow(tell)
  return rights
}
