import { facility } from '../device/shell'
import { fetchBlob } from './download'
import { fileInfo, isLocalFile, localBlob } from './localFile'
import { saveToDisk } from './saveToDisk'

const save = facility('savePicture', async (picture, name) => saveToDisk(picture, name))

/** A browser downloads the picture; a failure rejects. */
export async function savePictureToAlbum(picture: string): Promise<void> {
  if (isLocalFile(picture)) return save(localBlob(picture), fileInfo(picture).name)
  const blob = await fetchBlob(picture)
  return save(blob, `picture.${blob.type === 'image/png' ? 'png' : 'jpg'}`)
}
