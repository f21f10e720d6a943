import { displayAddress, fileInfo, fileToBase64, isLocalFile } from '@/host'
import type { Certification, CertificationForm } from '@/api/account'
import { labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

export const PICTURES = [
  { key: 'permitLicense', label: '医疗机构许可证', example: 'medicalqueicon.png' },
  { key: 'businessLicense', label: '营业执照许可证', example: 'business.png' },
] as const

/** Pictures by their address, or by the local path of one that was just picked. */
export type ClinicForm = Record<'companyName' | (typeof PICTURES)[number]['key'], string>

export const readForm = (record?: Certification): ClinicForm => ({
  companyName: record?.companyName ?? '',
  permitLicense: record?.permitLicense ?? '',
  businessLicense: record?.businessLicense ?? '',
})

/** What was entered before a reload. Of its pictures only those count that were picked or removed. */
export function restoreForm(entered: ClinicForm, record?: Certification): ClinicForm {
  const form = { ...entered }
  for (const { key } of PICTURES) {
    const isOwn = !form[key] || (isLocalFile(form[key]) && displayAddress(form[key]))
    if (!isOwn) form[key] = readForm(record)[key]
  }
  return form
}

/** What the user must still do before anything can be sent, or nothing. */
export function faultOf(form: ClinicForm, record?: Certification): string | undefined {
  const stored = readForm(record)
  if (record && Object.entries(form).every(([key, value]) => value === stored[key as keyof ClinicForm])) {
    return '数据未修改'
  }
  if (!form.companyName) return '请先输入门诊名称'
}

/** A picture that stays is left out, one that was removed is sent empty. */
export async function toSend(form: ClinicForm, record?: Certification): Promise<CertificationForm> {
  const sent: CertificationForm = { authStatus: '', userId: '', ...record, companyName: form.companyName, type: 1 }
  for (const { key } of PICTURES) {
    const path = form[key]
    delete sent[key]
    if (record && path === readForm(record)[key]) continue
    sent[key] = path && fileInfo(path).name
    sent[`${key}Base64`] = path && (await fileToBase64(path))
  }
  return sent
}

interface Review {
  /** In a word, for whoever can do nothing about it. */
  state: string
  text: string
  /** Why it was refused. */
  reason?: string
  isWaiting?: boolean
}

/** What the clinic must know of its certification; nothing when all is well. */
export function reviewOf({ authStatus, result, licenceExpDate }: Partial<Certification>): Review | undefined {
  if (authStatus === 0) return { state: '审核中', text: '机构资质审核中', isWaiting: true }
  if (authStatus === 2) {
    return { state: '审核不通过', text: '机构资质审核不通过，请重新提交或联系客服', reason: result }
  }
  const isOver = isEmpty(licenceExpDate) || Number(labTime().format('YYYYMMDD')) > Number(licenceExpDate)
  if (isOver) return { state: '许可证已过期', text: '医疗机构许可证已过期，请尽快完成更新，以免耽误您的正常使用。' }
}
