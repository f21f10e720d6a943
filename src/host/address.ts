export type Query = Record<string, string>
export type QueryInput = Record<string, unknown>

export interface Address {
  /** Without a leading slash, as pages are listed. */
  route: string
  query: Query
}

/** An address inside an address may come unencoded from outside; only these keys end it. */
const AFTER_EMBEDDED = ['title', 'type', 'pathPage']

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function parseQuery(text: string): Query {
  const query: Query = {}
  let embedded = false
  for (const pair of text.split('&')) {
    if (!pair) continue
    const at = pair.indexOf('=')
    const key = at < 0 ? pair : pair.slice(0, at)
    const value = at < 0 ? '' : pair.slice(at + 1)
    if (embedded && !AFTER_EMBEDDED.includes(key)) {
      query.src += `&${pair}`
      continue
    }
    embedded = key === 'src' && value.includes('://')
    // What arrives unencoded is meant as it stands: its own escapes belong to the inner address.
    query[key] = embedded ? value : decode(value)
  }
  return query
}

/** Reads "/route?key=value" with or without its leading slash, and decodes each value once. */
export function parseAddress(address: string): Address {
  const at = address.indexOf('?')
  const path = at < 0 ? address : address.slice(0, at)
  return { route: path.replace(/^\/+/, ''), query: at < 0 ? {} : parseQuery(address.slice(at + 1)) }
}

/** Writes an address with each query value encoded once; absent values are left out. */
export function buildAddress(address: string, more: QueryInput = {}): string {
  const { route, query } = parseAddress(address)
  const pairs = Object.entries({ ...query, ...more })
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodeURIComponent(String(value))}`)
  return `/${route}${pairs.length ? `?${pairs.join('&')}` : ''}`
}

/** Where the app itself is served from. */
export function appOrigin(): string {
  return location.origin
}
