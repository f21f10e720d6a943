import type { UploadCourse } from '@/host'
import { sendFile } from './sendFile'

/** Stores a local picture; returns its path below `config.imgUrl`, or rejects with what to tell the user. */
export async function uploadPicture(path: string, course?: UploadCourse, paperType = 'colorimetic'): Promise<string> {
  const address = `/sms-api/upload?paperType=${paperType}`
  const data = await sendFile<{ path?: string }>({ address, path, tag: 'vx', ...course })
  if (!data?.path) throw new Error('上传失败')
  return data.path
}
