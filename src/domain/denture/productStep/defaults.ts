import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { ProductSetting } from '@/domain/records/brand'
import { isWithinLimits } from '../limits'
import { onlyAdapter } from './adapters'
import { type CrownBase, baseOf } from './fits'
import type { DentureOffer } from './offer'
import {
  newCrown,
  newImplant,
  newPostCore,
  porcelainCostOf,
  withFrontTeeth,
  withPostCoreProduct,
  withProduct,
  withSystem,
} from './rows'
import type { CrownDraft, ImplantDraft, OrderProperty, PostCoreDraft, ProductStep } from './step'

/*
 * New rows start with what the clinic usually takes, as long as the laboratory offers it.
 */

const offered = <Product extends { enable?: boolean }>(
  products: Product[],
  usual: string | undefined,
  nameOf: (product: Product) => string,
) => products.find((product) => product.enable && nameOf(product) === usual)

const USUAL_ON = { 种植: 'type6', 桩核: 'type5', 常规: 'type1' } as const

/** Under which key of `defaultProduct` the usual product of such a crown stands. */
export const usualType = (base: CrownBase, property: OrderProperty) =>
  base === '常规' && property === '仅贴面' ? 'type4' : USUAL_ON[base]

/** A partner's case takes no products of the laboratory's own line. */
const isPartnerCase = ({ tableData }: ProductStep, { brand, isTayu }: DentureOffer) =>
  isTayu && [brand.brandName, ...tableData.map(({ _brandName }) => _brandName)].includes(PARTNER_BRAND)

function usualProduct(step: ProductStep, base: CrownBase, offer: DentureOffer): ProductSetting | undefined {
  if (base === '常规' && isPartnerCase(step, offer)) return undefined
  const usual = offer.defaultProduct[usualType(base, step.orderPropertyWeb)]
  return offered(offer.seriesSettings, usual, ({ texture, products }) => `${texture};${products}`)
}

export function withUsualProduct(row: CrownDraft, step: ProductStep, offer: DentureOffer): CrownDraft {
  const base = baseOf(step, row)
  const product = usualProduct(step, base, offer)
  if (!product || !isWithinLimits(product, row)) return row
  const crown = withFrontTeeth(withProduct(row, product))
  const opaqueTeeth = base === '桩核' ? [] : crown.opaqueTeeth
  return { ...crown, opaqueTeeth, porcelainCost: porcelainCostOf(offer, product) }
}

export function usualCrown(position: string, step: ProductStep, offer: DentureOffer): CrownDraft {
  const row = newCrown(position, offer)
  return withUsualProduct(step.orderPropertyWeb === '仅贴面' ? { ...row, specification: null } : row, step, offer)
}

export function usualImplant(position: string, offer: DentureOffer): ImplantDraft {
  const row = newImplant(position, offer)
  const system = offered(offer.implant, offer.defaultProduct.type2, ({ system, type }) => `${system};${type}`)
  if (!system) return row
  const implant = withSystem(row, system)
  return { ...implant, adapterInfo: onlyAdapter(implant, offer) ?? {} }
}

export function usualPostCore(position: string, offer: DentureOffer): PostCoreDraft {
  const row = newPostCore(position, offer)
  const product = offered(
    offer.postCore,
    offer.defaultProduct.type3,
    ({ material, product }) => `${material};${product}`,
  )
  return product ? withPostCoreProduct(row, product) : row
}
