import type { ImplantAdapter } from '@/domain/records/requirement'
import type { DentureOffer } from './offer'
import type { ImplantDraft } from './step'

/** The adapted systems that there are for an implant. */
export const adaptersOf = (
  { implantType, implantSystem }: Pick<ImplantDraft, 'implantType' | 'implantSystem'>,
  { implant }: DentureOffer,
): ImplantAdapter[] =>
  implant.find(({ type, system }) => type === implantType && system === implantSystem)?.adapterInfo ?? []

/** A single one leaves no choice. */
export function onlyAdapter(row: ImplantDraft, offer: DentureOffer): ImplantAdapter | undefined {
  const adapters = adaptersOf(row, offer)
  return adapters.length === 1 ? adapters[0] : undefined
}

export const isSameSystem = (one: ImplantDraft, other: ImplantDraft): boolean =>
  one.implantSystem === other.implantSystem && one.implantType === other.implantType
