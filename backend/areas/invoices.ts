import { defineArea } from '../area'

/** The clinic's qualification for special VAT invoices. */
export interface InvoiceAuth {
  clinicId: string
  name: string
  taxNo: string
  bank: string
  account: string
  photos: string[]
  /** 0 waits, 1 approved, 2 refused. */
  status: 0 | 1 | 2
  reason: string
}

declare module '../area' {
  interface State {
    invoiceAuths: InvoiceAuth[]
  }
}

export const invoices = defineArea({
  seed: () => ({ invoiceAuths: [] }),
})
