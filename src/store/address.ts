import { defineStore } from 'pinia'
import type { MailingEntry } from '@/domain/models/parcel'

export const useAddressStore = defineStore('address', {
  state: () => ({
    /** Cases whose models can be mailed now: those that wait for it, and what the dentist has added. */
    checkboxValue1: [] as MailingEntry[],
    purchasedproduct: {} as Record<string, unknown>,
  }),
  actions: {
    mailinGmodel(cases: MailingEntry[]) {
      this.checkboxValue1 = cases
    },
    purchaseContent(product: Record<string, unknown>) {
      this.purchasedproduct = product
    },
  },
})
