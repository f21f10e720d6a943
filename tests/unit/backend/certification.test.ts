// @vitest-environment node
import { expect, test } from 'vitest'
import { createBackend } from '../../../backend/app'
import { newToken } from '../../../backend/areas/session'
import { ask } from './ask'

test('an employee founds a clinic of his own and leaves that of his administrator alone', async () => {
  const backend = createBackend()
  const { clinics, certifications } = backend.state
  const token = newToken(backend, 'u5', 'c4')
  const certified = () => ask(backend, 'POST /tenant-api/v1/org-auth-info', { token })
  expect((await certified()).data).toEqual([])

  const body = { companyName: '庚门诊', permitLicense: '', permitLicenseBase64: '' }
  await ask(backend, 'POST /tenant-api/v1/single-auth?companyId=', { token, body })
  expect((await certified()).data).toMatchObject([{ companyName: '庚门诊', authStatus: 0 }])
  backend.lab.decideCertification(backend.state.certifications.at(-1)!.id, true)

  const names = async () =>
    (await ask(backend, 'POST /tenant-api/v1/switch-clinic', { token })).data.map(
      (one: { clinicName: string }) => one.clinicName,
    )
  expect(await names()).toEqual(['丁门诊', '庚门诊'])
  expect(clinics.find(({ clinicId }) => clinicId === 'c4')?.clinicName).toBe('丁门诊')
  expect(certifications.find(({ clinicId }) => clinicId === 'c4')).toMatchObject({ userId: 'u4', authStatus: 1 })
})
