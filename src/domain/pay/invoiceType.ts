import { isEmpty } from '@/utils/values'

/** Codes and names stand side by side; what is unknown is a special invoice. */
export function remarkInvoiceTypeLabel(type: unknown): string {
  return isEmpty(type) || Number(type) === 0 || type === 'ordinary' ? '电子普通发票' : '增值税专用发票'
}
