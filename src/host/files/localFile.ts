interface Entry {
  blob: Blob
  name: string
  address?: string
}

const entries = new Map<string, Entry>()
// A path kept over a reload must not name another file afterwards.
const session = Date.now().toString(36)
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
  const clean = name.replace(/[\\/?#%&;,:\s]+/g, '_').replace(/http/gi, 'web') || 'file'
  if (/\.\w+$/.test(clean)) return clean
  const subtype = type.split(';')[0]?.split('/')[1]
  return `${clean}.${extensions[type] ?? (subtype && /^\w+$/.test(subtype) ? subtype : 'bin')}`
}

/** Keeps a file for this visit; answers its local path, "local/<id>/<name>.<extension>". */
export function keepFile(blob: Blob, name: string): string {
  const path = `local/${session}-${++count}/${safeName(name, blob.type)}`
  entries.set(path, { blob, name: path.slice(path.lastIndexOf('/') + 1) })
  return path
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
  const { blob, name } = entryOf(path)
  return { name, size: blob.size, type: blob.type }
}

/** What pictures, players and canvases show: a local path becomes readable, any other address stays. */
export function displayAddress(path: string): string {
  if (!isLocalFile(path)) return path
  const entry = entries.get(path)
  if (!entry) return ''
  entry.address ??= URL.createObjectURL(entry.blob)
  return entry.address
}

/** Frees the memory of local files that are no longer shown. */
export function releaseFiles(...paths: string[]): void {
  for (const path of paths) {
    const address = entries.get(path)?.address
    if (address) URL.revokeObjectURL(address)
    entries.delete(path)
  }
}
