import { positionsOf } from '../positions'
import { isZirconia } from '../productName'
import type { CrownDraft, ProductStep } from './step'

/** What stands under a crown. Pickers read it from storage `orderProperty`. */
export type CrownBase = '种植' | '桩核' | '常规'

type Supports = Pick<ProductStep, 'explantData' | 'postCoreData'>

export function baseOf({ explantData, postCoreData }: Supports, row: { position: string }): CrownBase {
  const teeth = positionsOf(row)
  const isUnder = ({ position }: { position: string }) => teeth.includes(position)
  if (explantData.some(isUnder)) return '种植'
  return postCoreData.some(isUnder) ? '桩核' : '常规'
}

/** Whether a crown's product may stand on its base. What is no longer offered does not say, and stays. */
export function fitsBase(crown: Pick<CrownDraft, 'textureType' | 'enableType'>, base: CrownBase): boolean {
  const isFor = (use: number) => !crown.enableType?.length || crown.enableType.includes(use)
  if (base === '种植') return isFor(2)
  return isFor(1) && (base === '常规' || isZirconia(crown))
}
