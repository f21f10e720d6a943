/** A number of points may come as a text, and none may be left out. */
export const pointsOf = (told?: number | string): number => Number(told ?? 0)
