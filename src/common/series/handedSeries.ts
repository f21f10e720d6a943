import { getStorage, removeStorage, setStorage } from '@/host'
import { diagnosticDetail, imageDetail } from '@/api/caseCreation'
import { ordercancel } from '@/api/order'
import type { Id } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    /** Goes from the child wizard to the aligner's, and back. */
    series: HandedSeries
    /** The draft in whose place another case has come last. */
    replacedDraft: string
  }
}

/** A series that belongs to the other wizard. */
export interface HandedSeries {
  brandId: number
  name: string
  /** Of the child line's own series. */
  id?: Id
  /** The case that has been saved before the series changed. */
  draft?: string | null
}

/** Whoever takes the case up, takes it once. */
export function takeHandedSeries(): HandedSeries | undefined {
  const handed = getStorage('series')
  removeStorage('series')
  return handed
}

/** Deletes a draft in whose place another case has come, unless it holds what that one lacks. */
export async function dropReplaced(orderId: Id): Promise<void> {
  // The user may go back to it meanwhile.
  setStorage('replacedDraft', String(orderId))
  const [images, diagnosis] = await Promise.all([imageDetail({ orderId }), diagnosticDetail({ orderId })])
  const holdsMore = images.data.imageInfoList?.length || Object.keys(diagnosis.data).length
  if (holdsMore) removeStorage('replacedDraft')
  else await ordercancel(orderId)
}
