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

/** So long, in ms, a choice may take to arrive once the user is back in the app. */
const AFTER_RETURN = 2000

/** Signs that nothing lies over the app any more. */
const SIGNS = ['focus', 'pointerdown'] as const

function chosenIn(input: HTMLInputElement): Promise<File[]> {
  return new Promise((resolve) => {
    function end(files: File[]): void {
      for (const sign of SIGNS) window.removeEventListener(sign, returned)
      input.onchange = () => showToast('未能添加，请重新选择')
      resolve(files)
    }
    // Older browsers say nothing when their picker is closed without a choice.
    const returned = () => setTimeout(end, AFTER_RETURN, [])
    for (const sign of SIGNS) window.addEventListener(sign, returned)
    input.onchange = () => end([...(input.files ?? [])])
    input.oncancel = () => end([])
    input.click()
  })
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
  // Some browsers answer only an input that is part of the page.
  input.hidden = true
  document.body.append(input)
  const files = await chosenIn(input)
  input.remove()
  if (files.length > count) showToast(`最多选择${count}个`)
  return files.slice(0, count)
}

/** With these the files of all jpegs and pngs begin. */
const COMMON = [0xff, 0x89]

/** Jpeg and png are understood everywhere, so other kinds are always rewritten. Some phones call every photo a jpeg. */
async function keepPicture(file: File, compressed: boolean): Promise<string> {
  const start = await file
    .slice(0, 1)
    .arrayBuffer()
    .catch(() => new ArrayBuffer())
  const isCommon = /^image\/(jpeg|png)$/.test(file.type) && COMMON.includes(new Uint8Array(start)[0])
  const original = keepFile(isCommon ? file : new Blob([file]), file.name)
  if (!compressed && isCommon) return original
  try {
    const path = await compressPicture(original, compressed ? {} : { longestSide: Infinity, quality: 0.95 })
    if (path !== original) releaseFiles(original)
    return path
  } catch {
    releaseFiles(original)
    return ''
  }
}

export const tellUnreadable = (count: number): void => showToast(`${count}张照片无法读取，请转为JPG格式后上传`)

/** Returns local paths; the empty list when the user cancelled. */
export async function pickPictures(options: PickPicturesOptions = {}): Promise<string[]> {
  const { count = 9, sources, compressed = true } = options
  const files = await openPicker({ accept: 'image/*', count, sources })
  if (!files.length) return []
  showLoading('处理中...')
  const paths: string[] = []
  for (const file of files) paths.push(await keepPicture(file, compressed))
  hideLoading()
  const readable = paths.filter(Boolean)
  if (readable.length < files.length) tellUnreadable(files.length - readable.length)
  return readable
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
