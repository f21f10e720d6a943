import { randomBytes } from 'node:crypto'
import type { Certification as ShownCertification } from '@/api/account'
import { type Ask, type Backend, defineArea, refuse } from '../area'
import { signedIn } from '../core/accounts'
import { type Clinic, memberOf, newMember } from '../core/clinics'
import { storeFile } from '../core/files'

/** What a clinic has handed in to be served by the laboratory. */
export interface Certification {
  id: number
  /** Who has handed it in. */
  userId: string
  /** '' until the laboratory has approved a new clinic. */
  clinicId: string
  companyName: string
  /** Paths of the pictures below `/files/`. */
  permitLicense: string
  businessLicense: string
  /** 0 waits, 1 approved, 2 refused. */
  authStatus: 0 | 1 | 2
  result: string
}

declare module '../area' {
  interface State {
    certifications: Certification[]
  }
  interface Lab {
    decideCertification(id: number, approved: boolean): void
  }
}

const waiting = 0

/** Of the clinic that the account works in; who works in none can found one. */
function ownCertification({ backend, state, token }: Ask) {
  const signIn = signedIn(backend, token)
  const member = memberOf(backend, signIn)
  const clinicId = member?.clinicId ?? ''
  const found = state.certifications.find(
    (one) => one.clinicId === clinicId && (clinicId || one.userId === signIn.userId),
  )
  return { clinicId, member, found }
}

/** A picture that is not sent stays, an empty one goes. */
function takePicture(backend: Backend, name?: string, base64?: string): string | undefined {
  if (name === undefined) return undefined
  if (!base64) return ''
  const path = `upload/certification/${randomBytes(8).toString('hex')}.${/\.(\w+)$/.exec(name)?.[1] ?? 'jpg'}`
  storeFile(backend, path, new Uint8Array(Buffer.from(base64, 'base64')), name)
  return path
}

/** The account that founds a clinic runs it, and goes on in it without signing in anew. */
function foundClinic({ state, newId }: Backend, { userId, companyName }: Certification): Clinic {
  const { employeeName, phone } = state.accounts.find((account) => account.userId === userId)!
  // The app of a new account takes the account's id for the clinic's until it has one.
  const clinicId = state.clinics.some((one) => one.clinicId === userId) ? `c${newId()}` : userId
  const clinic: Clinic = {
    clinicId,
    companyId: `company-${clinicId}`,
    clinicName: companyName,
    licenceExpDate: '',
    certified: true,
    quota: { total: 0, tayuvon: false },
  }
  state.clinics.push(clinic)
  state.members.push({
    ...newMember(newId(), userId, clinicId),
    ...{ name: employeeName, phone, admin: true, balancePay: 1, quotaPay: 1, status: 1 },
  })
  for (const signIn of state.signIns.values())
    if (signIn.userId === userId && !signIn.clinicId) signIn.clinicId = clinicId
  return clinic
}

export const certification = defineArea({
  seed: ({ state, newId }) => ({
    certifications: state.clinics.map(({ clinicId, clinicName }) => ({
      id: newId(),
      userId: state.members.find((member) => member.clinicId === clinicId && member.admin)!.userId,
      clinicId,
      companyName: clinicName,
      permitLicense: '',
      businessLicense: '',
      authStatus: 1,
      result: '',
    })),
  }),

  handlers: {
    'POST /tenant-api/v1/org-auth-info': (ask): ShownCertification[] => {
      const { found } = ownCertification(ask)
      if (!found) return []
      const { userId, clinicId, companyName, permitLicense, businessLicense, authStatus, result } = found
      const address = (path: string) => path && `${ask.origin}/files/${path}`
      const clinic = ask.state.clinics.find((one) => one.clinicId === clinicId)
      return [
        {
          ...{ userId, companyName, authStatus, result },
          permitLicense: address(permitLicense),
          businessLicense: address(businessLicense),
          licenceExpDate: clinic?.licenceExpDate ?? '',
        },
      ]
    },

    'POST /tenant-api/v1/single-auth': (ask) => {
      const { backend, state, account, body } = ask
      if (!body.companyName) refuse('请先输入门诊名称')
      const { clinicId, member, found } = ownCertification(ask)
      if (member && !member.admin) refuse('仅门诊管理员可以操作')
      const permitLicense = takePicture(backend, body.permitLicense, body.permitLicenseBase64)
      const businessLicense = takePicture(backend, body.businessLicense, body.businessLicenseBase64)
      const sent: Certification = {
        id: found?.id ?? backend.newId(),
        userId: account.userId,
        clinicId,
        companyName: String(body.companyName),
        permitLicense: permitLicense ?? found?.permitLicense ?? '',
        businessLicense: businessLicense ?? found?.businessLicense ?? '',
        authStatus: waiting,
        result: '',
      }
      state.certifications = [...state.certifications.filter((one) => one !== found), sent]
      return null
    },
  },

  lab: (backend) => ({
    decideCertification(id, approved) {
      const { state, clock } = backend
      const found = state.certifications.find((one) => one.id === id && one.authStatus === waiting)
      if (!found) refuse('没有待审核的门诊认证')
      if (!approved) return void Object.assign(found, { authStatus: 2, result: '医疗机构许可证不清晰，请重新上传' })
      const clinic = state.clinics.find(({ clinicId }) => clinicId === found.clinicId) ?? foundClinic(backend, found)
      clinic.clinicName = found.companyName
      clinic.licenceExpDate = `${Number(clock.date().slice(0, 4)) + 3}1231`
      Object.assign(found, { clinicId: clinic.clinicId, authStatus: 1 })
    },
  }),

  desk: ({ state }) =>
    state.certifications
      .filter(({ authStatus }) => authStatus === waiting)
      .map(({ id, companyName }) => ({
        title: '门诊认证',
        text: companyName,
        buttons: [
          { label: '批准', action: 'decideCertification', args: [id, true] },
          { label: '拒绝', action: 'decideCertification', args: [id, false] },
        ],
      })),
})
