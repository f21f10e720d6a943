/**
 * Synchronous storage that keeps types. A key belongs to one browser tab, so that two tabs never mix two cases,
 * unless the app has named it as shared.
 */
const shared = new Set<string>()
/** What only saves the user a step. */
const spare = new Set<string>()

/**
 * Every key with the type of its value. Each area adds its own beside its code:
 * `declare module '@/host/storage' { interface StorageKeys { … } }`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface StorageKeys {}

export type StorageKey = keyof StorageKeys

export function shareStorageKeys(keys: StorageKey[]): void {
  keys.forEach((key) => shared.add(key))
}

export function spareStorageKeys(keys: StorageKey[]): void {
  keys.forEach((key) => spare.add(key))
}

/** The browser keeps nothing. The message is for the user. */
export class StorageFailed extends Error {
  override name = 'StorageFailed'
}

function areaOf(key: string): Storage {
  try {
    const area = shared.has(key) ? localStorage : sessionStorage
    // Some web views have none.
    if (area) return area
  } catch {
    // A browser that may not keep anything throws.
  }
  throw new StorageFailed('请允许浏览器保存数据')
}

export function getStorage<Key extends StorageKey>(key: Key): StorageKeys[Key] | undefined {
  const text = areaOf(key).getItem(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as StorageKeys[Key]
  } catch {
    return text as StorageKeys[Key]
  }
}

export function setStorage<Key extends StorageKey>(key: Key, value: StorageKeys[Key] | undefined): void {
  if (value === undefined) return removeStorage(key)
  const [area, text] = [areaOf(key), JSON.stringify(value)]
  try {
    area.setItem(key, text)
  } catch (cause) {
    // A full phone does without it.
    if (spare.has(key)) return
    throw new StorageFailed('手机存储空间不足', { cause })
  }
}

export function removeStorage(key: StorageKey): void {
  areaOf(key).removeItem(key)
}

export function storageKeys(): StorageKey[] {
  return [...Object.keys(sessionStorage), ...Object.keys(localStorage).filter((key) => shared.has(key))] as StorageKey[]
}

/** Tells when another browser tab has changed a shared key. */
export function onStorageChange(key: StorageKey, changed: () => void): void {
  window.addEventListener('storage', (event) => {
    if (event.key === key && event.newValue !== event.oldValue) changed()
  })
}
