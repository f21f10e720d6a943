import { isWithinLimits } from '../../limits'
import { positionsOf } from '../../positions'
import { isOnePiece, isZirconia } from '../../productName'
import { type OrderedCrown, type OrderedImplant, type OrderedPostCore, type OrderedProduct, mayStandOn } from '../rows'
import { exchange, inArchOrder, join, place, placedCrown } from './changes'
import { fitsBridge } from './limits'

/** A product that is put on teeth, among all of its order. */
export interface Placing {
  product: OrderedProduct
  rows: OrderedProduct[]
  /** What may be recommended in place of others. */
  offered: OrderedProduct[]
}

/** What the dentist may decide for, and the products that the order then holds; without them it isn't possible. */
export interface Choice {
  product: OrderedProduct
  rows?: OrderedProduct[]
}

/** Two crowns of which one can stay. */
interface Alternative {
  question: string
  choices: Choice[]
}

/** Two products that cannot share a tooth. */
interface Clash {
  product: OrderedProduct
  other: OrderedProduct
  /** The products without the other one. */
  instead?: OrderedProduct[]
  /** Crowns that go with what stays. */
  recommended: Choice[]
}

export type Conflict = Alternative | Clash

export type Support = OrderedImplant | OrderedPostCore

export const carries = (support: Support, crown: OrderedCrown): boolean =>
  support.detailType === 2
    ? mayStandOn(crown, 'implant')
    : mayStandOn(crown, 'tooth') && isZirconia(crown) && !isOnePiece(support)

const supportsUnder = (rows: OrderedProduct[], position: string): Support[] =>
  rows.filter((row) => row.detailType !== 1).filter((row) => positionsOf({ position }).includes(row.position))

const without = (rows: OrderedProduct[], gone: OrderedProduct[]) => rows.filter((row) => !gone.includes(row))

/** Post-cores have marks of their own: 3 is made on them, 20 never is. */
function staysUnder(support: Support, crown: OrderedCrown): boolean {
  const { enableType = [] } = crown
  if (support.detailType === 3 && enableType.includes(20)) return false
  return carries(support, crown) || (support.detailType === 3 && enableType.includes(3))
}

/** The tooth has a crown of another product. What cannot carry the new one goes with it. */
export function newCrownInstead({ rows }: Placing, product: OrderedCrown, other: OrderedCrown): Alternative {
  const { position } = other
  const gone = supportsUnder(rows, position).filter((support) => !staysUnder(support, product))
  return {
    question: `${position}牙位产品和当前产品不同，是否设置新产品`,
    choices: [
      { product: other, rows },
      { product, rows: place(without(rows, [other, ...gone]), product, position) },
    ],
  }
}

/** Two crowns of different products are to become a bridge. */
export function oneForBridge(rows: OrderedProduct[], crowns: [OrderedCrown, OrderedCrown]): Alternative {
  const position = inArchOrder(crowns.flatMap(positionsOf)).join('-')
  const supports = supportsUnder(rows, position)
  const choiceFor = (product: OrderedCrown, other: OrderedCrown): Choice => {
    const isPossible = fitsBridge(product, position) && supports.every((support) => staysUnder(support, product))
    const renewed = placedCrown({ ...product, uid: other.uid }, other.position)
    return { product, rows: isPossible ? join(rows, product, renewed) : undefined }
  }
  const [one, other] = crowns
  return {
    question: '连冠只能使用一种产品，请选择你要保留的产品',
    choices: [choiceFor(one, other), choiceFor(other, one)],
  }
}

/** Offered crowns of the same series that are made for the place and stand on all of these. */
const crownsFor = (
  { offered }: Placing,
  { series = '' }: OrderedCrown,
  position: string,
  supports: Support[],
): OrderedCrown[] =>
  offered
    .filter((row) => row.detailType === 1)
    .filter((crown) => crown.series?.includes(series) && isWithinLimits(crown, { position }))
    .filter((crown) => supports.every((support) => carries(support, crown)))

/** A crown is put on an implant or post-core that doesn't carry it. */
export function crownOnSupport(placing: Placing, product: OrderedCrown, other: Support): Clash {
  const { rows } = placing
  const { position } = other
  return {
    product,
    other,
    instead: place(without(rows, [other]), product, position),
    recommended: crownsFor(placing, product, position, [other]).map((crown) => ({
      product: crown,
      rows: place(rows, { ...crown, uid: product.uid }, position),
    })),
  }
}

/** An implant or post-core is put under a crown that doesn't stand on it. */
export function supportUnderCrown(placing: Placing, product: Support, other: OrderedCrown, tooth: string): Clash {
  const { rows } = placing
  const supports = [product, ...supportsUnder(rows, other.position)]
  return {
    product,
    other,
    recommended: crownsFor(placing, other, other.position, supports).map((crown) => ({
      product: crown,
      rows: place(exchange(rows, other, crown), product, tooth),
    })),
  }
}
