import { type UploadCourse, fileInfo } from '@/host'
import { config } from '../config'
import { uuid } from '../values'
import { sendFile } from './sendFile'

export interface StoredObject {
  /** Its key in the object store. */
  url: string
  version?: string | string[]
}

/** Some answers give a list of versions; the first one counts. */
export function versionOf(version: StoredObject['version']): string {
  return [version].flat()[0] ?? ''
}

/** Where a stored photo, recording or model file can be seen. */
export function objectAddress({ url, version }: StoredObject): string {
  return `${config.obsServer}/${url}${url.includes('?') ? '&' : '?'}version=${versionOf(version)}`
}

/** A name that no other stored file has. */
export const newFileId = () => uuid(16, 16)

/** "jpeg", "png" … */
export const pictureType = (path: string) => fileInfo(path).type.replace('image/', '')

/** Stores a local file under its key; returns the version, or the empty text when that came to nothing. */
export async function uploadObject(path: string, key: string, course?: UploadCourse): Promise<string> {
  const address = `/tayuline-api/stealth-order/uploadFile?objectKey=${key.split('/').map(encodeURIComponent).join('/')}`
  try {
    const data = await sendFile<{ versionId?: StoredObject['version'] }>({ address, path, tag: 'wzz', ...course })
    return versionOf(data?.versionId)
  } catch {
    return ''
  }
}
