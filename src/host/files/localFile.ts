import { deleteAllFiles, deleteFile, deleteFilesUpTo, storeFile, storedFile, storedPaths } from './fileStore'

interface Entry {
  blob: Blob
  address?: string
}

const entries = new Map<string, Entry>()

const DAY = 24 * 3600_000

/** With the time in front, no path names another file after a reload, and the oldest sort first. */
const keptAt = (time: number) => `local/${time.toString(36)}`
let count = 0

const extensions: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/svg+xml': 'svg',
  'audio/mpeg': 'mp3',
  'text/plain': 'txt',
  'video/quicktime': 'mov',
}

function safeName(name: string, type: string): string {
  // Pages tell local paths from web addresses by the text "http".
  const clean = name.replace(/[\\/?#%&;,:"\s]+/g, '_').replace(/http/gi, 'web') || 'file'
  if (/\.\w+$/.test(clean)) return clean
  const subtype = type.split(';')[0]?.split('/')[1]
  return `${clean}.${extensions[type] ?? (subtype && /^\w+$/.test(subtype) ? subtype : 'bin')}`
}

/** Keeps a file until the user signs out, for a day at most; returns its local path, "local/<id>/<name>.<extension>". */
export function keepFile(blob: Blob, name: string): string {
  const path = `${keptAt(Date.now())}-${++count}/${safeName(name, blob.type)}`
  entries.set(path, { blob })
  void storeFile(path, blob, () => entries.has(path))
  return path
}

/** Whether a page of this browser tab has noted it, to take it up again. */
export const isNoted = (path: string) => Object.values(sessionStorage).some((note: string) => note.includes(path))

/** Reads back what has been noted before a reload. */
export async function restoreFiles(): Promise<void> {
  await deleteFilesUpTo(keptAt(Date.now() - DAY))
  for (const path of await storedPaths()) {
    const blob = isNoted(path) && (await storedFile(path))
    if (blob) entries.set(path, { blob })
  }
}

export function isLocalFile(path: string): boolean {
  return path.startsWith('local/')
}

function entryOf(path: string): Entry {
  const entry = entries.get(path)
  if (!entry) throw new Error(`no local file ${path}`)
  return entry
}

export function localBlob(path: string): Blob {
  return entryOf(path).blob
}

export function fileInfo(path: string): { name: string; size: number; type: string } {
  const { blob } = entryOf(path)
  return { name: path.slice(path.lastIndexOf('/') + 1), size: blob.size, type: blob.type }
}

/** What pictures, players and canvases show: a local path becomes readable, any other address stays. */
export function displayAddress(path: string): string {
  if (!isLocalFile(path)) return path
  const entry = entries.get(path)
  if (!entry) return ''
  entry.address ??= URL.createObjectURL(entry.blob)
  return entry.address
}

function free(path: string): void {
  const address = entries.get(path)?.address
  if (address) URL.revokeObjectURL(address)
  entries.delete(path)
}

/** Lets go of local files that are no longer shown. */
export function releaseFiles(...paths: string[]): void {
  for (const path of paths) {
    free(path)
    void deleteFile(path)
  }
}

/** Nobody else may find them on this phone. */
export function forgetFiles(): void {
  for (const path of entries.keys()) free(path)
  void deleteAllFiles()
}
