import type { Certification, InvoiceQualification } from '@/api/account'
import { type InvoiceAudit, invoiceAuditOf } from '@/domain/pay/invoiceAudit'
import { config } from '@/utils/config'
import { digitsOf, plainNumber } from '@/utils/digits'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

/** What the clinic types; its photos come and go unseen. */
export type QualificationForm = Omit<InvoiceQualification, 'photos'>

interface Field {
  key: keyof QualificationForm
  label: string
  most: number
  /** What a typed text is reduced to. */
  reduce: (typed: string) => string
}

const words = (typed: string) => typed.trimStart()

export const SECTIONS: { title: string; fields: Field[] }[] = [
  {
    title: '企业信息',
    fields: [
      { key: 'name', label: '单位名称', most: 100, reduce: words },
      {
        key: 'taxNo',
        label: '纳税人识别码',
        most: 20,
        reduce: (typed) =>
          plainNumber(typed)
            .replace(/[^0-9a-z]/gi, '')
            .toUpperCase()
            .slice(0, 20),
      },
      { key: 'address', label: '注册地址', most: 100, reduce: words },
      { key: 'telephone', label: '注册电话', most: 20, reduce: (typed) => words(typed).slice(0, 20) },
    ],
  },
  {
    title: '银行信息',
    fields: [
      { key: 'bank', label: '开户银行', most: 50, reduce: words },
      { key: 'account', label: '银行账户', most: 30, reduce: (typed) => digitsOf(typed, 30) },
    ],
  },
]

const FIELDS = SECTIONS.flatMap(({ fields }) => fields)

/** The form as it is sent. */
export const tidy = (form: QualificationForm) =>
  Object.fromEntries(FIELDS.map(({ key, reduce }) => [key, reduce(form[key]).trim()])) as unknown as QualificationForm

/** Says what is wrong with the first faulty field. */
export function faultOf(form: QualificationForm): string | undefined {
  const field = FIELDS.find(({ key, most }) => !form[key] || form[key].length > most)
  return field && `${form[field.key] ? '请按要求填写' : '请填写'}${field.label}`
}

interface Photo {
  path?: string
  url?: string
  base64?: string
}

/** Paths below the image host where they lie there. */
function pathOf(photo: string | Photo): string | undefined {
  const { path, url, base64 } = typeof photo === 'string' ? { url: photo } : (photo as Photo)
  return path || (url?.startsWith(config.imgUrl) ? url.slice(config.imgUrl.length) : url) || base64
}

/** What the laboratory knows of a clinic's invoices. */
interface Known extends Partial<InvoiceQualification> {
  status?: unknown
  reason?: string
  remark?: string
  /** In place of `photos`. */
  images?: unknown
}

export interface Qualification {
  form: QualificationForm
  photos: string
  status: InvoiceAudit
  reason: string
}

/** Reads what was handed in; before that, the clinic's certification tells a part of it. */
export function readQualification(certified: Partial<Certification>, state: unknown, known: Known): Qualification {
  const { photos, images, status } = known
  const told = toRecord(state)
  const reasons = [known.reason, known.remark, told?.reason, told?.auditReason, certified.invoiceAuditReason]
  return {
    form: {
      name: known.name || certified.companyName || '',
      taxNo: known.taxNo || certified.taxNo || certified.taxNumber || '',
      address: known.address || certified.registerAddress || certified.companyAddress || '',
      telephone: known.telephone || certified.registerPhone || certified.phone || certified.mobile || '',
      bank: known.bank || '',
      account: known.account || '',
    },
    photos: (photos ? photos.split(',') : Array.isArray(images) ? images : []).map(pathOf).filter(Boolean).join(','),
    status: invoiceAuditOf(isEmpty(status) ? state : status),
    reason: (reasons.find(Boolean) as string | undefined) ?? '',
  }
}

/** Leaves the first three and the last four signs of an account. */
export function maskAccount(account: string): string {
  const text = account.trim()
  if (text.length <= 7) return text
  const hidden = Array(Math.ceil((text.length - 7) / 4)).fill('****')
  return [text.slice(0, 3), ...hidden, text.slice(-4)].join(' ')
}
