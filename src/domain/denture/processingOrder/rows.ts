import type { CrownDraft, ImplantDraft, PostCoreDraft } from '@/domain/denture/productStep/step'
import type { Shown } from '@/domain/records/brand'
import type { Id } from '@/utils/values'
import { positionsOf } from '../positions'

/** A product of a processing order, where the product is chosen first and then its teeth. */
interface Ordered extends Shown {
  /** The same product may be ordered more than once. */
  uid: string
  id?: Id
  /** One tooth, or those of a bridge joined by "-"; empty until they are chosen. */
  position: string
}

export interface OrderedCrown
  extends Ordered, Omit<CrownDraft, 'count' | 'tryIn' | 'porcelainCost' | '_brandName' | '_brandId'> {
  detailType: 1
  /** The implants that carry it, one for each tooth that has one. */
  implantChild: OrderedImplant[]
}

/** An abutment by itself, or under a crown. Until its system is chosen, `implantSystem` is empty. */
export interface OrderedImplant
  extends Ordered, Omit<ImplantDraft, 'count' | 'activeTab' | 'analogPrice' | 'grindCost'> {
  detailType: 2
}

export interface OrderedPostCore extends Ordered, Omit<PostCoreDraft, 'count' | 'porcelainCost' | 'specification'> {
  detailType: 3
  series: string[]
}

export type OrderedProduct = OrderedCrown | OrderedImplant | OrderedPostCore

/** What a product may stand on, in its `enableType`. */
export const mayStandOn = (crown: Pick<OrderedCrown, 'enableType'>, base: 'tooth' | 'implant'): boolean =>
  crown.enableType?.includes(base === 'tooth' ? 1 : 2) ?? false

/** The teeth of a crown with an implant or a post-core that is ordered by itself. They need no other implant. */
export const teethOnSupport = (crown: OrderedCrown, rows: OrderedProduct[]): string[] =>
  positionsOf(crown).filter((tooth) => rows.some((row) => row.detailType !== 1 && row.position === tooth))

/** Its material or kind, then its name. */
export const namesOf = (row: OrderedProduct): [type: string, name: string] =>
  row.detailType === 2 ? [row.implantType, row.implantSystem] : [row.texture, row.textureType]

export function titleOf(row: OrderedProduct): string {
  const [type, name] = namesOf(row)
  return `${type}（${name}）`
}

/** Whether two rows stand for the same product. */
export const isSameProduct = (one: OrderedProduct, other: OrderedProduct): boolean =>
  one.detailType === other.detailType && namesOf(one).join() === namesOf(other).join()

/** Two series may have products of one name, at prices of their own. */
export const isSameOffer = (one: OrderedProduct, other: OrderedProduct): boolean =>
  isSameProduct(one, other) && String(one.id) === String(other.id)
