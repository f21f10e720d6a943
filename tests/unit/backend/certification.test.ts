// @vitest-environment node
import { expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import { newToken } from '../../../backend/core/accounts'
import { ask } from './ask'

test('an employee only reads what his clinic has handed in; once dismissed he founds one of his own', async () => {
  const backend = createBackend()
  const { clinics, certifications } = backend.state
  const token = newToken(backend, 'u5', 'c4')
  const certified = () => ask(backend, 'POST /tenant-api/v1/org-auth-info', { token })
  expect((await certified()).data).toMatchObject([{ companyName: '丁门诊', authStatus: 1 }])

  const body = { companyName: '庚门诊', permitLicense: '', permitLicenseBase64: '' }
  const found = () => ask(backend, 'POST /tenant-api/v1/single-auth?companyId=', { token, body })
  expect((await found()).message).toBe('仅门诊管理员可以操作')
  backend.state.members = backend.state.members.filter(({ userId }) => userId !== 'u5')
  await found()
  expect((await certified()).data).toMatchObject([{ companyName: '庚门诊', authStatus: 0 }])
  backend.lab.decideCertification(backend.state.certifications.at(-1)!.id, true)

  const names = async () =>
    (await ask(backend, 'POST /tenant-api/v1/switch-clinic', { token })).data.map(
      (one: { clinicName: string }) => one.clinicName,
    )
  expect(await names()).toEqual(['庚门诊'])
  expect(clinics.find(({ clinicId }) => clinicId === 'c4')?.clinicName).toBe('丁门诊')
  expect(certifications.find(({ clinicId }) => clinicId === 'c4')).toMatchObject({ userId: 'u4', authStatus: 1 })
})
