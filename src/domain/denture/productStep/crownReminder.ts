import { isBridge, positionsOf } from '../positions'
import { productName } from '../productName'
import { nextTooth } from './chart'
import type { ProductStep } from './step'

/** A single crown beside another one of the same product may have been meant as a bridge. */
export function mayMeanBridge({ tableData }: Pick<ProductStep, 'tableData'>): boolean {
  const crownOf = new Map(tableData.flatMap((row) => positionsOf(row).map((tooth) => [tooth, row])))
  return [...crownOf].some(([tooth, row]) => {
    const next = crownOf.get(nextTooth(tooth) ?? '')
    return next && next !== row && !(isBridge(row) && isBridge(next)) && productName(next) === productName(row)
  })
}
