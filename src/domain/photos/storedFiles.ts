import type { StoredFile } from '@/domain/records/image'
import { type FreeList, freeLists } from './photoSlots'

/** The free list that a stored file belongs to; records of older cases tell it only by the file's folder. */
export function freeListOf({ url = '', photoName }: StoredFile): FreeList | undefined {
  const name = photoName ?? ''
  const plain = !/[_-]/.test(name)
  return freeLists.find((list) => name.includes(list) || (plain && url.includes(list)))
}

/** Models and photos of a case stand in one list. */
export const isModelFile = ({ url }: StoredFile) => Boolean(url?.includes('model'))
