import { shallowRef } from 'vue'
import { applianceProduct } from '@/api/caseCreation'
import { onePerKey } from '@/domain/applianceCatalogue'
import type { ApplianceCatalogue } from '@/domain/records/brand'
import type { ChildProduct } from '@/domain/records/diagnosis'

export type ApplianceBrand = ApplianceCatalogue & { brandId: number }

/** The appliances on offer, asked for at once and again when that came to nothing. */
export function useApplianceBrands() {
  const brands = shallowRef<ApplianceBrand[]>([])
  let running: Promise<void> | undefined

  async function ask(): Promise<void> {
    try {
      brands.value = (await applianceProduct()).data
    } finally {
      running = undefined
    }
  }

  const load = async () => {
    if (!brands.value.length) await (running ??= ask())
  }
  void load()
  return { brands, load }
}

/** Every appliance of the catalogue, as it is stored once it is chosen. */
export function offeredAppliances(brands: ApplianceBrand[]) {
  const offered = brands.flatMap(({ brandId, product = [] }) =>
    product.map((one) => ({
      ...one,
      brandId,
      /** Other readers of the record expect the id here. */
      brandName: brandId,
      selId: `${brandId}_${one.id}`,
      num: 0,
      rubberTrayColor: { id: '', name: '', colorImg: '' },
      dentalJaw: null,
      accessory: 0,
      accessoryList: [],
    })),
  )
  return onePerKey(offered, ({ selId }) => selId)
}

/** The catalogue's products, those of the case as they stand there; what has left the catalogue comes last. */
export function offeredChildProducts(catalogue: ChildProduct[], ofCase: ChildProduct[]): ChildProduct[] {
  return onePerKey([...catalogue, ...ofCase], ({ id }) => id).map((product) => ({ ...product, num: product.num ?? 0 }))
}
