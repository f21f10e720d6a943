import { fileInfo, showToast, uploadFile } from '@/host'
import { config } from '../config'
import { toRecord } from '../records'
import { isSuccess } from '../resultCodes'
import { currentToken, endSignIn } from '../session'
import { uuid } from '../values'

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

/** Stores a local file under its key; answers the version, or the empty text when that came to nothing. */
export async function uploadObject(path: string, key: string, onProgress?: (share: number) => void): Promise<string> {
  const objectKey = key.split('/').map(encodeURIComponent).join('/')
  const token = currentToken()
  try {
    const { status, body } = await uploadFile({
      url: `${config.api}/tayuline-api/stealth-order/uploadFile?objectKey=${objectKey}`,
      path,
      headers: { Authorization: token, 'x-tag': 'wzz' },
      timeout: 180000,
      onProgress,
    })
    const answer = toRecord(body) as { code: number; data?: { versionId?: string | string[] } } | undefined
    if (status === 401 || answer?.code === 401) {
      showToast('登陆失效')
      await endSignIn(token)
    }
    return answer && isSuccess(answer) ? versionOf(answer.data?.versionId) : ''
  } catch {
    return ''
  }
}
