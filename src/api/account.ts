import { INVOICE_AUDIT, invoiceAuditOf } from '@/domain/pay/invoiceAudit'
import { sharedAnswer } from '@/utils/sharedAnswer'
import { tenant } from './areas'
import { sendOnce } from './sendOnce'

export interface Account {
  userId?: string
  phone?: string
  employeeName?: string
  nickName?: string
  avatar?: string
  /** 0 male, 1 female; none where it was not given. */
  gender?: number
  birthDay?: string
  /** Runs the clinic. */
  admin?: boolean
  /** -1: no certified clinic. */
  userAuth?: number
  /** 1: may pay so. */
  balancePay?: number
  quotaPay?: number
  /** New products in the shop. */
  productNew?: boolean | number
  tayuProtocolConfirm?: boolean | number
}

export const accountinfo = sharedAnswer(() => tenant.post<Account>('/account/info'))
export const accountupdateinfo = (account: Account) => tenant.post('/account/update-info', account)

export const changePwd = ({ oldPasswd, newPasswd }: { oldPasswd: string; newPasswd: string }) =>
  tenant.post('/account/change-passwd', { oldPasswd, newPasswd })

export const tayuProductNewConfirm = () => tenant.post('/account/tayuProductNewConfirm')

/** How far a clinic's certification has come. */
export interface Certification {
  companyName: string
  /** Addresses of the stored pictures. */
  permitLicense?: string
  businessLicense?: string
  /** 0 in review, 1 approved, 2 refused. */
  authStatus?: number
  /** Why it was refused. */
  result?: string
  licenceExpDate?: string | number
  userId?: string
  /** For invoices; some records use the second name. */
  taxNo?: string
  taxNumber?: string
  registerAddress?: string
  companyAddress?: string
  registerPhone?: string
  phone?: string
  mobile?: string
  invoiceAuditStatus?: number
  invoiceAuditReason?: string
}

export interface CertificationForm extends Partial<Omit<Certification, 'authStatus'>> {
  type: 1
  authStatus?: number | ''
  permitLicenseBase64?: string
  businessLicenseBase64?: string
}

/** Only the first one counts. */
export const v1orgauthinfo = () => tenant.postList<Certification>('/v1/org-auth-info')

/** Hands the clinic's name and licences in. */
export const certifyOnce = (form: CertificationForm) =>
  sendOnce('certification', {
    // The rest is the record as the laboratory last had it.
    wish: [form.companyName, form.permitLicenseBase64, form.businessLicenseBase64],
    look: async () =>
      (await v1orgauthinfo()).data.filter(({ authStatus }) => authStatus === 0).map(() => ({ id: 'in review' })),
    send: () => tenant.post('/v1/single-auth?companyId=', form),
    done: '提交成功',
  })

/** 0 in review, 1 approved, 2 refused. */
interface InvoiceStatus {
  status?: number
  reason?: string
  auditReason?: string
}

/** What the clinic has to prove for special VAT invoices. */
export interface InvoiceQualification {
  name: string
  taxNo: string
  address: string
  telephone: string
  bank: string
  account: string
  /** Joined by ",". */
  photos: string
}

export const invoiceAuthStatus = () => tenant.post<InvoiceStatus | number | undefined>('/invoiceAuth/authStatus')

/** Empty as long as nothing was handed in. */
export const invoiceAuthInfo = () =>
  tenant.postRecord<
    InvoiceQualification &
      InvoiceStatus & { images?: (string | { path?: string; url?: string; base64?: string })[]; remark?: string }
  >('/invoiceAuth/authInfo')

export const qualifyOnce = (data: InvoiceQualification) =>
  sendOnce('invoice qualification', {
    wish: data,
    async look() {
      const isWaiting = invoiceAuditOf((await invoiceAuthStatus()).data) === INVOICE_AUDIT.waiting
      return isWaiting ? [{ id: 'in review' }] : []
    },
    send: () => tenant.post('/invoiceAuth/submit', data),
    isFinal: true,
    done: '提交成功',
  })
