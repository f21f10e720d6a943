import { useDesignStore } from '@/store/design'

interface BrandWithRights {
  id: number | string
  brandRights?: Record<string, object | undefined>
}

/** Keeps the rights of the chosen series where all steps of the case find them. */
export function saveBrandRights(brands: BrandWithRights[], [series, brandId]: [string, number | string]): void {
  const brand = brands.find(({ id }) => Number(id) === Number(brandId))
  useDesignStore().STATE_CHANGES({ brandRights: { ...brand?.brandRights?.[series] } })
}
