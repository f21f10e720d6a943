import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { ProductSetting } from '@/domain/records/brand'
import { positionsOf } from '../positions'
import { isVeneer, isZirconia } from '../productName'
import type { CrownDraft, OrderProperty, ProductStep } from './step'

/** What stands under a crown. */
export type CrownBase = '种植' | '桩核' | '常规'

type Supports = Pick<ProductStep, 'explantData' | 'postCoreData'>

export function baseOf({ explantData, postCoreData }: Supports, row: { position: string }): CrownBase {
  const teeth = positionsOf(row)
  const isUnder = ({ position }: { position: string }) => teeth.includes(position)
  if (explantData.some(isUnder)) return '种植'
  return postCoreData.some(isUnder) ? '桩核' : '常规'
}

/** Whether a crown's product may stand on its base. What is no longer offered does not say, and stays. */
export function fitsBase(crown: Pick<CrownDraft, 'textureType' | 'enableType'>, base: CrownBase): boolean {
  const isFor = (use: number) => !crown.enableType?.length || crown.enableType.includes(use)
  if (base === '种植') return isFor(2)
  return isFor(1) && (base === '常规' || isZirconia(crown))
}

/** The partner makes no crowns beside implants and post-cores. */
export const takesPartners = ({ orderPropertyWeb, postCoreData }: ProductStep): boolean =>
  orderPropertyWeb !== '种植' && !postCoreData.length

/** The products that a crown on this base may be made of. */
export function crownProducts(
  settings: ProductSetting[],
  { tryIn }: Pick<CrownDraft, 'tryIn'>,
  base: CrownBase,
  property: OrderProperty,
): ProductSetting[] {
  const use = tryIn ? 3 : base === '种植' ? 2 : 1
  return settings.filter(({ enable, enableType, texture, products: textureType, _brandName }) => {
    if (!enable || !enableType?.includes(use)) return false
    if (base === '桩核' && !isZirconia({ textureType })) return false
    if (base !== '常规' && _brandName === PARTNER_BRAND) return false
    return property !== '仅贴面' || isVeneer({ texture, textureType })
  })
}
