/*
 * Local files outlive the page here: a phone that is short of memory ends it while the camera is open.
 * Nothing waits for a store that fails, as in a private window or on a full phone.
 */

export interface StoredFile {
  path: string
  blob: Blob
}

const STORE = 'files'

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

export const storeFile = (file: StoredFile) => ask((files) => files.put(file))
export const deleteFile = (path: string) => ask((files) => files.delete(path))
export const deleteFilesUpTo = (path: string) => ask((files) => files.delete(IDBKeyRange.upperBound(path)))
export const deleteAllFiles = () => ask((files) => files.clear())
export const storedFiles = async (): Promise<StoredFile[]> => (await ask((files) => files.getAll())) ?? []
