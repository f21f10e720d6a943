import { photoSlots } from '@/domain/photos/photoSlots'
import type { ImageRecord } from '@/domain/records/image'

const texts = (slots: readonly { engTitle: string; title: string }[], ending = '') =>
  Object.fromEntries(slots.map(({ engTitle, title }) => [engTitle, `请上传${title}${ending}`]))

const photos = texts(photoSlots.childFaceUploadList)
const xrays = texts(photoSlots.xPhonts, '照片')

/** The views that a child's case needs, and what to tell the dentist when one is missing. */
export const missingTexts: Record<string, string> = { ...photos, ...xrays }

function lacksOne(views: Record<string, string>, { imageInfoList = [] }: ImageRecord): boolean {
  return Object.keys(views).some((view) => imageInfoList.every(({ photoName }) => photoName !== view))
}

export const lacksPhotos = (images: ImageRecord): boolean => lacksOne(photos, images)
export const lacksXrays = (images: ImageRecord): boolean => lacksOne(xrays, images)
