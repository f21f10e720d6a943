import type { Id } from '@/utils/values'
import { path, tayuline, tenant } from './areas'
import { sendOnce } from './sendOnce'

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
  related?: number | string
  /** Its legal person without the first character, by which one proves to know the name. */
  person?: string
}

export const v1accountlistrelatedclinic = (query: { pageIndex: number; pageSize: number; pages: number }) =>
  tenant.postPage<RelatedClinic>('/v1/account/list-related-clinic', query)
export const v1accountsearchclinic = (data: { name: string }) =>
  tenant.postList<FoundClinic>('/v1/account/search-clinic', data)

async function relationsTo(clinicId: string): Promise<RelatedClinic[]> {
  const { data } = await v1accountlistrelatedclinic({ pageIndex: 1, pageSize: 1000, pages: 1 })
  return data.list.filter((one) => one.clinicId === clinicId)
}

const isGone = async (clinicId: string) => ((await relationsTo(clinicId)).length ? [] : [{ id: clinicId }])

/** Asks to join a clinic; a refused application may be followed by another one. */
export const joinOnce = (application: { clinicId: string; firstName: string }) =>
  sendOnce(`join ${application.clinicId}`, {
    look: async () =>
      (await relationsTo(application.clinicId))
        .filter(({ status }) => Number(status) !== -1)
        .map(({ clinicId }) => ({ id: clinicId })),
    send: () => tenant.post('/v1/account/relate-clinic', application),
    done: '提交关联门诊成功',
  })

/** Takes back an application that was refused. */
export const withdrawOnce = (clinicId: string) =>
  sendOnce(`withdraw ${clinicId}`, {
    look: () => isGone(clinicId),
    send: () => tenant.post(path`/v1/account/delete-relate/${clinicId}`),
    done: '删除成功',
  })

/** The account leaves the clinic, or the clinic parts with the named employee. */
export const outClinic = ({ clinicId, employeeId }: { clinicId: string; employeeId?: Id }) =>
  tenant.post(
    path`/v1/account/disassociateEmployee?clinicId=${clinicId}` + (employeeId ? path`&employeeId=${employeeId}` : ''),
  )

export const leaveOnce = (clinicId: string) =>
  sendOnce(`leave ${clinicId}`, {
    look: () => isGone(clinicId),
    send: () => outClinic({ clinicId }),
    done: '解除关联成功',
  })

/** The account's cases in the clinic, drafts included. */
export const clinicOrderNum = (clinicId: string) =>
  tayuline.get<number>(path`/order/countEmployeeOrder?clinicId=${clinicId}`)
