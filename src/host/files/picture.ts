import { fetchBlob } from './download'
import { displayAddress, fileInfo, isLocalFile, keepFile, localBlob } from './localFile'

export interface PictureInfo {
  width: number
  height: number
  /** "jpeg", "png" … */
  type: string
}

export interface CompressOptions {
  /** Most px of the longer side. */
  longestSide?: number
  /** 0 to 1. */
  quality?: number
}

/** Local paths and addresses; remote pictures are downloaded, so that a canvas they are drawn on can be exported. */
export async function loadPicture(picture: string): Promise<HTMLImageElement> {
  const image = new Image()
  if (isLocalFile(picture)) {
    image.src = displayAddress(picture)
    await image.decode()
    return image
  }
  const address = URL.createObjectURL(await fetchBlob(picture))
  try {
    image.src = address
    await image.decode()
    return image
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** Size as shown, that is after the turn that a camera notes in the file. */
export async function pictureInfo(picture: string): Promise<PictureInfo> {
  const path = isLocalFile(picture) ? picture : keepFile(await fetchBlob(picture), 'picture')
  const { naturalWidth: width, naturalHeight: height } = await loadPicture(path)
  return { width, height, type: localBlob(path).type.replace('image/', '') }
}

export function canvasBlob(canvas: HTMLCanvasElement, type: string, quality?: number): Promise<Blob> {
  return new Promise((resolve, reject) => {
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('the canvas cannot be exported'))), type, quality)
  })
}

/** Returns the path of a smaller copy, or the same path when a copy would not be smaller. */
export async function compressPicture(path: string, options: CompressOptions = {}): Promise<string> {
  const { longestSide = 2560, quality = 0.85 } = options
  const { name, size, type } = fileInfo(path)
  const image = await loadPicture(path)
  const scale = Math.min(1, longestSide / Math.max(image.naturalWidth, image.naturalHeight))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(image.naturalWidth * scale))
  canvas.height = Math.max(1, Math.round(image.naturalHeight * scale))
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)

  const kept = type === 'image/png' || type === 'image/jpeg'
  const blob = await canvasBlob(canvas, type === 'image/png' ? type : 'image/jpeg', quality)
  if (kept && scale === 1 && blob.size >= size) return path
  return keepFile(blob, kept ? name : name.replace(/\.\w+$/, '.jpg'))
}

/** The file's content as Base64 text, without a prefix. */
export function fileToBase64(path: string): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^.*?,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(localBlob(path))
  })
}
