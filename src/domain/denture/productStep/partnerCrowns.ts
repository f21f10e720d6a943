/*
 * Finds the crowns of the partner's brand and empties them of their product, while the rows stay
 * in `tableData` with shade and design requirement. Try-ins in `tryTableData` are not looked at.
 */
import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import { withCrowns } from './chartRows'
import type { DentureOffer } from './offer'
import { withoutProduct } from './rows'
import type { CrownDraft, ProductStep } from './step'

const isOfPartner = ({ _brandName }: CrownDraft) => _brandName === PARTNER_BRAND

export const hasPartnerCrown = ({ tableData }: ProductStep): boolean => tableData.some(isOfPartner)

/** The partner's crowns stand on no post-cores and no implants. */
export const clearBoutiqueProducts = (step: ProductStep, offer: DentureOffer): ProductStep =>
  withCrowns(
    step,
    step.tableData.map((row) => (isOfPartner(row) ? withoutProduct(row, offer) : row)),
  )
