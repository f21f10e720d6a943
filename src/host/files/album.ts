import { facility } from '../device/shell'
import { previewPictures, showToast } from '../feedback'
import { fetchBlob } from './download'
import { fileInfo, isLocalFile, localBlob } from './localFile'
import { saveToDisk } from './saveToDisk'

const save = facility('savePicture', async (picture, name) => saveToDisk(picture, name))

/** An iPhone keeps downloads apart from its pictures. */
const hasOwnWay = () => !window.phoneShell?.savePicture && CSS.supports('-webkit-touch-callout', 'none')

/** The user stores it himself: from the phone's share sheet or, where there is none, from the picture. */
async function offer(picture: string, file: File): Promise<void> {
  const content = { files: [file] }
  try {
    if (navigator.canShare?.(content)) return await navigator.share(content)
  } catch (error) {
    if ((error as Error).name === 'AbortError') return
    // After a long wait the phone opens no sheet.
  }
  previewPictures([picture])
  showToast('长按图片保存到相册')
}

/** Returns whether it lies there now; on some phones that is left to the user. A failure rejects. */
export async function savePictureToAlbum(picture: string): Promise<boolean> {
  const blob = isLocalFile(picture) ? localBlob(picture) : await fetchBlob(picture)
  const name = isLocalFile(picture) ? fileInfo(picture).name : `picture.${blob.type === 'image/png' ? 'png' : 'jpg'}`
  if (hasOwnWay()) {
    await offer(picture, new File([blob], name, { type: blob.type }))
    return false
  }
  await save(blob, name)
  return true
}
