import { NetworkFailure } from '../network'
import { keepFile } from './localFile'

export async function fetchBlob(address: string, timeout = 60000): Promise<Blob> {
  const ask = (cache: RequestCache) => fetch(address, { cache, signal: AbortSignal.timeout(timeout) })
  let answer: Response
  try {
    // A copy that the browser keeps from showing the picture may lack the right to be read: ask again past it.
    answer = await ask('default').catch(() => ask('reload'))
  } catch (cause) {
    throw new NetworkFailure('no answer', { cause })
  }
  if (!answer.ok) throw new Error(`download failed with status ${answer.status}`)
  return answer.blob()
}

function readable(name: string): string {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** Returns the local path; any status but success rejects, so that no error page passes for the file. */
export async function downloadFile(address: string, options: { timeout?: number } = {}): Promise<string> {
  const blob = await fetchBlob(address, options.timeout)
  const name = new URL(address, window.location.href).pathname.split('/').pop() ?? ''
  return keepFile(blob, readable(name))
}
