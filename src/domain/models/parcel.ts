import { PARTNER_BRAND } from '@/domain/order/partnerBrand'
import type { Id } from '@/utils/values'

/** A case whose models can be mailed. */
export interface MailingEntry {
  /** Tells entries apart, also those without a case. */
  uuid: string
  /** Only of a case whose models wait to be mailed; what the dentist has added has none. */
  id?: Id
  /** None when only a name was typed. */
  orderId?: string
  orderType: number
  patientName?: string
  gender?: number
  birthday?: string
  thirtyBrand?: boolean
  brandName?: string
  brandSerie?: string
}

type Made = Pick<MailingEntry, 'thirtyBrand' | 'brandName' | 'brandSerie'>

/** Every series of the partner has a plant of its own, everything else goes to the laboratory's. */
const plantOf = ({ thirtyBrand, brandName, brandSerie = '' }: Made): string =>
  thirtyBrand || brandName === PARTNER_BRAND ? `${PARTNER_BRAND} ${brandSerie}` : ''

/** Models of two plants cannot travel in one parcel. */
export const travelTogether = (one: Made, other: Made): boolean => plantOf(one) === plantOf(other)

/** The entry by whose plant the parcel goes: the first that was added by hand, else the first ticked one. */
export function leadingEntry(entries: MailingEntry[], ticked: string[]): MailingEntry | undefined {
  return entries.find(({ id }) => !id) ?? ticked.flatMap((uuid) => entries.find((one) => one.uuid === uuid) ?? [])[0]
}

/** What a parcel holds of a case; one that does not exist yet has a name and a kind only. */
export interface MailedCase {
  orderId?: string
  name?: string
  orderType?: number
}

export const isSameCase = (one: MailedCase, other: MailedCase): boolean =>
  one.orderId || other.orderId
    ? one.orderId === other.orderId
    : one.name === other.name && one.orderType === other.orderType
