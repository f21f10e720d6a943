import { defineStore } from 'pinia'
import type { Address } from '@/api/address'
import type { MailingEntry } from '@/domain/models/parcel'

/** An address with the page that asked for it and whether a model pick-up reminder is due. */
export interface ChosenAddress extends Partial<Address> {
  backType?: string
  collect?: unknown
}

export const useAddressStore = defineStore('address', {
  state: () => ({
    /** Cases whose models can be mailed now: those that wait for it, and what the dentist has added. */
    checkboxValue1: [] as MailingEntry[],
    addressposition: {} as ChosenAddress,
    /** For the receipt at the end of a treatment. */
    overTreatAddress: {} as ChosenAddress,
    /** `type` of the last choice. */
    addressType: '',
    purchasedproduct: {} as Record<string, unknown>,
  }),
  actions: {
    /** An empty record clears both addresses. */
    selectAddress(address: ChosenAddress) {
      if (!Object.keys(address).length) {
        this.addressposition = address
        this.overTreatAddress = address
      } else if (address.backType === 'overTreatReceive') {
        this.overTreatAddress = address
      } else {
        this.addressposition = address
      }
    },
    mailinGmodel(cases: MailingEntry[]) {
      this.checkboxValue1 = cases
    },
    updateAddressType(type: string) {
      this.addressType = type
    },
    purchaseContent(product: Record<string, unknown>) {
      this.purchasedproduct = product
    },
  },
})
