import type { Admission, Employee, EmployeeForm, EmployeePost, Post } from '@/api/employee'
import { formatDate } from '@/utils/time/dates'
import { type Id, isEmpty, isPhoneNumber } from '@/utils/values'

export const newEmployee = (): EmployeeForm => ({
  userId: null,
  employeeId: null,
  name: '',
  identity: null,
  gender: null,
  birthday: null,
  mobilePhone: '',
  type: 'tayu',
  workType: null,
  workStatus: null,
  entryDate: formatDate(new Date(), 'yyyy-MM-dd'),
  contractSigningDate: null,
  education: null,
  graduatedSchool: null,
  leaveTime: null,
  loginClinicForms: [],
  isQuota: 0,
  isBalance: 0,
  hidePrice: 0,
})

/** The stored employee as a form; what the record lacks is not sent, so that it stays as it is. */
export function readEmployee(record: Employee, form: EmployeeForm, clinicId: Id): EmployeeForm {
  const stored = Object.fromEntries(Object.keys(form).map((key) => [key, record[key as keyof Employee]]))
  return {
    ...(stored as unknown as EmployeeForm),
    // An application may know its account only by the list that has led here.
    userId: record.userId ?? form.userId,
    mobilePhone: record.mobilePhone ?? form.mobilePhone,
    isQuota: record.isQuota ?? 0,
    isBalance: record.isBalance ?? 0,
    hidePrice: record.isHidePrice ? 1 : 0,
    // Somebody may work in other clinics too; their posts are not this clinic's to change.
    loginClinicForms: (record.clinicEmployeePostVOS ?? []).filter((post) => String(post.clinicId) === String(clinicId)),
  }
}

/** The post that is chosen now, with whatever the record keeps of the last one. */
export const givePost = (last: EmployeePost | undefined, post: Post, clinicId: string): EmployeePost => ({
  clinicName: '',
  postGroupName: '',
  ...last,
  clinicId,
  postId: post.id,
  postName: post.name,
  postGroupId: post.postGroupId,
})

export function faultOf(form: EmployeeForm, knownPhone = ''): string | undefined {
  const { mobilePhone } = form
  const answers: [unknown, string][] = [
    [form.name?.trim(), '请输入姓名'],
    [mobilePhone, '请输入手机号'],
    [mobilePhone === knownPhone || isPhoneNumber(mobilePhone) || null, '手机号格式不正确'],
    [form.gender, '请选择性别'],
    [form.loginClinicForms[0]?.postId, '请选择岗位'],
    [form.workStatus, '请选择就职状态'],
  ]
  return answers.find(([answer]) => isEmpty(answer))?.[1]
}

/** What lets somebody into the clinic who has asked to join. */
export function admissionOf(form: EmployeeForm, clinicId: string): Admission {
  const { isBalance, hidePrice, isQuota, mobilePhone, name, gender, userId, workStatus, loginClinicForms } = form
  const [{ postId, postGroupId }] = loginClinicForms
  return {
    clinicId,
    isBalance,
    hidePrice,
    isQuota,
    job: postId,
    jobType: postGroupId,
    phone: mobilePhone,
    realName: name,
    gender,
    remark: '',
    userId,
    workStatus,
    workType: 0,
  }
}
