import type { Shades } from '@/domain/records/requirement'
import { positionsOf } from './positions'
import { getColorText, getColorType } from './shadeText'

/** The guide, then the shade of each tooth. Older shades come without a guide. */
export function shadeLines(row: { position: string; positionColor: Shades | null }): string[] {
  const { positionColor } = row
  if (!positionColor) return []
  const guide = getColorType(positionColor)
  const textOf = (shade = '') => (guide ? getColorText(shade) : shade)
  return [guide, ...positionsOf(row).map((tooth) => `${tooth}：${textOf(positionColor[tooth])}`)]
}
