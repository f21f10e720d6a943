/** The rows of a list that is stored as JSON text; none where the text holds no list. */
export function jsonList<Row>(text: string | null | undefined): Row[] {
  try {
    const rows: unknown = JSON.parse(text || '[]')
    return Array.isArray(rows) ? rows : []
  } catch {
    return []
  }
}
