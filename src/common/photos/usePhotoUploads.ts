import { type Ref, onScopeDispose, reactive, ref, watch } from 'vue'
import {
  type UploadCourse,
  compressPicture,
  displayAddress,
  hideLoading,
  isLocalFile,
  isNoted,
  releaseFiles,
  showLoading,
  showToast,
  tellUnreadable,
} from '@/host'
import { useKeepNow } from '@/utils/kept'
import { uploadObject } from '@/utils/phone/objectStore'
import { uploadPicture } from '@/utils/phone/uploadPicture'
import { Refused, refuse } from '@/utils/submit'
import { useLeaveQuestion } from './useLeaveQuestion'

/** A photo on its way, as a page notes it to take it up again. */
export interface WaitingPhoto {
  /** Of the local file. */
  path: string
  /** The slot or free list that the photo was picked for. */
  target: string
}

/** A picked photo that is not stored yet. */
export interface PendingPhoto extends WaitingPhoto {
  /** How much has been sent, 0 to 1; undefined while it waits for its turn. */
  share?: number
  failed: boolean
}

/**
 * Sends picked photos one after the other. When one fails, it and the rest of its pick stay, to be sent again.
 * Whoever shows them notes them in what `useKept` keeps, so that they go on after the page was thrown away.
 */
export function usePhotoQueue<Stored>(options: {
  /** Returns what the photo is stored as; rejects with what to tell the user. */
  send: (path: string, course: UploadCourse, target: string) => Promise<Stored>
  stored: (stored: Stored, photo: WaitingPhoto) => void
  /** It was taken back, or can't be read. */
  dropped?: (photo: WaitingPhoto) => void
}) {
  const pending = ref<PendingPhoto[]>([])
  const keepNow = useKeepNow()
  let running = Promise.resolve()
  let sending: { photo: PendingPhoto; course: AbortController } | undefined
  let isLeft = false

  /** A page that is still loading, or a full phone, keeps its last note: the file stays as long as that names it. */
  const release = (photos: PendingPhoto[]) =>
    releaseFiles(...photos.map(({ path }) => path).filter((path) => !isNoted(path)))

  function remove(photo: PendingPhoto): void {
    pending.value = pending.value.filter((one) => one !== photo)
    keepNow()
    release([photo])
  }

  function drop(photo: PendingPhoto): void {
    if (sending?.photo === photo) sending.course.abort()
    options.dropped?.(photo)
    remove(photo)
  }

  /** Made smaller one by one, so that the first photo is on its way at once. Returns nothing where none is sent. */
  async function sendSmaller(photo: PendingPhoto, course: UploadCourse): Promise<Stored | Error | undefined> {
    const smaller = await compressPicture(photo.path).catch(() => undefined)
    if (!smaller) return undefined
    try {
      return course.signal?.aborted ? undefined : await options.send(smaller, course, photo.target)
    } catch (error) {
      return error as Error
    } finally {
      if (smaller !== photo.path) releaseFiles(smaller)
    }
  }

  async function sendAll(photos: PendingPhoto[]): Promise<void> {
    let unreadable = 0
    for (const photo of photos) {
      if (!pending.value.includes(photo)) continue
      photo.share = 0
      const course = new AbortController()
      sending = { photo, course }
      const sent = await sendSmaller(photo, { signal: course.signal, onProgress: (share) => (photo.share = share) })
      sending = undefined
      // The dentist may have taken it back, or left the page.
      if (!pending.value.includes(photo)) continue
      if (sent === undefined) {
        tellUnreadable(++unreadable)
        drop(photo)
      } else if (sent instanceof Error) {
        for (const left of photos) Object.assign(left, { failed: true, share: undefined })
        return showToast(sent.message)
      } else {
        options.stored(sent, photo)
        remove(photo)
      }
    }
  }

  function send(photos: PendingPhoto[]): void {
    running = running.then(() => sendAll(photos))
  }

  /** New ones, or those that a page has noted before. */
  function take(noted: WaitingPhoto[]): void {
    const photos = noted.map(({ path, target }) => reactive<PendingPhoto>({ path, target, failed: false }))
    const [there, gone] = [true, false].map((isThere) =>
      photos.filter(({ path }) => Boolean(displayAddress(path)) === isThere),
    )
    for (const photo of gone) options.dropped?.(photo)
    if (gone.length) showToast(`${gone.length}张照片未能保留，请重新选择`)
    if (!there.length) return
    pending.value.push(...there)
    keepNow()
    send(there)
  }

  function retry(): void {
    const photos = pending.value.filter(({ failed }) => failed)
    for (const photo of photos) photo.failed = false
    send(photos)
  }

  /** Somebody waits for it. */
  let arrival: Promise<void> | undefined
  const showWaiting = () => showLoading('照片上传中，请稍后...')

  /** For photos on their way. */
  async function wait(): Promise<void> {
    if (pending.value.every(({ failed }) => failed)) return
    showWaiting()
    arrival = running
    await running.finally(() => {
      arrival = undefined
      hideLoading()
    })
  }

  useLeaveQuestion(() => arrival, showWaiting)

  onScopeDispose(() => {
    isLeft = true
    sending?.course.abort()
    release(pending.value)
    pending.value = []
  })

  return {
    pending,
    take,
    add: (paths: string[], target: string) => take(paths.map((path) => ({ path, target }))),
    drop,
    retry,
    wait,
    /** Refuses while photos are left that could not be sent: they stay until they are sent or taken back. */
    async settle(): Promise<void> {
      await wait()
      // They have gone with the page; nothing is saved or sent without them.
      if (isLeft) throw new Refused()
      if (pending.value.length) refuse('有照片未上传成功，请重新上传或删除')
    },
  }
}

/** For the photos of a case, which lie in the object store. */
export const usePhotoUploads = (options: {
  newKey: (path: string, target: string) => string
  stored: (photo: { url: string; version: string }, target: string) => void
}) =>
  usePhotoQueue({
    send: async (path, course, target) => {
      const url = options.newKey(path, target)
      const version = await uploadObject(path, url, course)
      if (!version) throw new Error('上传失败')
      return { url, version }
    },
    stored: (photo, { target }) => options.stored(photo, target),
  })

/** For photos that are kept by their paths below the image host. One on its way stands among them as a local file. */
export function usePathUploads(paths: Ref<string[]>, paperType?: string) {
  const replace = (path: string, ...by: string[]) =>
    (paths.value = paths.value.flatMap((one) => (one === path ? by : one)))
  const queue = usePhotoQueue({
    send: (path, course) => uploadPicture(path, course, paperType),
    stored: (stored, { path }) => replace(path, stored),
    dropped: ({ path }) => replace(path),
  })
  const pendingAt = (path: string) => queue.pending.value.find((photo) => photo.path === path)
  watch(
    paths,
    (now) =>
      queue.add(
        now.filter((path) => isLocalFile(path) && !pendingAt(path)),
        '',
      ),
    { immediate: true },
  )
  return { ...queue, pendingAt }
}
