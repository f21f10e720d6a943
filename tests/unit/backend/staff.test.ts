// @vitest-environment node
import { beforeEach, expect, it, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import type { Backend } from '../../../backend/area'
import { newToken } from '../../../backend/core/accounts'
import { newMember } from '../../../backend/core/clinics'
import { ask } from './ask'

let backend: Backend
beforeEach(() => {
  backend = createBackend()
  const { members } = backend.state
  members.push({ ...newMember(7001, 'u3', 'c4'), name: '测试医生丙', phone: '13800000003' })
})

const staff = (clinicId: string) =>
  JSON.stringify(backend.state.members.filter((member) => member.clinicId === clinicId))
const form = { name: '王', mobilePhone: '13800000003', workStatus: 1, isBalance: 1, loginClinicForms: [{ postId: 2 }] }

it.each<[string, object?]>([
  ['POST /tenant-api/v1/employee/list2', {}],
  ['POST /tayuline-api/clinic/countEmployee'],
  ['GET /tenant-api/v1/employee/one/7001'],
  ['POST /tenant-api/v1/employee/addEmployee', { ...form, mobilePhone: '13900000000' }],
  ['POST /tenant-api/v1/employee/editEmployee4post/7001', form],
  ['POST /tenant-api/v1/account/apply-pass', { clinicId: 'c4', userId: 'u3', realName: '王', phone: '138', job: 2 }],
  ['POST /tenant-api/v1/account/apply-reject', { clinicId: 'c4', userId: 'u3' }],
  ['POST /tenant-api/v1/account/disassociateEmployee?clinicId=c4&employeeId=7001'],
])('%s: only for who runs the clinic', async (request, body) => {
  const before = staff('c4')
  // An employee of the clinic, and the administrator of another one.
  const [employee, stranger] = [newToken(backend, 'u5', 'c4'), newToken(backend, 'u2', 'c3')]
  expect(await ask(backend, request, { token: employee, body })).toMatchObject({ code: 500 })
  const answer = await ask(backend, request, { token: stranger, body })
  expect(JSON.stringify(answer)).not.toContain('测试医生丙')
  expect(staff('c4')).toBe(before)
})

test('an added employee signs in by SMS code, into the clinic', async () => {
  const token = newToken(backend, 'u4', 'c4')
  const added = { ...form, mobilePhone: '13900000001' }
  const add = () => ask(backend, 'POST /tenant-api/v1/employee/addEmployee', { token, body: added })
  expect((await add()).code).toBe(200)
  expect((await add()).message).toBe('该手机号已在员工列表中')
  backend.state.captchas.set('login 13900000001', Infinity)
  const body = { phone: '13900000001', phoneCaptcha: '123456' }
  const { data } = await ask(backend, 'POST /tenant-api/v1/login4code', { body })
  expect(data).toMatchObject({ clinicId: 'c4' })
})

test('a clinic keeps its only administrator, who is called there as he calls himself', async () => {
  const token = newToken(backend, 'u4', 'c4')
  const leave = () => ask(backend, 'POST /tenant-api/v1/account/disassociateEmployee?clinicId=c4', { token })
  expect((await leave()).message).toBe('您是唯一的管理员，如需退出门诊请联系客服')

  await ask(backend, 'POST /tenant-api/account/update-info', { token, body: { employeeName: '王医生' } })
  const find = () => ask(backend, 'POST /tenant-api/v1/account/search-clinic', { token, body: { name: '丁门诊' } })
  expect((await find()).data).toMatchObject([{ person: '医生' }])

  backend.state.members.find(({ userId, clinicId }) => userId === 'u5' && clinicId === 'c4')!.admin = true
  expect((await leave()).code).toBe(200)
  expect(JSON.parse(staff('c4')).map((one: { userId: string }) => one.userId)).not.toContain('u4')
})

test('nobody takes away his own rights, and others may', async () => {
  const { members } = backend.state
  const own = members.find(({ userId, clinicId }) => userId === 'u4' && clinicId === 'c4')!
  const edit = async (editor: string, rights: object) => {
    const body = { ...form, isQuota: 1, isBalance: 1, hidePrice: 0, ...rights }
    const token = newToken(backend, editor, 'c4')
    return (await ask(backend, `POST /tenant-api/v1/employee/editEmployee4post/${own.employeeId}`, { token, body }))
      .code
  }
  expect([await edit('u4', { isBalance: 0 }), await edit('u4', { hidePrice: 1 }), await edit('u4', {})]).toEqual([
    500, 500, 200,
  ])
  members.find(({ userId, clinicId }) => userId === 'u5' && clinicId === 'c4')!.admin = true
  expect(await edit('u5', { hidePrice: 1 })).toBe(200)
})
