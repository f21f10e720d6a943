import { getStorage } from '@/host'
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'
import { isEmpty } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    orderProperty: string
    orderPropertyWeb: string
  }
}

/*
 * Which crown, implant and post-core products a tooth position may get. The kind of the position being configured
 * stands in storage `orderProperty`, that of the whole case in `orderPropertyWeb`.
 */

const branded = (settings: ProductSetting[], brand: DentureBrand): ProductSetting[] =>
  settings.map((setting) => ({ ...setting, _brandName: brand.brandName, _brandId: brand.id }))

/** One enabled setting for each series: the last one, at the place of the first. */
export function seriesMapFormat(brand: DentureBrand): ProductSetting[] {
  const enabled = (brand.settings ?? []).filter(({ enable }) => enable)
  return [...new Map(enabled.map((setting) => [setting.series, setting])).values()]
}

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
    brand: { ...selBrand },
    implant: (selBrand.implant ?? []).filter(({ series }) => !series?.length || series.includes(selSeries)),
    postCore: (selBrand.postCore ?? []).filter(({ series }) => series?.includes(selSeries)),
    seriesSettings: [...branded(own, selBrand), ...(withPartner ? partnerSettings(brands) : [])].map((setting) => ({
      ...setting,
    })),
  })
}

/** The settings that the tooth position being configured may use. */
export function denturesFilter(settings: ProductSetting[], tooth: { tryIn?: unknown }): ProductSetting[] {
  const property = getStorage('orderProperty')
  const kind = tooth.tryIn ? 3 : property === '种植' ? 2 : 1
  const veneersOnly = getStorage('orderPropertyWeb') === '仅贴面'
  return settings.filter(({ enable, enableType, products = '', texture = '', _brandName }) => {
    if (!enable || !enableType?.includes(kind)) return false
    if (property === '桩核' && !/氧化锆冠|氧化锆全瓷冠/.test(products)) return false
    if ((property === '种植' || property === '桩核') && _brandName === PARTNER_BRAND) return false
    return !veneersOnly || (products + texture).includes('贴面')
  })
}

/** The entry of `defaultProduct` that fits the position being configured. */
export function getDenturesType(): 'type1' | 'type4' | 'type5' | 'type6' {
  const property = getStorage('orderProperty')
  if (property === '种植') return 'type6'
  if (property === '桩核') return 'type5'
  return getStorage('orderPropertyWeb') === '仅贴面' ? 'type4' : 'type1'
}
