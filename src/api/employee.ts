import { AUDIT, isWaiting } from '@/domain/applicants'
import type { PaySetting } from '@/domain/pay/records'
import { type Id, isEmpty } from '@/utils/values'
import { admin, path, tayuline, tenant } from './areas'
import { type PageQuery, WHOLE_LIST } from './lists'
import { outClinic } from './relatedClinic'
import { sendOnce } from './sendOnce'

export interface EmployeeQuery extends PageQuery {
  keyWord: string
  postIds: Id[] | null
  workStatus: number | null
  isQuota: number | null
  isBalance: number | null
}

/** A person's job in a clinic. */
export interface EmployeePost {
  clinicId: string
  clinicName: string
  postId: Id | null
  postName: string
  postGroupId: Id | null
  postGroupName: string
}

/** Rights are 0 or 1. */
export interface EmployeeForm {
  userId: string | null
  employeeId: Id | null
  name: string
  gender: number | null
  birthday: string | null
  mobilePhone: string
  type: string
  workType: number | null
  /** 0 on trial, 1 employed, 2 has left. */
  workStatus: number | null
  entryDate: string | null
  contractSigningDate: string | null
  identity: string | null
  education: string | null
  graduatedSchool: string | null
  leaveTime: string | null
  loginClinicForms: EmployeePost[]
  /** May pay by quota, from the balance; sees no prices. */
  isQuota: number
  isBalance: number
  hidePrice: number
}

export interface Employee extends Partial<Omit<EmployeeForm, 'loginClinicForms'>> {
  /** One of `AUDIT`. */
  auditStatus?: number
  /** In this clinic. */
  postName?: string
  isHidePrice?: boolean | number
  clinicEmployeePostVOS?: EmployeePost[]
}

export const getEmployeeTable = (query: EmployeeQuery) => tenant.postPage<Employee>('/v1/employee/list2', query)
export const getDetail = (id: Id) => tenant.get<Employee>(path`/v1/employee/one/${id}`, {})
export const editEmployee = (form: EmployeeForm, id: Id) =>
  tenant.post(path`/v1/employee/editEmployee4post/${id}`, form)

export const ANYBODY = { keyWord: '', postIds: null, workStatus: null, isQuota: null, isBalance: null }

async function staffWith(
  key: 'mobilePhone' | 'userId' | 'employeeId' | 'postName',
  value: unknown,
): Promise<Employee[]> {
  const { data } = await getEmployeeTable({ ...ANYBODY, ...WHOLE_LIST })
  return data.list.filter((one) => String(one[key]) === String(value))
}

/** What an administrator without another post is called in the staff list. */
export const ADMINISTRATOR = '管理员'

/** Whether nobody would run the clinic if this account left it; a staff list that names no administrator doesn't tell. */
export async function isOnlyAdmin(userId?: string): Promise<boolean> {
  const admins = await staffWith('postName', ADMINISTRATOR)
  return admins.length > 0 && admins.every((one) => one.userId === userId)
}

export const addEmployeeOnce = (form: EmployeeForm) =>
  sendOnce(`employee ${form.mobilePhone}`, {
    wish: form,
    look: async () => (await staffWith('mobilePhone', form.mobilePhone)).map(({ employeeId }) => ({ id: employeeId! })),
    send: () => tenant.post('/v1/employee/addEmployee', form),
    edit: ({ id }) => editEmployee(form, id),
    done: '新增成功',
  })

/** Somebody who asked to join the clinic may. */
export interface Admission {
  clinicId: string
  employeeId?: Id
  isBalance: number
  isQuota: number
  hidePrice: number
  job: Id | null
  jobType?: Id | null
  phone?: string
  realName?: string
  gender: number | null
  remark?: string
  userId?: string | null
  workStatus?: number | null
  workType: number
}

/** What has become of somebody is a state, and stands for the thing that a request makes. */
const state = (isReached: boolean) => (isReached ? [{ id: 'reached' }] : [])

export const admitOnce = (admission: Admission) =>
  sendOnce(`admit ${admission.userId}`, {
    wish: admission,
    async look() {
      const [member] = await staffWith('userId', admission.userId)
      return state(member && !isWaiting(member) && member.auditStatus !== AUDIT.refused)
    },
    send: () => tenant.post('/v1/account/apply-pass', admission),
    done: '审核成功',
  })

export const rejectOnce = (application: { clinicId: string; userId: string; remark: string }) =>
  sendOnce(`reject ${application.userId}`, {
    async look() {
      const [member] = await staffWith('userId', application.userId)
      return state(!member || member.auditStatus === AUDIT.refused)
    },
    send: () => tenant.post('/v1/account/apply-reject', application),
    done: '已拒绝',
  })

export const dismissOnce = (place: { clinicId: string; employeeId: Id }) =>
  sendOnce(`dismiss ${place.employeeId}`, {
    look: async () => state(!(await staffWith('employeeId', place.employeeId)).length),
    send: () => outClinic(place),
    done: '删除成功',
  })

/** Members of the clinic, and people who ask to join it. */
export const countEmployee = () =>
  tayuline.postRecord<{ employeeTotal?: number; auditEmployeeTotal?: number }>('/clinic/countEmployee')

/** A job that a clinic gives. */
export interface Post {
  id: Id
  name: string
  postGroupId: Id
}

export const getPostLst = (query: PageQuery & { tenantId: string }) => admin.postPage<Post>('/post/list', query)

export const getAdminPhone = () => tayuline.post<string>('/clinic/getAdminPhone')
export const sendSmsCaptcha = ({ phone }: { phone: string }) =>
  tayuline.post(path`/clinic/sendSmsCaptcha?phone=${phone}`)
export const verifySmsCaptcha = (data: { mobile: string; smsCode: string }) =>
  tayuline.post('/clinic/verifySmsCaptcha', data)
export const setPayPwd = (data: { password: string }) => tayuline.post('/clinic/setPayPwd', data)

interface Payment {
  orderType?: Id
  payInfoId?: Id
  orderId?: Id
}

/** Refusals reach the caller. */
export function checkClinicPaySetting({ orderType, payInfoId, orderId }: Payment) {
  const query = Object.entries({ orderType, payInfoId, orderId })
    .filter(([, value]) => !isEmpty(value))
    .map(([key, value]) => path`${key}=${value}`)
  return tayuline.postRecord<PaySetting>(`/clinic/checkPayInfo?${query.join('&')}`, undefined, 'all')
}

/** What the clinic prints on its posters. */
export interface PosterInfo {
  companyShortName?: string
  telephone?: string
  companyAddr?: string
  avatar?: string
}

export const getPosterInfo = () => tenant.postRecord<PosterInfo>('/account/getPosterInfo')
export const editPosterInfo = (data: PosterInfo) => tenant.post('/account/editPosterInfo', data)
