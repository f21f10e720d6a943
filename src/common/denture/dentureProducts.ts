import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'
import { isEmpty } from '@/utils/values'

const branded = (settings: ProductSetting[], brand: DentureBrand): ProductSetting[] =>
  settings.map((setting) => ({ ...setting, _brandName: brand.brandName, _brandId: brand.id }))

function partnerSettings(brands: DentureBrand[]): ProductSetting[] {
  const partner = brands.find(({ brandName }) => brandName === PARTNER_BRAND)
  if (!partner) return []
  const place = ({ series }: ProductSetting) => partner.series?.indexOf(series) ?? -1
  const firstOf = new Map<string, number>()
  const enabled = (partner.settings ?? []).filter(({ enable }) => enable)
  enabled.forEach(({ series }, index) => firstOf.has(series) || firstOf.set(series, index))
  const order = (a: ProductSetting, b: ProductSetting) =>
    place(a) - place(b) || firstOf.get(a.series)! - firstOf.get(b.series)!
  return branded(enabled.sort(order), partner)
}

/** Puts what the chosen brand and series offer into the design store. */
export function handlerDseignChange(choice: {
  brands: DentureBrand[]
  selBrand: DentureBrand
  selSeries: string
  orderInfo: { brandName?: string }
  /** The case belongs to the laboratory's own product line. */
  isTayu: boolean
}): void {
  const { brands, selBrand, selSeries, orderInfo, isTayu } = choice
  const withPartner = isEmpty(orderInfo.brandName) && isTayu && selBrand.brandName !== PARTNER_BRAND
  const own = (selBrand.settings ?? []).filter(({ series }) => series === selSeries)
  useDesignStore().STATE_CHANGES({
    implant: (selBrand.implant ?? []).filter(({ series }) => !series?.length || series.includes(selSeries)),
    postCore: (selBrand.postCore ?? []).filter(({ series }) => series?.includes(selSeries)),
    seriesSettings: [...branded(own, selBrand), ...(withPartner ? partnerSettings(brands) : [])].map((setting) => ({
      ...setting,
    })),
  })
}
