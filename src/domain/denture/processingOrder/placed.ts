import { isBridge, positionsOf, teethKey } from '../positions'
import { implantsUnder } from './implants'
import { newImplantChild } from './newRows'
import { type OrderedCrown, type OrderedProduct, mayStandOn, teethOnOwnImplant } from './rows'

/** Implants stay under the teeth that the crown still has; one that stands on implants alone gets the others too. */
function withImplants(row: OrderedCrown, rows: OrderedProduct[], before: OrderedProduct | undefined): OrderedCrown {
  if (!mayStandOn(row, 'implant')) return { ...row, implantChild: [] }
  const provided = teethOnOwnImplant(row, rows)
  const teeth = positionsOf(row).filter((tooth) => !provided.includes(tooth))
  const kept = row.implantChild.filter(({ position }) => teeth.includes(position))
  if (mayStandOn(row, 'tooth')) return { ...row, implantChild: kept }
  // Those that the dentist has taken away stay away.
  const settled = before && kept.length ? positionsOf(before) : []
  const added = teeth.filter((tooth) => !settled.includes(tooth) && !kept.some(({ position }) => position === tooth))
  return { ...row, implantChild: implantsUnder(teeth, [...kept, ...added.map(newImplantChild)]) }
}

/** What the products hold for their teeth follows when the teeth have changed: a shade is chosen for all of them. */
export const withTeethOf = (rows: OrderedProduct[], before: OrderedProduct[]): OrderedProduct[] =>
  rows.map((row) => {
    if (row.detailType === 2) return row
    const isShaded = row.positionColor && teethKey(row) === Object.keys(row.positionColor).sort().join('-')
    const shaded = isShaded ? row : { ...row, positionColor: null }
    if (shaded.detailType === 3 || !shaded.position) return shaded
    return withImplants(
      shaded,
      rows,
      before.find(({ uid }) => uid === row.uid),
    )
  })

/** Whether a crown is longer than what its price counts for, so that each tooth of it costs more. */
export const isLongBridge = (row: OrderedProduct, markUpNum: number | undefined): boolean =>
  isBridge(row) && markUpNum !== undefined && positionsOf(row).length > markUpNum
