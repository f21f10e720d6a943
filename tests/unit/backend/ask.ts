import type { Backend } from '../../../backend/area'

interface Body {
  code: number
  message: string
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  data: any
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  extra: any
}

/** Asks the back-end as the app does: `ask(backend, 'POST /tenant-api/account/info', { token })`. */
export async function ask(
  backend: Backend,
  request: string,
  { token = '', body }: { token?: string; body?: unknown } = {},
): Promise<Body> {
  const [method, path] = request.split(' ')
  const headers: Record<string, string> = { Authorization: token }
  if (body !== undefined && !(body instanceof FormData)) headers['Content-Type'] = 'application/json'
  const answer = await backend.fetch(
    new Request(`http://localhost${path}`, {
      method,
      headers,
      body: body === undefined || body instanceof FormData ? (body as FormData) : JSON.stringify(body),
    }),
  )
  return answer.json()
}
