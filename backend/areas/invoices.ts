import { randomBytes } from 'node:crypto'
import type { InvoiceQualification } from '@/api/account'
import { remarkInvoiceTypeLabel } from '@/domain/pay/invoiceType'
import { yuanText } from '@/utils/money'
import { type Backend, defineArea, refuse } from '../area'
import { storeFile } from '../core/files'
import { type Sheet, ownSheet } from '../core/sheets'
import { samplePdf } from '../samples/document'

/** The clinic's qualification for special VAT invoices. */
interface InvoiceAuth extends InvoiceQualification {
  clinicId: string
  /** 0 waits, 1 approved, 2 refused. */
  status: 0 | 1 | 2
  reason: string
}

declare module '../area' {
  interface State {
    invoiceAuths: InvoiceAuth[]
    /** Pay sheet → path of its invoice. */
    invoiceFiles: Map<number, string>
  }
  interface Lab {
    decideInvoiceAuth(clinicId: string, approved: boolean): void
  }
}

const waiting = 0

/** Path of the invoice, which is written once the payment has come in. */
export function invoiceOf(backend: Backend, { payInfoId, clinicId, paid, choice }: Sheet): string | undefined {
  const { invoiceFiles, clinics } = backend.state
  if (!paid?.sums.invoice || !choice.invoicing) return undefined
  if (!invoiceFiles.has(payInfoId)) {
    const path = `upload/invoice/${randomBytes(8).toString('hex')}.pdf`
    const lines = [
      remarkInvoiceTypeLabel(choice.invoiceType),
      `购买方：${clinics.find((clinic) => clinic.clinicId === clinicId)?.clinicName}`,
      `金额：${yuanText(paid.sums.payable)}元`,
      `开票日期：${paid.time.slice(0, 10)}`,
    ]
    storeFile(backend, path, samplePdf(...lines))
    invoiceFiles.set(payInfoId, path)
  }
  return invoiceFiles.get(payInfoId)
}

export const invoices = defineArea({
  seed: () => ({ invoiceAuths: [], invoiceFiles: new Map() }),

  handlers: {
    'POST /tenant-api/invoiceAuth/authStatus': ({ state, clinic }) => {
      const found = state.invoiceAuths.find(({ clinicId }) => clinicId === clinic.clinicId)
      return found ? { status: found.status, reason: found.reason } : null
    },

    'POST /tenant-api/invoiceAuth/authInfo': ({ state, clinic }) =>
      state.invoiceAuths.find(({ clinicId }) => clinicId === clinic.clinicId) ?? null,

    'POST /tenant-api/invoiceAuth/submit': ({ state, clinic, body }) => {
      const { name, taxNo, address, telephone, bank, account, photos = '' } = body
      const earlier = state.invoiceAuths.find(({ clinicId }) => clinicId === clinic.clinicId)
      if (earlier && earlier.status !== 2) refuse('专票资质已提交，请勿重复提交')
      if (![name, taxNo, address, telephone, bank, account].every(Boolean)) refuse('请完善专票资质信息')
      state.invoiceAuths = [
        ...state.invoiceAuths.filter((one) => one !== earlier),
        { clinicId: clinic.clinicId, name, taxNo, address, telephone, bank, account, photos, status: 0, reason: '' },
      ]
      return null
    },

    'POST /tayuline-api/order-pay-info/invoiceDetail': (ask) => {
      const sheet = ownSheet(ask, ask.body.payId)
      const path = invoiceOf(ask.backend, sheet)
      return path ? [{ url: `${ask.origin}/files/${path}`, crateTime: sheet.paid!.time }] : []
    },
  },

  lab: (backend) => ({
    decideInvoiceAuth(clinicId, approved) {
      const found = backend.state.invoiceAuths.find((one) => one.clinicId === clinicId && one.status === waiting)
      if (!found) refuse('没有待审核的专票资质')
      Object.assign(found, approved ? { status: 1, reason: '' } : { status: 2, reason: '税号与单位名称不一致' })
    },
  }),

  desk: ({ state }) =>
    state.invoiceAuths
      .filter(({ status }) => status === waiting)
      .map(({ clinicId, name }) => ({
        title: '专票资质',
        text: name,
        buttons: [
          { label: '批准', action: 'decideInvoiceAuth', args: [clinicId, true] },
          { label: '拒绝', action: 'decideInvoiceAuth', args: [clinicId, false] },
        ],
      })),
})
