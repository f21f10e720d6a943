import { getSystemInfo } from '@/host'

interface Card {
  height: number
  name: string
}

/** Two columns of about the same height; the heights refer to a column 335 wide. */
export function Waterfallflow<T extends Card>(list: T[]): Record<0 | 1, T[]> {
  const width = (getSystemInfo().screenWidth - 43) / 2
  const columns: Record<0 | 1, T[]> = { 0: [], 1: [] }
  const heights = [0, 0]
  for (const item of list) {
    const side = heights[0] <= heights[1] ? 0 : 1
    columns[side].push(item)
    heights[side] += (item.height * width) / 335 + (item.name.length > 8 ? 60 : 40)
  }
  return columns
}
