/*
 * Makes the empty rows of the step and fills them with a chosen product or implant system. Each
 * function returns a new row and leaves the given one alone. A crown's product can come from a
 * setting through `withProduct` or from another crown through `withProductOf`; `withFrontTeeth`
 * reads the flags set there, so it has to come after.
 */
import type { ImplantSystem, PostCoreProduct, ProductSetting } from '@/domain/records/brand'
import { frontTeethOf, positionsOf } from '../positions'
import { needsNoPorcelain } from '../productName'
import { type DentureOffer, brandOf, defaultSpecification } from './offer'
import type { CrownDraft, ImplantDraft, PostCoreDraft } from './step'

/**
 * The empty lists are shared by all rows that spread this object, so teeth have to be changed by
 * replacing the list, never by pushing into it.
 */
const NO_PRODUCT = {
  texture: '',
  textureType: '',
  price: 0,
  implantAddPrice: 0,
  cutting: null,
  hasPorcelain: false,
  porcelainTeeth: [],
  hasOpaque: false,
  opaqueTeeth: [],
  enableType: undefined,
  limits: undefined,
  series: undefined,
  _brandName: undefined,
  _brandId: undefined,
}

/**
 * Without a maker's id `brandOf` falls back to the offer's brand or, in the own line, to the
 * laboratory. An unknown cost counts as 0.
 */
export const porcelainCostOf = (offer: DentureOffer, { _brandId }: Pick<ProductSetting, '_brandId'> = {}): number =>
  brandOf(offer, _brandId).porcelainCost ?? 0

export const newCrown = (position: string, offer: DentureOffer): CrownDraft => ({
  ...NO_PRODUCT,
  position,
  count: positionsOf({ position }).length,
  tryIn: false,
  positionColor: null,
  specification: defaultSpecification(offer),
  porcelainCost: porcelainCostOf(offer),
})

/** Shade and design requirement stay. */
export const withoutProduct = (row: CrownDraft, offer: DentureOffer): CrownDraft => ({
  ...row,
  ...NO_PRODUCT,
  porcelainCost: porcelainCostOf(offer),
})

/**
 * Follows the keys of `NO_PRODUCT`, but `withProductOf` copies by name: a key added above has to
 * be added there too.
 */
type Product = Pick<CrownDraft, Exclude<keyof typeof NO_PRODUCT, 'porcelainTeeth' | 'opaqueTeeth'>>

/** Gives a crown the product of another one. */
export function withProductOf(row: CrownDraft, other: Product): CrownDraft {
  // Position, shade, design requirement, `tryIn` and `porcelainCost` stay the row's own. Chosen
  // teeth outlive the change only if the new product has the same option: porcelain at 11 is
  // dropped once `hasPorcelain` is false.
  const { texture, textureType, price, implantAddPrice, cutting, hasPorcelain, hasOpaque } = other
  const { enableType, limits, series, _brandName, _brandId } = other
  return {
    ...row,
    texture,
    textureType,
    price,
    implantAddPrice,
    cutting,
    enableType,
    limits,
    series,
    _brandName,
    _brandId,
    hasPorcelain,
    porcelainTeeth: hasPorcelain ? row.porcelainTeeth : [],
    hasOpaque,
    opaqueTeeth: hasOpaque ? row.opaqueTeeth : [],
  }
}

export const withProduct = (row: CrownDraft, product: ProductSetting): CrownDraft =>
  withProductOf(row, {
    ...product,
    texture: product.texture ?? '',
    textureType: product.products ?? '',
    price: product.price ?? 0,
    implantAddPrice: product.implantAddPrice ?? 0,
    cutting: product.cutting ?? null,
    hasPorcelain: Boolean(product.hasPorcelain),
    hasOpaque: Boolean(product.hasOpaque),
  })

/** Front teeth get porcelain, and on implants are masked, unless the dentist has chosen teeth already. */
export function withFrontTeeth(row: CrownDraft): CrownDraft {
  // An empty list counts as not chosen yet, so front teeth that were all taken away return if this
  // runs again. A list with just 12 stays as it is.
  const { hasPorcelain, porcelainTeeth, hasOpaque, opaqueTeeth, enableType } = row
  const front = frontTeethOf(row)
  return {
    ...row,
    porcelainTeeth: hasPorcelain && !porcelainTeeth.length && !needsNoPorcelain(row) ? front : porcelainTeeth,
    opaqueTeeth: hasOpaque && !opaqueTeeth.length && enableType?.includes(2) ? front : opaqueTeeth,
  }
}

/**
 * While `implantSystem` is empty, `totalPrice` leaves the implant out.
 */
export const newImplant = (position: string, offer: DentureOffer): ImplantDraft => ({
  position,
  count: 1,
  activeTab: null,
  implantSystem: '',
  implantType: '',
  hasAnalog: true,
  analog: false,
  analogPrice: 0,
  grindCost: brandOf(offer).grindCost ?? 0,
  price: 0,
  retention: '',
  edge: '龈下0.5mm',
  adapterInfo: {},
})

/**
 * `analogPrice` keeps the price in any case, `price` only if there is an analog: 120 gives 120 and
 * 120 with one, 120 and null without.
 */
export function withSystem(row: ImplantDraft, { type, system, hasAnalog, price }: ImplantSystem): ImplantDraft {
  return {
    ...row,
    activeTab: '1',
    implantType: type ?? '',
    implantSystem: system ?? '',
    hasAnalog: Boolean(hasAnalog),
    analog: Boolean(hasAnalog),
    analogPrice: price ?? null,
    price: hasAnalog ? (price ?? null) : null,
  }
}

export const newPostCore = (position: string, offer: DentureOffer): PostCoreDraft => ({
  position,
  count: 1,
  texture: '',
  textureType: '',
  positionColor: null,
  price: 0,
  hasPorcelain: false,
  porcelainTeeth: [],
  porcelainCost: porcelainCostOf(offer),
  isHandle: null,
  specification: '',
})

/**
 * `porcelainTeeth`, `isHandle` and `specification` still belong to the old product afterwards;
 * `changePostCore` with "texture" settles them.
 */
export const withPostCoreProduct = (
  row: PostCoreDraft,
  { material, product, price, hasPorcelain }: PostCoreProduct,
): PostCoreDraft => ({
  ...row,
  texture: material ?? '',
  textureType: product ?? '',
  price: price ?? 0,
  hasPorcelain: Boolean(hasPorcelain),
})
