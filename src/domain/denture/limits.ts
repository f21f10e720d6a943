/*
 * Decides whether a product may be used for a row: a row with several positions goes by the
 * conjoined rule, a lone position by the single rule.
 */
import type { CrownProduct } from '@/domain/records/brand'
import { isBridge, isFrontTooth, positionsOf } from './positions'

type Limits = NonNullable<CrownProduct['limits']>

export function isSingleProductShow(limit: Limits['single'] | null, position: string): boolean {
  return Boolean(limit?.singleLimit?.includes(isFrontTooth(position) ? 1 : 2))
}

export function isConjoinedProductShow(limit: Limits['conjoined'] | null, group: string): boolean {
  const { conjoinedLimit = [], bothNum = 0, frontNum = 0, afterNum = 0 } = limit ?? {}
  const positions = positionsOf({ position: group })
  if (conjoinedLimit.includes(0)) return positions.length <= bothNum
  if (positions.every(isFrontTooth)) return conjoinedLimit.includes(1) && positions.length <= frontNum
  // A bridge that mixes front and other teeth passes neither this line nor the one above, only
  // code 0. A count left out is 0 and so refuses every length.
  return !positions.some(isFrontTooth) && conjoinedLimit.includes(2) && positions.length <= afterNum
}

/** Whether a product is made for a crown at this place and of this length. */
export function isWithinLimits({ limits }: Pick<CrownProduct, 'limits'>, row: { position: string }): boolean {
  // Once either kind is set, a missing other kind refuses its rows.
  if (!limits?.single && !limits?.conjoined) return true
  return isBridge(row)
    ? isConjoinedProductShow(limits.conjoined, row.position)
    : isSingleProductShow(limits.single, row.position)
}
