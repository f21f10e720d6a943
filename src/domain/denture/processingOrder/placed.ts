import type { Shades } from '@/domain/records/requirement'
import { isBridge, positionsOf, teethKey } from '../positions'
import { implantFor, implantsUnder } from './implants'
import {
  type OrderedCrown,
  type OrderedPostCore,
  type OrderedProduct,
  isSameOffer,
  mayStandOn,
  teethOnSupport,
} from './rows'

/*
 * What products hold for their teeth follows when the teeth have changed. `seen` are the products of the order up to
 * now, the latest first: what a tooth had there comes back with it.
 */

/** The shades that were last chosen for a product's teeth. */
export function knownShades(row: OrderedCrown | OrderedPostCore, seen: OrderedProduct[]): Shades {
  const teeth = positionsOf(row)
  // What is later in the list is older, and must not cover what came after it.
  const all = [row, ...seen].reverse().flatMap((one): [string, string][] => {
    const isAlike = one.detailType === row.detailType
    return isAlike ? Object.entries(one.positionColor ?? {}) : []
  })
  return Object.fromEntries(all.filter(([tooth]) => teeth.includes(tooth)))
}

/** The product as it stood on the same teeth, unless another one has been there since. */
function asSeen(row: OrderedProduct, seen: OrderedProduct[]): OrderedProduct {
  const teeth = positionsOf(row)
  const last = seen.find(
    (one) => one.detailType === row.detailType && positionsOf(one).some((tooth) => teeth.includes(tooth)),
  )
  const isBack = last && isSameOffer(last, row) && teethKey(last) === teethKey(row)
  return isBack ? { ...last, uid: row.uid } : row
}

/** Implants stay under the teeth that the crown still has; one that stands on implants alone gets the others too. */
function withImplants(row: OrderedCrown, rows: OrderedProduct[], seen: OrderedProduct[]): OrderedCrown {
  if (!mayStandOn(row, 'implant')) return { ...row, implantChild: [] }
  const provided = teethOnSupport(row, rows)
  const teeth = positionsOf(row).filter((tooth) => !provided.includes(tooth))
  const kept = row.implantChild.filter(({ position }) => teeth.includes(position))
  if (mayStandOn(row, 'tooth')) return { ...row, implantChild: kept }
  // Those that the dentist has taken away stay away.
  const before = seen.find(({ uid }) => uid === row.uid)
  const settled = before && kept.length ? positionsOf(before) : []
  const added = teeth.filter((tooth) => !settled.includes(tooth) && !kept.some(({ position }) => position === tooth))
  return {
    ...row,
    implantChild: implantsUnder(teeth, [...kept, ...added.map((tooth) => implantFor(tooth, seen))]),
  }
}

/** A shade is chosen for all teeth of a product. */
export const withTeethOf = (rows: OrderedProduct[], seen: OrderedProduct[]): OrderedProduct[] =>
  rows.map((placed) => {
    if (!placed.position) return placed.detailType === 2 ? placed : { ...placed, positionColor: null }
    const row = asSeen(placed, seen)
    if (row.detailType === 2) return row
    const shades = knownShades(row, seen)
    const isShaded = Object.keys(shades).length === positionsOf(row).length
    const shaded = { ...row, positionColor: isShaded ? shades : null }
    return shaded.detailType === 1 ? withImplants(shaded, rows, seen) : shaded
  })

/** Whether a crown is longer than what its price counts for, so that each tooth of it costs more. */
export const isLongBridge = (row: OrderedProduct, markUpNum: number | undefined): boolean =>
  isBridge(row) && markUpNum !== undefined && positionsOf(row).length > markUpNum
