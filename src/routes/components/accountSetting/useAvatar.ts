import { emitEvent, onEvent, onUnload, showToast } from '@/host'
import { RequestFailed } from '@/api/requst'
import { sendFile } from '@/utils/phone/sendFile'

interface StoredPicture {
  prefix: string
  path: string
}

const upload = (path: string) =>
  sendFile<StoredPicture>({ address: '/tenant-api/upload?paperType=avatar', path, tag: 'vx' })

/** Takes the picture that the cropper sends, and tells the cropper when it is done with it. */
export function useAvatar(save: (address: string) => Promise<void>): void {
  let newest = ''

  async function take(path: string): Promise<void> {
    newest = path
    try {
      const stored = await upload(path)
      if (path !== newest) return
      if (!stored?.path) throw new Error('上传失败')
      await save(stored.prefix + stored.path)
      showToast('上传成功')
    } catch (error) {
      if (!(error instanceof RequestFailed)) showToast((error as Error).message)
      // Of a refusal the user has heard already, of a lost connection not.
      else if (error.cause) showToast('上传失败')
    } finally {
      emitEvent('uAvatarSettled', path)
    }
  }
  onUnload(onEvent('uAvatarCropper', (path) => void take(path as string)))
}
