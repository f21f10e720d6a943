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
