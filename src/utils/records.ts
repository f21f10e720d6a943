type Fields = Record<string, unknown>

/** A record, its JSON text, or the JSON text of that text; undefined for everything else. */
export function toRecord(value: unknown): Fields | undefined {
  let record = value
  try {
    for (let times = 0; times < 2 && typeof record === 'string'; times++) record = JSON.parse(record)
  } catch {
    return undefined
  }
  return record !== null && typeof record === 'object' && !Array.isArray(record) ? (record as Fields) : undefined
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
