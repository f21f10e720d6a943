import { computed, reactive } from 'vue'
import type { SortedPhoto } from '@/api/caseCreation'
import { type FreeList, type PhotoOptions, faceSlots, freeLists, photoSlots } from '@/domain/photos/photoSlots'
import { freeListOf } from '@/domain/photos/storedFiles'
import type { ImageRecord, StoredFile } from '@/domain/records/image'
import { newFileId, versionOf } from '@/utils/phone/objectStore'
import { isEmpty } from '@/utils/values'

export interface Photo {
  /** Its key in the object store. */
  url: string
  version: string
}

export interface PhotoRecord {
  imageList: Required<Pick<StoredFile, 'url' | 'version' | 'photoName'>>[]
  imagePathId: string
}

const isFreeList = (name: string): name is FreeList => freeLists.some((list) => list === name)

/** The free list that a name belongs to: the list's own name, or that of one of its photos. */
const listOf = (name: string) => freeLists.find((list) => name === list || name.startsWith(`${list}_`))

/** Photos of a free list are told apart by their file. */
export function listPhotoName(list: FreeList, { url }: Photo): string {
  return `${list}_${url.slice(url.lastIndexOf('/') + 1).split('.')[0]}`
}

/** Where each photo of a case lies: in a slot, in a free list or in the pool. Every place has a name. */
export function usePhotoBoard(options: () => PhotoOptions, folder = '') {
  const inSlots = reactive<Record<string, Photo | undefined>>({})
  const inLists = reactive<Record<FreeList, Photo[]>>({ other: [], notPhoto: [], imagePool: [] })
  /** A photo that comes back to the pool takes its old place there. */
  const poolOrder: string[] = []
  let imagePathId = folder

  const face = computed(() => faceSlots(options()))
  const slotNames = computed(() =>
    [...face.value, ...photoSlots.xPhonts, ...photoSlots.faceUploadList_GMF].map(({ engTitle }) => engTitle),
  )

  const indexIn = (list: FreeList, name: string) =>
    inLists[list].findIndex((photo) => listPhotoName(list, photo) === name)

  function photoAt(name: string): Photo | undefined {
    const list = listOf(name)
    return list ? inLists[list][indexIn(list, name)] : inSlots[name]
  }

  /** Without a photo the slot is emptied, or the list loses its photo. */
  function replace(name: string, photo: Photo | undefined): void {
    const list = listOf(name)
    if (!list) {
      inSlots[name] = photo
      return
    }
    const index = indexIn(list, name)
    if (index < 0) return
    const [former] = inLists[list].splice(index, 1, ...(photo ? [photo] : []))
    if (list === 'imagePool' && photo && !poolOrder.includes(photo.url)) {
      poolOrder.splice(poolOrder.indexOf(former.url), 0, photo.url)
    }
  }

  /** Puts a photo into a slot, or at the end of a free list. */
  function place(photo: Photo, target: string): void {
    if (!isFreeList(target)) inSlots[target] = photo
    else if (indexIn(target, listPhotoName(target, photo)) >= 0) replace(listPhotoName(target, photo), photo)
    else inLists[target].push(photo)
    if (target !== 'imagePool') return
    if (!poolOrder.includes(photo.url)) poolOrder.push(photo.url)
    inLists.imagePool.sort((one, other) => poolOrder.indexOf(one.url) - poolOrder.indexOf(other.url))
  }

  /** What a drop does: photos change places, or one joins a free list. Free lists cannot be reordered. */
  function move(from: string, to: string): void {
    if (from === to || (listOf(from) && listOf(from) === listOf(to))) return
    const photo = photoAt(from)
    if (isFreeList(to)) {
      if (!photo) return
      place(photo, to)
      replace(from, undefined)
    } else {
      const former = photoAt(to)
      replace(to, photo)
      replace(from, former)
    }
  }

  /** Fills empty slots from the pool, each with the photo that shows it most surely. Returns what shows a slot's view. */
  function fillFromPool(sorted: SortedPhoto[], isFree: (slot: string) => boolean): SortedPhoto[] {
    const known = sorted.filter(({ type, score }) => slotNames.value.includes(type) && Number(score) > 0)
    const best = new Map<string, SortedPhoto>()
    for (const found of known) {
      if (Number(found.score) > Number(best.get(found.type)?.score ?? 0)) best.set(found.type, found)
    }
    for (const [slot, { version }] of best) {
      const photo = inLists.imagePool.find((one) => one.version === version)
      if (photo && !inSlots[slot] && isFree(slot)) move(listPhotoName('imagePool', photo), slot)
    }
    return known
  }

  function newKey(orderId: string, extension: string): string {
    imagePathId ||= newFileId()
    return `tayuline/image/${orderId}/${imagePathId}/image/${newFileId()}.${extension}`
  }

  function read(record: Pick<ImageRecord, 'imageInfoList' | 'imagePathId'>): void {
    if (!isEmpty(record.imagePathId)) imagePathId = record.imagePathId
    const filled = new Set<string>()
    for (const entry of record.imageInfoList ?? []) {
      const photo = { url: entry.url, version: versionOf(entry.version) }
      const list = freeListOf(entry)
      if (list) place(photo, list)
      if (!slotNames.value.includes(entry.photoName) || filled.has(entry.photoName)) continue
      filled.add(entry.photoName)
      place(photo, entry.photoName)
    }
  }

  function write(): PhotoRecord {
    const named = (photoName: string, photo: Photo | undefined) => (photo ? [{ ...photo, photoName }] : [])
    const ofSlots = (slots: readonly { engTitle: string }[]) =>
      slots.flatMap(({ engTitle }) => named(engTitle, inSlots[engTitle]))
    return {
      imageList: [
        ...ofSlots(face.value),
        ...ofSlots(photoSlots.xPhonts),
        ...freeLists.flatMap((list) => inLists[list].flatMap((photo) => named(list, photo))),
        ...ofSlots(photoSlots.faceUploadList_GMF),
      ],
      imagePathId,
    }
  }

  return { inSlots, inLists, face, photoAt, place, move, replace, fillFromPool, newKey, read, write }
}
