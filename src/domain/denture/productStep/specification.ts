import { preferencesValue } from '@/domain/preferences/dentureDesign'
import { isVeneer } from '../productName'
import { type DentureOffer, defaultSpecification } from './offer'
import type { CrownDraft, ProductStep } from './step'

const CROWN_WORDS = Object.values(preferencesValue).map((preference) => preference!.label)

/** Crowns and veneers are designed by different questions; what was answered for the other kind goes. */
export function fittingSpecification(
  row: CrownDraft,
  { orderPropertyWeb }: Pick<ProductStep, 'orderPropertyWeb'>,
  offer: DentureOffer,
): string | null {
  const { specification } = row
  const isForCrown = CROWN_WORDS.some((word) => specification?.includes(word))
  if (isVeneer(row) || orderPropertyWeb === '仅贴面') return isForCrown ? '' : specification
  return isForCrown ? specification : defaultSpecification(offer)
}
