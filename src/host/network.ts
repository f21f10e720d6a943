import { onScopeDispose } from 'vue'
import { buildAddress } from './address'

export interface RequestOptions {
  url: string
  method?: string
  headers?: Record<string, string>
  /** Body of a POST, query fields of a GET. */
  data?: unknown
  /** Milliseconds. */
  timeout?: number
}

export interface NetworkAnswer {
  status: number
  data: unknown
}

/** No answer came: the connection was lost, or the time ran out. */
export class NetworkFailure extends Error {
  override name = 'NetworkFailure'
}

/** A part of the app has not come. */
export class PartLost extends NetworkFailure {
  override name = 'PartLost'
}

/** What the user reads when he waits for it. */
export const LOST_LINE = '网络请求失败，请先检测网络！'

/** Whether the server that the app has come from can be reached. */
export const isServerThere = (): Promise<boolean> =>
  fetch(location.pathname, { method: 'HEAD', cache: 'no-store' }).then(
    () => true,
    () => false,
  )

/** It failed for want of an answer, not by one. */
export const isLostLine = (error: unknown): boolean => error instanceof Error && error.cause instanceof NetworkFailure

/** The phone has its line again, as behind a tunnel. */
export function onLineBack(listener: () => void): void {
  window.addEventListener('online', listener)
  onScopeDispose(() => window.removeEventListener('online', listener), true)
}

function withQuery(url: string, data: unknown): string {
  const query = buildAddress('', (data ?? {}) as Record<string, unknown>).slice(2)
  if (!query) return url
  return url + (url.includes('?') ? '&' : '?') + query
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Any status is an answer; only a lost connection or a time-out rejects. */
export async function sendRequest(options: RequestOptions): Promise<NetworkAnswer> {
  const { url, headers = {}, data, timeout = 60000 } = options
  const method = (options.method || 'GET').toUpperCase()
  const inQuery = method === 'GET' || method === 'HEAD'
  const body = inQuery || data === undefined ? undefined : JSON.stringify(data)
  try {
    const answer = await fetch(inQuery ? withQuery(url, data) : url, {
      method,
      headers: body === undefined ? headers : { 'Content-Type': 'application/json', ...headers },
      body,
      signal: AbortSignal.timeout(timeout),
    })
    return { status: answer.status, data: parseBody(await answer.text()) }
  } catch (cause) {
    throw new NetworkFailure('no answer', { cause })
  }
}
