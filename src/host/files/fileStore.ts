/*
 * Local files outlive the page here: a phone that is short of memory ends it while the camera is open.
 * Nothing waits for a store that fails, as on a full phone.
 */

interface StoredFile {
  path: string
  type: string
  /** Not the file itself: in a private window some phones do not store it. */
  bytes: ArrayBuffer
}

const STORE = 'files'

/** Larger ones, such as models and films, are sent as soon as they are picked. */
const LARGEST = 20_000_000

const answerTo = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function ask<Result>(question: (files: IDBObjectStore) => IDBRequest<Result>): Promise<Result | undefined> {
  try {
    const opening = indexedDB.open(STORE)
    opening.onupgradeneeded = () => opening.result.createObjectStore(STORE, { keyPath: 'path' })
    const database = await answerTo(opening)
    try {
      return await answerTo(question(database.transaction(STORE, 'readwrite').objectStore(STORE)))
    } finally {
      database.close()
    }
  } catch {
    return undefined
  }
}

/** It may have been let go before it is read. */
export async function storeFile(path: string, blob: Blob, isKept: () => boolean): Promise<void> {
  if (!('indexedDB' in window) || blob.size > LARGEST) return
  const bytes = await blob.arrayBuffer().catch(() => undefined)
  if (bytes && isKept()) await ask((files) => files.put({ path, type: blob.type, bytes } satisfies StoredFile))
}

export async function storedFile(path: string): Promise<Blob | undefined> {
  const file = await ask((files) => files.get(path) as IDBRequest<StoredFile | undefined>)
  return file && new Blob([file.bytes], { type: file.type })
}

export const storedPaths = async () => ((await ask((files) => files.getAllKeys())) ?? []) as string[]
export const deleteFile = (path: string) => ask((files) => files.delete(path))
export const deleteFilesUpTo = (path: string) => ask((files) => files.delete(IDBKeyRange.upperBound(path)))
export const deleteAllFiles = () => ask((files) => files.clear())
