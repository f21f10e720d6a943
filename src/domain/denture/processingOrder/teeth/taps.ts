import { isBridge, positionsOf } from '../../positions'
import { nextTooth } from '../../productStep/chart'
import { type OrderedCrown, type OrderedProduct, isSameProduct } from '../rows'
import { inArchOrder, join, part, place, release } from './changes'
import {
  type Conflict,
  type Placing,
  type Support,
  carries,
  crownOnSupport,
  newCrownInstead,
  oneForBridge,
  supportUnderCrown,
} from './conflicts'
import { bridgeText, fitsBridge, isMadeAsBridge, isMadeSingle, toothRefusal } from './limits'

/** What a tap leads to; nothing at all where it doesn't count. */
interface Outcome {
  rows?: OrderedProduct[]
  refusal?: string
  conflict?: Conflict
}

type Kind = OrderedProduct['detailType']

export const rowAt = <K extends Kind>(rows: OrderedProduct[], kind: K, tooth: string | undefined) =>
  rows.find(
    (row): row is Extract<OrderedProduct, { detailType: K }> =>
      row.detailType === kind && tooth !== undefined && positionsOf(row).includes(tooth),
  )

function tapForCrown(placing: Placing, product: OrderedCrown, tooth: string): Outcome {
  const { rows } = placing
  const crown = rowAt(rows, 1, tooth)
  if (crown && isSameProduct(crown, product)) return { rows: release(rows, crown, tooth) }

  const refusal = toothRefusal(product, tooth)
  if (refusal) return { refusal }
  if (crown && isBridge(crown) && !fitsBridge(product, crown.position)) {
    return { refusal: isMadeAsBridge(product) ? `当前产品支持${bridgeText(product)}` : '当前产品不支持连冠' }
  }
  if (crown) return { conflict: newCrownInstead(placing, product, crown) }

  const support = rowAt(rows, 2, tooth) ?? rowAt(rows, 3, tooth)
  if (support && !carries(support, product)) return { conflict: crownOnSupport(placing, product, support) }
  return { rows: place(rows, product, tooth) }
}

function tapForSupport(placing: Placing, product: Support, tooth: string): Outcome {
  const { rows } = placing
  const support = rowAt(rows, 2, tooth) ?? rowAt(rows, 3, tooth)
  if (support) return isSameProduct(support, product) ? { rows: release(rows, support, tooth) } : {}
  const crown = rowAt(rows, 1, tooth)
  if (crown && !carries(product, crown)) return { conflict: supportUnderCrown(placing, product, crown, tooth) }
  return { rows: place(rows, product, tooth) }
}

export function tapTooth(placing: Placing, tooth: string): Outcome {
  const { product } = placing
  return product.detailType === 1 ? tapForCrown(placing, product, tooth) : tapForSupport(placing, product, tooth)
}

/** Joins the crowns of a tooth and the next one, or parts them. */
export function tapLink({ product, rows }: Placing, tooth: string): Outcome {
  const crown = rowAt(rows, 1, tooth)
  const next = rowAt(rows, 1, nextTooth(tooth))
  if (!crown || !next || product.detailType !== 1) return {}
  if (crown === next) {
    const teeth = inArchOrder(positionsOf(crown))
    const end = teeth.indexOf(tooth) + 1
    return { rows: part(rows, crown, [teeth.slice(0, end), teeth.slice(end)]) }
  }
  if (!fitsBridge(product, inArchOrder([crown, next].flatMap(positionsOf)).join('-'))) {
    return { refusal: isMadeAsBridge(product) ? `此产品最多${bridgeText(product)}以内` : '此产品限制单冠' }
  }
  const [first, second] = rows.indexOf(crown) < rows.indexOf(next) ? [crown, next] : [next, crown]
  return isSameProduct(first, second)
    ? { rows: join(rows, first, second) }
    : { conflict: oneForBridge(rows, [first, second]) }
}

/** Single teeth of a crown that is made for bridges alone. */
export function forbiddenSingles({ product, rows }: Placing): string[] {
  if (product.detailType !== 1 || isMadeSingle(product)) return []
  return rows
    .filter((row) => isSameProduct(row, product) && row.position && !isBridge(row))
    .map(({ position }) => position)
}
