import type { HonoRequest } from 'hono'

export interface LoggedRequest {
  method: string
  /** With its query, as it was sent. */
  path: string
  headers: Record<string, string>
  /** Parsed JSON, the fields of a form, or undefined. */
  body: unknown
  status?: number
  /** The code in the answer's body. */
  code?: number
}

const mostRequests = 2000

export async function log(requests: LoggedRequest[], request: HonoRequest): Promise<LoggedRequest> {
  const url = new URL(request.url)
  const entry: LoggedRequest = {
    method: request.method,
    path: url.pathname + url.search,
    headers: request.header(),
    body: await readBody(request),
  }
  requests.push(entry)
  if (requests.length > mostRequests) requests.shift()
  return entry
}

async function readBody(request: HonoRequest): Promise<unknown> {
  const type = request.header('content-type') ?? ''
  if (/multipart|urlencoded/.test(type)) return request.parseBody()
  const text = await request.text()
  try {
    return text ? JSON.parse(text) : undefined
  } catch {
    return text
  }
}

/** Files are told by their names once a request is answered: a log of photos would fill the memory. */
export function forgetFiles(entry: LoggedRequest) {
  if (!entry.headers['content-type']?.includes('multipart')) return
  entry.body = Object.fromEntries(
    Object.entries(entry.body as Record<string, unknown>).map(([name, value]) => [
      name,
      value instanceof File ? value.name : value,
    ]),
  )
}

const secret = /password|passwd|pwd|token|captcha|authorization/i

/** One line for each request, fit to be printed: without passwords, codes and tokens. */
export function describe(requests: LoggedRequest[]): string {
  const hide = (name: string, value: unknown) => (secret.test(name) && value ? '***' : value)
  return requests
    .map(({ method, path, body, status, code }) => {
      const shownPath = path.replace(
        /([?&])([^=&]*)=([^&]*)/g,
        (_, mark, name, value) => `${mark}${name}=${hide(name, value)}`,
      )
      return [
        method,
        shownPath,
        body === undefined ? '' : JSON.stringify(body, hide),
        '→',
        status ?? 'no answer',
        code ?? '',
      ].join(' ')
    })
    .join('\n')
}
