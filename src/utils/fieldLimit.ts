/** How many letters a field takes. A stored text that is longer stays whole until somebody shortens it. */
export const fieldLimit = (limit: number, text = ''): number => Math.max(limit, text.length)
