/**
 * Synchronous storage that keeps types. A key belongs to one browser tab, so that two tabs never mix two cases,
 * unless the app has named it as shared.
 */
const shared = new Set<string>()

export function shareStorageKeys(keys: string[]): void {
  keys.forEach((key) => shared.add(key))
}

function areaOf(key: string): Storage {
  return shared.has(key) ? localStorage : sessionStorage
}

export function getStorage<T = string>(key: string): T | undefined {
  const text = areaOf(key).getItem(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return text as T
  }
}

export function setStorage(key: string, value: unknown): void {
  if (value === undefined) removeStorage(key)
  else areaOf(key).setItem(key, JSON.stringify(value))
}

export function removeStorage(key: string): void {
  areaOf(key).removeItem(key)
}

export function storageKeys(): string[] {
  return [...Object.keys(sessionStorage), ...Object.keys(localStorage).filter((key) => shared.has(key))]
}

/** Tells when another browser tab has changed a shared key. */
export function onStorageChange(key: string, changed: () => void): void {
  window.addEventListener('storage', (event) => {
    if (event.key === key && event.newValue !== event.oldValue) changed()
  })
}
