/** A list, or the rows of one that is stored as JSON text; none where the text holds no list. */
export function jsonList<Row>(stored: Row[] | string | null | undefined): Row[] {
  if (Array.isArray(stored)) return stored
  try {
    const rows: unknown = JSON.parse(stored || '[]')
    return Array.isArray(rows) ? rows : []
  } catch {
    return []
  }
}
