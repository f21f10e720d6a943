import { type PageNavigation, previewPictures, setStorage } from '@/host'
import { config } from '@/utils/config'
import { imageSplit } from '@/utils/imageList'
import { toRecord } from '@/utils/records'
import { DATE } from '@/utils/time/formats'
import { type DateValue, labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    videoTitle: string
  }
}

/*
 * What the events of an order's progress tell, made fit to be shown. File lists are joined by ";".
 */

function isImageUrl(file: string): boolean {
  return /\.(jpe?g|png|gif|bmp|webp|svg)$/i.test(file)
}

export const getPicUrl = (files?: string): string[] => imageSplit(files, ';').filter(isImageUrl)
export const getVideoUrl = (files?: string): string[] => imageSplit(files, ';').filter((file) => !isImageUrl(file))

const ESCAPED: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
/** The start of a PNG, JPEG, GIF or WebP file in base64. */
const PICTURE = /\[((?:iVBORw0KGgo|\/9j\/|R0lGOD|UklGR)[\w+/]*={0,2})\]/g

/** A remark as HTML for `RichText`: it may hold pictures, each as base64 text in brackets. */
export function getReplaceText(text?: string): string {
  return (text ?? '')
    .replace(/[&<>"]/g, (character) => ESCAPED[character]!)
    .replace(PICTURE, '<img src="data:image/png;base64,$1" alt="">')
    .replace(/\n/g, '\n<br/>')
}

/** Takes the address as a record or its JSON text. */
export function getAddressText(address: unknown): string {
  const { province, city, district, address: street, name, phone } = toRecord(address) ?? {}
  const place = [province, city, district, street].join('')
  return [place, name, phone].filter((part) => !isEmpty(part)).join(' ')
}

export function getUrgent(events: { remark?: { produceUrgent?: boolean } }[]): boolean {
  return events.some(({ remark }) => remark?.produceUrgent)
}

export const timeIsDay = (time: DateValue): string => labTime(time).format(DATE)

export function openImgView(files: string | undefined, current: string): void {
  const pictures = getPicUrl(files)
  if (pictures.length) previewPictures(pictures, Math.max(pictures.indexOf(current), 0))
}

export function openVideoPreview(page: PageNavigation, src: string): Promise<void> {
  setStorage('videoTitle', '视频反馈')
  return page.navigateTo('/components/videoArticle/videodetails', {
    src,
    img: `${config.appletImg}/static/videoCover.png`,
  })
}
