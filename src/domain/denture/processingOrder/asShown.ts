/*
 * Copies pictures and labels from the catalogue onto a brand's three product lists, matched by
 * brand and then by id, and returns a new offer.
 */
import type { BrandProducts, Shown } from '@/domain/records/brand'
import type { Id } from '@/utils/values'

interface Entry extends Shown {
  brandId: number
  detailId?: Id | null
}

/** Gives a brand's products the pictures and labels that the laboratory's catalogue shows them with. */
export function asShown(offer: BrandProducts, catalogue: Entry[]): BrandProducts {
  // Ids are compared as texts, so 7 meets "7"; of entries sharing a `detailId`, the last wins.
  const entries = new Map(
    catalogue.filter(({ brandId }) => brandId === offer.brandId).map((entry) => [String(entry.detailId), entry]),
  )
  const shown = <Product extends { id?: Id }>(products: Product[] = []) =>
    products.map((product) => {
      // Without an entry both are undefined and overwrite what the product had.
      const { productPic, productLabels } = entries.get(String(product.id)) ?? {}
      return { ...product, productPic, productLabels }
    })
  return { ...offer, standards: shown(offer.standards), implant: shown(offer.implant), postCore: shown(offer.postCore) }
}
