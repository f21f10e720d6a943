import { expect, it } from 'vitest'
import type { EmployeePost } from '@/api/employee'
import { admissionOf, faultOf, newEmployee, readEmployee } from '@/routes/components/baseEmployee/employeeForm'

const post = (clinicId: string, postId: number | null): EmployeePost => ({
  ...{ clinicId, clinicName: '', postId, postName: '管理员', postGroupId: 9, postGroupName: '' },
})
const complete = {
  ...{ ...newEmployee(), name: '王', mobilePhone: '13800000001', gender: 0, workStatus: 0 },
  loginClinicForms: [post('c1', 1)],
}

it.each([
  ['请输入姓名', { name: ' ', mobilePhone: '' }],
  ['请输入手机号', { mobilePhone: '', gender: null }],
  ['手机号格式不正确', { mobilePhone: '138', gender: null }],
  ['请选择性别', { gender: null, loginClinicForms: [] }],
  ['请选择岗位', { loginClinicForms: [], workStatus: null }],
  ['请选择岗位', { loginClinicForms: [post('c1', null)] }],
  ['请选择就职状态', { workStatus: null }],
  [undefined, { mobilePhone: '139' }],
])('asks first: %s', (fault, change) => {
  expect(faultOf({ ...complete, ...change }, '139')).toBe(fault)
})

it('keeps what an application does not tell, and the post that no list offers', () => {
  const asked = { ...newEmployee(), userId: 'u3', mobilePhone: '139' }
  const record = { name: '王', workStatus: 1, isHidePrice: true, clinicEmployeePostVOS: [post('2', 4), post('1', 1)] }
  const form = readEmployee(record, asked, 1)
  expect(form).toMatchObject({ userId: 'u3', mobilePhone: '139', isQuota: 0, isBalance: 0, hidePrice: 1 })
  expect(JSON.parse(JSON.stringify(form))).not.toHaveProperty('entryDate')
  expect(admissionOf(form, 'c1')).toMatchObject({ job: 1, jobType: 9, phone: '139', realName: '王', userId: 'u3' })
})
