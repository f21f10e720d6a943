import type { Id } from '@/utils/values'
import { path, tayuline, tenant } from './areas'
import type { Page } from './lists'

interface Place {
  clinicId: string
  clinicName: string
  province?: string
  city?: string
  district?: string
  relatedTime?: string
}

/** A clinic that the account belongs to, or has asked to join. */
export interface RelatedClinic extends Place {
  /** 0 in review, 1 approved, -1 refused. */
  status: number | string
}

export interface FoundClinic extends Place {
  /** As `status`; empty for a clinic that the account has nothing to do with. */
  related?: number | string | null
  /** Its legal person without the first character, by which one proves to know the name. */
  person?: string
}

export const v1accountlistrelatedclinic = (query: { pageIndex: number; pageSize: number; pages: number }) =>
  tenant.post<Page<RelatedClinic>>('/v1/account/list-related-clinic', query)
export const v1accountsearchclinic = (data: { name: string }) =>
  tenant.post<FoundClinic[]>('/v1/account/search-clinic', data)
export const v1accountrelateclinic = (data: { clinicId: string; firstName: string }) =>
  tenant.post('/v1/account/relate-clinic', data)

/** Takes back an application that was refused. */
export const delClinic = ({ clinicId }: { clinicId: string }) =>
  tenant.post(path`/v1/account/delete-relate/${clinicId}`)

/** The account leaves the clinic, or the clinic parts with the named employee. */
export const outClinic = ({ clinicId, employeeId }: { clinicId: string; employeeId?: Id }) =>
  tenant.post(
    path`/v1/account/disassociateEmployee?clinicId=${clinicId}` + (employeeId ? path`&employeeId=${employeeId}` : ''),
  )

/** The account's cases in the clinic, drafts included. */
export const clinicOrderNum = (clinicId: string) =>
  tayuline.get<number>(path`/order/countEmployeeOrder?clinicId=${clinicId}`)
