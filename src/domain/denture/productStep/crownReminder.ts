import { isBridge, positionsOf } from '../positions'
import { type Product, productName } from '../productName'
import { nextTooth } from './chart'

interface Crown extends Product {
  position: string
}

/** The same as long as nothing has changed that could make crowns a bridge. */
export const crownsText = (crowns: readonly Crown[]): string =>
  crowns.map((row) => row.position + productName(row)).join()

/** A single crown beside another one of the same product may have been meant as a bridge. */
export function mayMeanBridge(crowns: readonly Crown[]): boolean {
  const crownOf = new Map(crowns.flatMap((row) => positionsOf(row).map((tooth) => [tooth, row])))
  return [...crownOf].some(([tooth, row]) => {
    const next = crownOf.get(nextTooth(tooth) ?? '')
    return next && next !== row && !(isBridge(row) && isBridge(next)) && productName(next) === productName(row)
  })
}
