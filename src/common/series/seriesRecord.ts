import { getStorage } from '@/host'
import { isEmpty } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    series: SeriesRecord | string
  }
}

/** The chosen series with what the order is made of so far; kept in storage `series` while the case is created. */
export interface SeriesRecord {
  orderId?: string | null
  /** JSON text {"series": name}. */
  brandSpec?: string
  brandId?: number
  doctorName?: string
  doctorMobile?: string
  patientId?: string
  orderType?: number
  stageType?: number
  type?: number
  lqgStatus?: boolean
  /** Only of the child line's series: the card that was chosen. */
  name?: string
  selId?: string
}

/** The child series list writes the record as JSON text. */
export function readSeries(): SeriesRecord {
  const stored = getStorage('series')
  if (typeof stored === 'string') return isEmpty(stored) ? {} : (JSON.parse(stored) as SeriesRecord)
  return stored ?? {}
}

export function seriesName({ brandSpec }: SeriesRecord): string {
  return isEmpty(brandSpec) ? '' : ((JSON.parse(brandSpec) as { series?: string }).series ?? '')
}
