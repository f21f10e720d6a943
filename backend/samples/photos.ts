import { type PhotoSlot, photoSlots } from '@/domain/photos/photoSlots'
import type { StoredFile } from '@/domain/records/image'

/** A drawn photo for each of these places, and the X-rays. */
export const samplePhotos = (places: readonly PhotoSlot[]): StoredFile[] =>
  [...places, ...photoSlots.xPhonts].map(({ engTitle: photoName }) => ({
    photoName,
    url: `samples/${photoName}.png`,
    version: '1',
  }))
