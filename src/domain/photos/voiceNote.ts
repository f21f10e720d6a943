import type { ImageRecord, StoredFile } from '@/domain/records/image'
import { newFileId } from '@/utils/phone/objectStore'

/** A spoken requirement: one that is stored, or a recording on this phone. */
export type VoiceNote = StoredFile | { path: string; seconds: number }

export const voiceOf = ({ imageInfoList }: ImageRecord): StoredFile | undefined =>
  imageInfoList?.find(({ photoName }) => photoName === 'requirementVoice')

/** The file's name ends in the time of the upload and the length of the note: "1798761600000_75.mp3". */
export function voiceKey(orderId: string, seconds: number): string {
  return `tayuline/audio/${orderId}/${newFileId()}/${Date.now()}_${seconds}.mp3`
}

export function voiceSeconds(key: string): number {
  return Number(/_([^.]*)\./.exec(key)?.[1]) || 0
}

/** 75 → 01'15'', 9 → 09'' */
export function voiceLength(seconds: number): string {
  const twoDigits = (number: number) => String(number).padStart(2, '0')
  const minutes = Math.floor(seconds / 60)
  return `${minutes ? `${twoDigits(minutes)}'` : ''}${twoDigits(seconds % 60)}''`
}
