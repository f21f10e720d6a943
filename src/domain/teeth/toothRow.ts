/** The row of the tooth chart that holds a slot of a displayed jaw. */
export function getLastIndex(slot: number, jaw: string): number {
  return (jaw === 'top' ? 2 : 4) + (slot < 8 ? 0 : 1)
}
