import { onScopeDispose, reactive, ref } from 'vue'
import { compressPicture, hideLoading, releaseFiles, showLoading, showToast } from '@/host'
import { uploadObject } from '@/utils/phone/objectStore'
import { refuse } from '@/utils/submit'

/** A picked photo that is not stored yet. */
export interface PendingPhoto {
  /** Of the local file. */
  path: string
  /** The slot or free list that the photo was picked for. */
  target: string
  /** How much has been sent, 0 to 1; undefined while it waits for its turn. */
  share?: number
  failed: boolean
}

/**
 * Sends picked photos one after the other. When one fails, it and the rest of its pick stay, to be sent again.
 */
export function usePhotoQueue<Stored>(options: {
  /** Returns what the photo is stored as; rejects with what to tell the user. */
  send: (path: string, onProgress: (share: number) => void) => Promise<Stored>
  stored: (photo: Stored, target: string) => void
}) {
  const pending = ref<PendingPhoto[]>([])
  let running = Promise.resolve()

  function drop(photo: PendingPhoto): void {
    pending.value = pending.value.filter((one) => one !== photo)
    releaseFiles(photo.path)
  }

  /** Done one by one, so that the first photo is on its way at once; returns whether it can be read. */
  async function makeSmaller(photo: PendingPhoto): Promise<boolean> {
    try {
      const smaller = await compressPicture(photo.path)
      if (smaller !== photo.path) releaseFiles(photo.path)
      photo.path = smaller
      return true
    } catch {
      showToast('无法读取该图片')
      drop(photo)
      return false
    }
  }

  /** Returns what has gone wrong, if anything. */
  async function store(photo: PendingPhoto): Promise<string | undefined> {
    photo.share = 0
    if (!(await makeSmaller(photo))) return undefined
    const sent = await options.send(photo.path, (share) => (photo.share = share)).catch((error: Error) => error)
    // The dentist may have taken it back, or left the page.
    if (!pending.value.includes(photo)) return undefined
    if (sent instanceof Error) return sent.message
    options.stored(sent, photo.target)
    drop(photo)
    return undefined
  }

  async function sendAll(photos: PendingPhoto[]): Promise<void> {
    for (const photo of photos) {
      const failure = pending.value.includes(photo) && (await store(photo))
      if (!failure) continue
      for (const left of photos) Object.assign(left, { failed: true, share: undefined })
      showToast(failure)
      return
    }
  }

  function send(photos: PendingPhoto[]): void {
    running = running.then(() => sendAll(photos))
  }

  function add(paths: string[], target: string): void {
    const photos = paths.map((path) => reactive<PendingPhoto>({ path, target, failed: false }))
    pending.value.push(...photos)
    send(photos)
  }

  function retry(): void {
    const photos = pending.value.filter(({ failed }) => failed)
    for (const photo of photos) photo.failed = false
    send(photos)
  }

  /** For photos on their way. */
  async function wait(): Promise<void> {
    if (pending.value.every(({ failed }) => failed)) return
    showLoading('照片上传中，请稍后...')
    await running.finally(hideLoading)
  }

  onScopeDispose(() => pending.value.forEach(drop))

  return {
    pending,
    add,
    drop,
    retry,
    wait,
    /** Refuses while photos are left that could not be sent: they stay until they are sent or taken back. */
    async settle(): Promise<void> {
      await wait()
      if (pending.value.length) refuse('有照片未上传成功，请重新上传或删除')
    },
  }
}

/** For the photos of a case, which lie in the object store. */
export const usePhotoUploads = (options: {
  newKey: (path: string) => string
  stored: (photo: { url: string; version: string }, target: string) => void
}) =>
  usePhotoQueue({
    send: async (path, onProgress) => {
      const url = options.newKey(path)
      const version = await uploadObject(path, url, onProgress)
      if (!version) throw new Error('上传失败')
      return { url, version }
    },
    stored: options.stored,
  })
