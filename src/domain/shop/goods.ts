import { type Id, isEmpty } from '@/utils/values'

/** A service that goes with goods. */
export interface Service {
  makeName?: string
  /** In yuan: of each piece when `chargeType` is 0, else of the whole line. */
  amount: number
  chargeType?: number
  /** The fewest pieces that it can be ordered with. */
  doorsill?: number
}

export interface OfferedService extends Service {
  id: Id
  /** Always goes with them. */
  isActive?: boolean | number
}

interface Stocked {
  usableStock: number
  /** `maxOrderNum` counts. */
  isRestriction?: boolean | number
  maxOrderNum?: number
}

/** Other goods that are offered together with a specification. Pictures are paths. */
export interface MatchingGoods extends Stocked {
  matchId: Id
  productId: Id
  specId: Id
  productName: string
  specCode?: string
  memberPrice: number
  image?: string
  productMakes?: OfferedService[]
}

export interface Spec extends Stocked {
  id: Id
  /** As it is shown. */
  specCode?: string
  images?: string[]
  videos?: string[]
  /** In yuan. */
  memberPrice: number
  marketPrice?: number
  /** The most services that may be chosen. */
  makeNum?: number
  productMakes?: OfferedService[]
  productMatchs?: MatchingGoods[]
}

export interface GoodsRecord {
  productName: string
  images?: string[]
  videos?: string[]
  tags?: string[]
  /** HTML. */
  content?: string
  specProperty?: { specId: Id; specPropertyVOList?: GoodsParameter[] }[]
  productMatchs?: RecommendedGoods[]
  productSpecs?: Spec[]
}

interface GoodsParameter {
  parameterName: string
  /** "0" a text, "1" a picture's address. */
  parameterType: string
  parameterValue: string
}

export interface RecommendedGoods {
  matchId: Id
  productId: Id
  productName: string
  image?: string
  memberPrice?: number
  marketPrice?: number
}

/** How many can be ordered at once. */
export const mostOf = ({ usableStock, isRestriction, maxOrderNum }: Stocked): number =>
  Math.max(0, isRestriction ? Math.min(maxOrderNum ?? 0, usableStock) : usableStock)

/** The limit as a badge tells it. */
export const limitOf = ({ isRestriction, maxOrderNum }: Stocked): number =>
  isRestriction && !isEmpty(maxOrderNum) ? Number(maxOrderNum) : 0
