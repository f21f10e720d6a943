import { onScopeDispose, reactive, ref } from 'vue'
import { compressPicture, releaseFiles, showToast } from '@/host'
import { uploadObject } from '@/utils/phone/objectStore'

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
export function usePhotoUploads(options: {
  newKey: (path: string) => string
  stored: (photo: { url: string; version: string }, target: string) => void
}) {
  const pending = ref<PendingPhoto[]>([])
  let running = Promise.resolve()

  function drop(photo: PendingPhoto): void {
    pending.value = pending.value.filter((one) => one !== photo)
    releaseFiles(photo.path)
  }

  /** Done one by one, so that the first photo is on its way at once; answers whether it can be read. */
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

  async function store(photo: PendingPhoto): Promise<boolean> {
    photo.share = 0
    if (!(await makeSmaller(photo))) return false
    const url = options.newKey(photo.path)
    const version = await uploadObject(photo.path, url, (share) => (photo.share = share))
    if (version && pending.value.includes(photo)) {
      options.stored({ url, version }, photo.target)
      drop(photo)
    }
    return Boolean(version)
  }

  async function sendAll(photos: PendingPhoto[]): Promise<void> {
    for (const photo of photos) {
      // The dentist may have taken it back, or left the page.
      if (!pending.value.includes(photo) || (await store(photo)) || !pending.value.includes(photo)) continue
      for (const left of photos) Object.assign(left, { failed: true, share: undefined })
      showToast('上传失败')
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

  onScopeDispose(() => pending.value.forEach(drop))

  return {
    pending,
    add,
    drop,
    retry,
    /** Once nothing is on its way any more; answers whether everything has arrived. */
    settled: async () => {
      await running
      return !pending.value.length
    },
  }
}
