import { hideLoading, showLoading, showModal, showToast } from '../feedback'
import { keepFile, releaseFiles } from './localFile'
import { compressPicture } from './picture'

export type PictureSource = 'album' | 'camera'

export interface PickPicturesOptions {
  /** Most pictures that may be picked. */
  count?: number
  sources?: PictureSource[]
  compressed?: boolean
}

interface Choice {
  accept: string
  count: number
  sources?: PictureSource[]
}

async function openPicker({ accept, count, sources }: Choice): Promise<File[]> {
  if (count < 1) return []
  // A browser opens its picker only shortly after a tap.
  const content = accept === 'image/*' ? '请选择图片' : '请选择文件'
  if (navigator.userActivation?.isActive === false && !(await showModal({ content, confirmText: '选择' }))) return []
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.multiple = count > 1
  if (sources?.length === 1 && sources[0] === 'camera') input.capture = 'environment'
  const files = await new Promise<File[]>((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
    // Some browsers answer only an input that is part of the page.
    input.hidden = true
    document.body.append(input)
    input.click()
  })
  input.remove()
  if (files.length > count) showToast(`最多选择${count}个`)
  return files.slice(0, count)
}

/** Jpeg and png are understood everywhere, so other kinds are always rewritten. */
async function keepPicture(file: File, compressed: boolean): Promise<string> {
  const original = keepFile(file, file.name)
  if (!compressed && /^image\/(jpeg|png)$/.test(file.type)) return original
  try {
    const path = await compressPicture(original, compressed ? {} : { longestSide: Infinity, quality: 0.95 })
    if (path !== original) releaseFiles(original)
    return path
  } catch {
    releaseFiles(original)
    showToast('无法读取该图片')
    return ''
  }
}

/** Answers local paths; the empty list when the user cancelled. */
export async function pickPictures(options: PickPicturesOptions = {}): Promise<string[]> {
  const { count = 9, sources, compressed = true } = options
  const files = await openPicker({ accept: 'image/*', count, sources })
  if (!files.length) return []
  showLoading('处理中...')
  const paths: string[] = []
  for (const file of files) paths.push(await keepPicture(file, compressed))
  hideLoading()
  return paths.filter(Boolean)
}

export async function pickVideos(options: { count?: number; sources?: PictureSource[] } = {}): Promise<string[]> {
  const { count = 1, sources } = options
  return (await openPicker({ accept: 'video/*', count, sources })).map((file) => keepFile(file, file.name))
}

/** Any files; `extensions` such as ["pdf", "stl"] limit the choice. */
export async function pickFiles(options: { count?: number; extensions?: string[] } = {}): Promise<string[]> {
  const { count = 1, extensions = [] } = options
  const files = await openPicker({ accept: extensions.map((extension) => `.${extension}`).join(), count })
  return files.map((file) => keepFile(file, file.name))
}
