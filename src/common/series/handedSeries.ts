import { getStorage, removeStorage } from '@/host'
import type { Id } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    /** Goes from the child wizard to the aligner's, and back. */
    series: HandedSeries
  }
}

/** A series that belongs to the other wizard. */
export interface HandedSeries {
  brandId: number
  name: string
  /** Of the child line's own series. */
  id?: Id
  /** The aligner case that has been saved before the series changed. */
  draft?: string | null
}

/** Whoever takes the case up, takes it once. */
export function takeHandedSeries(): HandedSeries | undefined {
  const handed = getStorage('series')
  removeStorage('series')
  return handed
}
