import type { BrandProducts, CrownProduct, ImplantSystem, PostCoreProduct, Shown } from '@/domain/records/brand'
import { type Id, uuid } from '@/utils/values'
import { isVeneer } from '../productName'
import type { OrderedCrown, OrderedImplant, OrderedPostCore, OrderedProduct } from './rows'

/*
 * Rows for products of the laboratory's catalogue, still without teeth.
 */

const shownAs = ({ productPic, productLabels }: Shown): Shown => ({ productPic, productLabels })

/** A crown is designed as the clinic prefers; veneers are asked other questions. */
export function newCrown(product: CrownProduct & Shown, preferred: string): OrderedCrown {
  const { id, series, texture = '', products: textureType = '', price = 0, implantAddPrice = 0 } = product
  const { enableType, limits, cutting, hasPorcelain, hasOpaque } = product
  return {
    detailType: 1,
    uid: uuid(),
    id,
    position: '',
    ...shownAs(product),
    series,
    texture,
    textureType,
    price,
    implantAddPrice,
    enableType,
    limits,
    cutting,
    hasPorcelain: Boolean(hasPorcelain),
    porcelainTeeth: [],
    hasOpaque: Boolean(hasOpaque),
    opaqueTeeth: [],
    positionColor: null,
    specification: isVeneer({ texture, textureType }) ? '' : preferred,
    implantChild: [],
  }
}

/** A single adapted system leaves no choice. */
export const newImplant = (product: ImplantSystem & Shown): OrderedImplant => ({
  detailType: 2,
  uid: uuid(),
  id: product.id,
  position: '',
  ...shownAs(product),
  implantType: product.type ?? '',
  implantSystem: product.system ?? '',
  price: product.price ?? 0,
  hasAnalog: product.hasAnalog ?? true,
  analog: true,
  retention: '',
  edge: '',
  adapterInfo: (product.adapterInfo?.length === 1 && product.adapterInfo[0]) || {},
})

export const newPostCore = (product: PostCoreProduct & Shown): OrderedPostCore => ({
  detailType: 3,
  uid: uuid(),
  id: product.id,
  position: '',
  ...shownAs(product),
  texture: product.material ?? '',
  textureType: product.product ?? '',
  price: product.price ?? 0,
  series: product.series ?? [],
  hasPorcelain: Boolean(product.hasPorcelain),
  porcelainTeeth: [],
  positionColor: null,
  isHandle: null,
})

/** Under a tooth of a crown; its system is still to be chosen. */
export const newImplantChild = (position: string): OrderedImplant => ({
  ...newImplant({}),
  position,
  edge: '龈下0.5mm',
})

/** The product of a brand that lies in its list of this kind, if it is still offered. */
export function rowFor(
  { standards = [], implant = [], postCore = [] }: BrandProducts,
  kind: number,
  id: Id | undefined,
  preferred: string,
): OrderedProduct | undefined {
  const isAsked = (product: { id?: Id }) => String(product.id) === String(id)
  const [crown, system, post] = [standards.find(isAsked), implant.find(isAsked), postCore.find(isAsked)]
  if (kind === 1 && crown) return newCrown(crown, preferred)
  if (kind === 2 && system) return newImplant(system)
  if (kind === 3 && post) return newPostCore(post)
}
