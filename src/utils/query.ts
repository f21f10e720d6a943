type Fields = Record<string, unknown>

export function objectToQueryString(record: Fields): string {
  return Object.entries(record)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')
}

export function buildUrl(path: string, record: Fields = {}): string {
  const query = objectToQueryString(record)
  return query ? `${path}?${query}` : path
}

/** Characters that a query may hold as they are; web pages that read it without decoding rely on them. */
const READABLE = /%(?:2C|2F|3A|3B|40)/g

/** Adds fields to an address, each value encoded once; absent ones are left out. */
export function withQuery(address: string, fields: Fields): string {
  const pairs = Object.entries(fields)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodeURIComponent(String(value)).replace(READABLE, decodeURIComponent)}`)
  if (!pairs.length) return address
  return `${address}${address.includes('?') ? '&' : '?'}${pairs.join('&')}`
}
