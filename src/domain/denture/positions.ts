import { defaultPorcelain } from './choices'

/** A tooth number, or those of a bridge joined by "-". */
interface Positioned {
  position?: string | number | null
}

export const positionsOf = ({ position }: Positioned): string[] => String(position ?? '').split('-')

export const isFrontTooth = (position: string): boolean => defaultPorcelain.includes(position)

export const frontTeethOf = (row: Positioned): string[] => positionsOf(row).filter(isFrontTooth)

export const isBridge = (row: Positioned): boolean => positionsOf(row).length > 1

/** One text for the same teeth, since bridges are written in more than one order. */
export const teethKey = (row: Positioned): string => positionsOf(row).sort().join('-')

export function crownKind(row: Positioned): '单冠' | '连冠' | '长桥' {
  const { length } = positionsOf(row)
  if (length === 1) return '单冠'
  return length < 4 ? '连冠' : '长桥'
}
