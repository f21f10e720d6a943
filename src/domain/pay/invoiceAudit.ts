import { isEmpty } from '@/utils/values'

/** How far the laboratory has come with what a clinic has to prove for special VAT invoices. */
export const INVOICE_AUDIT = { none: -1, waiting: 0, approved: 1, refused: 2 } as const

export type InvoiceAudit = (typeof INVOICE_AUDIT)[keyof typeof INVOICE_AUDIT]

/** The status comes by itself or in a record. */
export function invoiceAuditOf(answer: unknown): InvoiceAudit {
  const status = answer !== null && typeof answer === 'object' && 'status' in answer ? answer.status : answer
  const known = Object.values(INVOICE_AUDIT).find((one) => one === Number(status))
  return isEmpty(status) || known === undefined ? INVOICE_AUDIT.none : known
}
