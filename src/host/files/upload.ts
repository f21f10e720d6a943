import { NetworkFailure } from '../network'
import { fileInfo, localBlob } from './localFile'

export interface UploadCourse {
  /** 0 to 1. */
  onProgress?: (share: number) => void
  /** Ends it before its time. */
  signal?: AbortSignal
}

export interface UploadOptions extends UploadCourse {
  url: string
  /** Local path of the file. */
  path: string
  /** Form field of the file. */
  field?: string
  fields?: Record<string, string>
  headers?: Record<string, string>
  /** Milliseconds. */
  timeout?: number
}

/** Any status is an answer; only a lost connection, a time-out or an early end rejects. */
export function uploadFile(options: UploadOptions): Promise<{ status: number; body: string }> {
  const { url, path, field = 'file', fields = {}, headers = {}, timeout = 60000, onProgress, signal } = options
  return new Promise((resolve, reject) => {
    const form = new FormData()
    for (const [name, value] of Object.entries(fields)) form.append(name, value)
    form.append(field, localBlob(path), fileInfo(path).name)

    const request = new XMLHttpRequest()
    request.open('POST', url)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    request.timeout = timeout
    if (onProgress) request.upload.onprogress = ({ loaded, total }) => onProgress(total ? loaded / total : 0)
    request.onload = () => resolve({ status: request.status, body: request.responseText })
    request.onerror = () => reject(new NetworkFailure('no answer'))
    request.ontimeout = () => reject(new NetworkFailure('time-out'))
    request.onabort = () => reject(new NetworkFailure('ended'))
    signal?.addEventListener('abort', () => request.abort())
    request.send(form)
  })
}
