import { type UploadCourse, showToast, uploadFile } from '@/host'
import { config } from '../config'
import { toRecord } from '../records'
import { isSuccess } from '../resultCodes'
import { currentToken, endSignIn } from '../session'

interface SentFile extends UploadCourse {
  /** Below the back-end's address. */
  address: string
  path: string
  tag: 'vx' | 'wzz'
}

/** Sends a local file to the back-end; returns the `data` of a success, or rejects with what to tell the user. */
export async function sendFile<Data>({ address, path, tag, ...course }: SentFile): Promise<Data | undefined> {
  const token = currentToken()
  const sent = await uploadFile({
    url: config.api + address,
    path,
    headers: { Authorization: token, 'x-tag': tag },
    timeout: 180000,
    ...course,
  }).catch(() => undefined)
  const answer = toRecord(sent?.body) as { code: number; data?: Data; message?: string; msg?: string } | undefined
  if (sent?.status === 401 || answer?.code === 401) {
    showToast('登陆失效')
    await endSignIn(token)
  }
  if (!answer || !isSuccess(answer)) throw new Error(answer?.message || answer?.msg || '上传失败')
  return answer.data
}
