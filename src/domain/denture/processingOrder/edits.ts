import type { Shades } from '@/domain/records/requirement'
import { positionsOf } from '../positions'
import { isVeneer } from '../productName'
import type { OrderedCrown, OrderedProduct } from './rows'

/*
 * What a dentist changes of the products. Each rule takes them all and gives the next ones.
 */

export const replaceRow = (rows: OrderedProduct[], row: OrderedProduct): OrderedProduct[] =>
  rows.map((one) => (one.uid === row.uid ? row : one))

/** Gives one tooth of a crown porcelain, or a masked ground, or takes it away. */
export function toggleTooth(row: OrderedCrown, list: 'porcelainTeeth' | 'opaqueTeeth', tooth: string): OrderedCrown {
  const teeth = row[list]
  return { ...row, [list]: teeth.includes(tooth) ? teeth.filter((one) => one !== tooth) : [...teeth, tooth] }
}

const shadesOf = (row: OrderedProduct, shade: string): Shades =>
  Object.fromEntries(positionsOf(row).map((tooth) => [tooth, shade]))

/** One shade for all teeth of the order. */
export const shadeAll = (rows: OrderedProduct[], shade: string): OrderedProduct[] =>
  rows.map((row) => (row.detailType === 2 || !row.position ? row : { ...row, positionColor: shadesOf(row, shade) }))

/** Crowns that have no design requirement yet take that of another one. Veneers are asked other questions. */
export const designAll = (rows: OrderedProduct[], model: OrderedCrown): OrderedProduct[] =>
  replaceRow(rows, model).map((row) => {
    const takes = row.detailType === 1 && row.position && !row.specification && isVeneer(row) === isVeneer(model)
    return takes ? { ...row, specification: model.specification } : row
  })
