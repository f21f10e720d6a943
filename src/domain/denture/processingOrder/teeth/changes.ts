import { uuid } from '@/utils/values'
import { frontTeethOf, positionsOf } from '../../positions'
import { ARCHES } from '../../productStep/chart'
import { replaceRow } from '../edits'
import { implantsUnder } from '../implants'
import { type OrderedCrown, type OrderedProduct, isSameProduct, mayStandOn } from '../rows'

/*
 * How products come to their teeth, and leave them. Each change takes all products of the order and gives the next ones.
 */

/** Along the arch, from the patient's right to the left. */
export const inArchOrder = (teeth: string[]): string[] => ARCHES.flat().filter((tooth) => teeth.includes(tooth))

/** Front teeth get porcelain, and on implants are masked. */
export function placedCrown(crown: OrderedCrown, position: string): OrderedCrown {
  const porcelainTeeth = crown.hasPorcelain ? frontTeethOf({ position }) : []
  return {
    ...crown,
    position,
    porcelainTeeth,
    opaqueTeeth: mayStandOn(crown, 'implant') ? porcelainTeeth : [],
    implantChild: crown.implantChild.filter((implant) => positionsOf({ position }).includes(implant.position)),
  }
}

function placed(row: OrderedProduct, position: string): OrderedProduct {
  if (row.detailType === 1) return placedCrown(row, position)
  if (row.detailType === 2) return { ...row, position }
  return { ...row, position, porcelainTeeth: row.hasPorcelain ? frontTeethOf({ position }) : [] }
}

/** A product takes the tooth while it has none; else one more of it is ordered. */
export function place(rows: OrderedProduct[], product: OrderedProduct, position: string): OrderedProduct[] {
  const isFree = rows.some((row) => row.uid === product.uid && !row.position)
  return isFree ? replaceRow(rows, placed(product, position)) : [...rows, placed({ ...product, uid: uuid() }, position)]
}

/** Another product on the teeth of a row. */
export const exchange = (rows: OrderedProduct[], row: OrderedProduct, product: OrderedProduct): OrderedProduct[] =>
  replaceRow(rows, placed({ ...product, uid: row.uid }, row.position))

/** One crown over these teeth. What was chosen for a tooth stays with it. */
function crownOver(teeth: string[], crowns: [OrderedCrown, ...OrderedCrown[]]): OrderedCrown {
  const shades = Object.entries<string>(Object.assign({}, ...crowns.map(({ positionColor }) => positionColor)))
  const chosen = (list: 'porcelainTeeth' | 'opaqueTeeth') =>
    teeth.filter((tooth) => crowns.some((crown) => crown[list].includes(tooth)))
  return {
    ...crowns[0],
    position: teeth.join('-'),
    positionColor: shades.length ? Object.fromEntries(shades.filter(([tooth]) => teeth.includes(tooth))) : null,
    porcelainTeeth: chosen('porcelainTeeth'),
    opaqueTeeth: chosen('opaqueTeeth'),
    implantChild: implantsUnder(
      teeth,
      crowns.flatMap(({ implantChild }) => implantChild),
    ),
  }
}

/** The first crown takes the teeth of the other one. */
export function join(rows: OrderedProduct[], crown: OrderedCrown, other: OrderedCrown): OrderedProduct[] {
  const teeth = inArchOrder([crown, other].flatMap(positionsOf))
  return replaceRow(
    rows.filter(({ uid }) => uid !== other.uid),
    crownOver(teeth, [crown, other]),
  )
}

/** Leaves a crown on the first of these groups, and makes a crown of its own of every other one. */
export function part(rows: OrderedProduct[], crown: OrderedCrown, groups: string[][]): OrderedProduct[] {
  const [first, ...others] = groups.filter(({ length }) => length).map((teeth) => crownOver(teeth, [crown]))
  return [...replaceRow(rows, first), ...others.map((row) => ({ ...row, uid: uuid() }))]
}

/** Takes a tooth away from a product. */
export function release(rows: OrderedProduct[], row: OrderedProduct, tooth: string): OrderedProduct[] {
  const teeth = inArchOrder(positionsOf(row))
  if (row.detailType !== 1 || teeth.length === 1) return replaceRow(rows, { ...row, position: '' })
  const index = teeth.indexOf(tooth)
  return part(rows, row, [teeth.slice(0, index), teeth.slice(index + 1)])
}

/**
 * The products as the order takes them over. One that had no teeth before may go on waiting for them, unless the
 * dentist has put more of it elsewhere. All others without teeth go.
 */
export function confirmed(
  { product, rows }: { product: OrderedProduct; rows: OrderedProduct[] },
  before: OrderedProduct[],
): OrderedProduct[] {
  const isNew = ({ uid }: OrderedProduct) => before.every((row) => row.uid !== uid)
  const isElsewhere = rows.some((row) => row.position && isNew(row) && isSameProduct(row, product))
  const waiting = before.filter(({ uid, position }) => !position && !(isElsewhere && uid === product.uid))
  return rows.flatMap((row) => (row.position ? row : (waiting.find(({ uid }) => uid === row.uid) ?? [])))
}
