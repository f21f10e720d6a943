import { randomBytes } from 'node:crypto'
import { type Backend, refuse } from '../area'

export interface StoredFile {
  bytes: Uint8Array<ArrayBuffer>
  /** As the file was called on the phone. */
  name: string
}

declare module '../area' {
  interface State {
    /** Path below `/files/` → version → file, oldest version first. */
    files: Map<string, Map<string, StoredFile>>
  }
}

/** Stores a file under its path, for example "obs/tayuline/image/5/a.jpg", and returns its version. */
export function storeFile({ state }: Backend, path: string, bytes: Uint8Array<ArrayBuffer>, name = path): string {
  if (path.split('/').some((part) => !part || part === '.' || part === '..')) refuse('文件路径错误')
  const version = randomBytes(8).toString('hex')
  const versions = state.files.get(path) ?? new Map<string, StoredFile>()
  state.files.set(path, versions.set(version, { bytes, name }))
  return version
}

export function findFile({ state }: Backend, path: string, version?: string): StoredFile | undefined {
  const versions = state.files.get(path)
  return version ? versions?.get(version) : [...(versions?.values() ?? [])].at(-1)
}
