import { isEmpty } from '@/utils/values'
import { PARTNER_BRAND } from './partnerBrand'

/** Brand and series of a case in one word; the partner's brand has no series worth telling. */
export function caseProduct({ brandName, brandSerie }: { brandName?: string; brandSerie?: string }): string {
  if (isEmpty(brandName)) return ''
  return isEmpty(brandSerie) || brandName === PARTNER_BRAND ? brandName : `${brandName}-${brandSerie}`
}
