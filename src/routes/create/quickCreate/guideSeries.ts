import { PRODUCT } from '@/domain/products'
import type { Brand, CrownProduct, SeriesIntroduction } from '@/domain/records/brand'

export interface GuideSeries extends SeriesIntroduction {
  /** The key that a case stores. */
  series: string
  label: string
}

/** Each kind of brand keeps its series in its own way: as names, as records, or as the settings of single products. */
interface Setting extends Partial<Pick<CrownProduct, 'series' | 'enable' | 'enableType' | 'products' | 'texture'>> {
  id?: number | string
  name?: string
}

function settingsOf({ settings }: Brand): Setting[] | undefined {
  const list: unknown = Array.isArray(settings) ? settings : (settings as { series?: unknown } | undefined)?.series
  if (!Array.isArray(list)) return undefined
  return list.map((one: Setting | string) => (typeof one === 'string' ? { series: one, enable: true } : one))
}

/** Veneers alone are ordered in another way. */
const isCrown = ({ enableType = [], products = '', texture = '' }: Setting) =>
  enableType.includes(2) || (enableType.includes(1) && !(products + texture).includes('贴面'))

/** The series that the introduction of a brand shows; `onlyOffered` leaves out those that cannot be ordered. */
export function guideSeries(brand: Brand, orderType: number, onlyOffered: boolean): GuideSeries[] {
  const settings = settingsOf(brand)
  const enabled = (series: string) =>
    (settings ?? []).filter((one) => one.enable && String(one.series ?? one.id) === series)
  const nameOf = (series: string) =>
    orderType === PRODUCT.child ? settings?.find(({ id }) => Number(id) === Number(series))?.name : undefined

  return Object.entries(brand.seriesInt ?? {})
    .filter(([series]) => !onlyOffered || !settings || enabled(series).length > 0)
    .filter(([series]) => orderType !== PRODUCT.denture || enabled(series).some(isCrown))
    .map(([series, introduction]) => ({ ...introduction, series, label: nameOf(series) ?? series }))
    .sort((a, b) => (a.seq ?? 0) - (b.seq ?? 0))
}
