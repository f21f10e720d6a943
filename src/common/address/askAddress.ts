import type { usePage } from '@/host'
import type { Address } from '@/api/address'
import type { PickUpReminder } from '@/api/patient'

/** An address of the address book; for flows that mail models, with those that wait there for a courier. */
export interface ChosenAddress extends Address {
  collect?: PickUpReminder
}

/** Has the user choose an address for the page; `type` tells the address book what for. */
export const askAddress = (page: Pick<ReturnType<typeof usePage>, 'ask'>, type?: string) =>
  page.ask<ChosenAddress>('/components/selectaddress/selectaddress', { type })
