import { uploadFile } from '@/host'
import { config } from '../config'
import { toRecord } from '../records'
import { isSuccess } from '../resultCodes'
import { currentToken, endSignIn } from '../session'

/** Stores a local picture; answers its path below `config.imgUrl`, or rejects with what to tell the user. */
export async function uploadPicture(path: string, onProgress?: (share: number) => void): Promise<string> {
  const token = currentToken()
  const sent = await uploadFile({
    url: `${config.api}/sms-api/upload?paperType=colorimetic`,
    path,
    headers: { Authorization: token, 'x-tag': 'vx' },
    timeout: 180000,
    onProgress,
  }).catch(() => undefined)
  const answer = toRecord(sent?.body) as { code: number; data?: { path?: string }; message?: string } | undefined
  if (sent?.status === 401 || answer?.code === 401) {
    await endSignIn(token)
    throw new Error('登陆失效')
  }
  const stored = answer && isSuccess(answer) && answer.data?.path
  if (!stored) throw new Error(answer?.message || '上传失败')
  return stored
}
