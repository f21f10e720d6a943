import { toYuan } from '@/utils/money'
import type { Backend } from '../app'
import { defineArea, refuse, reply } from '../area'
import { held } from '../core/purse'
import type { SignIn } from './session'

export interface Clinic {
  clinicId: string
  companyId: string
  clinicName: string
  /** The practice licence's last day, "YYYYMMDD". */
  licenceExpDate: string
  certified: boolean
  /** Credit quota with one of the laboratory's companies, in cents. */
  quota: { total: number; tayuvon: boolean }
}

/** An account's place in a clinic. */
export interface Member {
  userId: string
  clinicId: string
  admin: boolean
  /** 1 when the account may pay so. */
  balancePay: number
  quotaPay: number
  employeeId: number
  name: string
  phone: string
  postId: number | null
  /** 0 on trial, 1 employed, 2 has left. */
  workStatus: number
  /** 1: sees no prices, and pays nothing. */
  hidePrice: number
  /** 0 asked to join, 1 belongs to the clinic, -1 refused. */
  status: 0 | 1 | -1
}

interface OrderTypes {
  names: { code: number; name: string }[]
  quickOrder: boolean
  /** Types whose creation first asks for the product agreement. */
  remindTypes: number[]
}

declare module '../area' {
  interface State {
    clinics: Clinic[]
    members: Member[]
    orderTypes: OrderTypes
  }
}

export const clinicsOf = ({ state }: Backend, userId: string) =>
  state.clinics.filter(({ clinicId }) =>
    state.members.some((row) => row.userId === userId && row.clinicId === clinicId && row.status === 1),
  )

export const clinicIds = (clinic?: Clinic) => ({
  companyId: clinic?.companyId ?? '',
  clinicId: clinic?.clinicId ?? '',
})

export function chosenClinic(backend: Backend, { userId, clinicId }: SignIn): Clinic {
  const clinic = clinicsOf(backend, userId).find((own) => own.clinicId === clinicId)
  return clinic ?? refuse('您的账号未认证，请认证后重试！')
}

/** Somebody who asks to join a clinic. */
export const newMember = (employeeId: number, userId: string, clinicId: string): Member => ({
  ...{ employeeId, userId, clinicId, name: '', phone: '', admin: false, postId: null },
  ...{ balancePay: 0, quotaPay: 0, hidePrice: 0, workStatus: 1, status: 0 },
})

export const memberOf = ({ state }: Backend, { userId, clinicId }: Pick<SignIn, 'userId' | 'clinicId'>) =>
  state.members.find((row) => row.userId === userId && row.clinicId === clinicId && row.status === 1)

/** What somebody may pay with; who sees no prices pays nothing. */
export const payRights = (member?: Member): Pick<Member, 'balancePay' | 'quotaPay'> =>
  member && !member.hidePrice
    ? { balancePay: member.balancePay, quotaPay: member.quotaPay }
    : { balancePay: 0, quotaPay: 0 }

export const clinics = defineArea({
  seed({ state, clock, newId }) {
    const licenceExpDate = `${Number(clock.date().slice(0, 4)) + 3}1231`
    const clinic = (clinicId: string, clinicName: string, quota = 0): Clinic => ({
      clinicId,
      companyId: `company-${clinicId}`,
      clinicName,
      licenceExpDate,
      certified: true,
      quota: { total: quota, tayuvon: false },
    })
    const member = (userId: string, clinicId: string): Member => {
      const { employeeName, phone } = state.accounts.find((account) => account.userId === userId)!
      return {
        ...newMember(newId(), userId, clinicId),
        name: employeeName,
        phone,
        admin: true,
        balancePay: 1,
        quotaPay: 1,
        status: 1,
      }
    }
    const withoutPaying = { admin: false, balancePay: 0, quotaPay: 0 }
    return {
      clinics: [
        clinic('c1', '甲门诊'),
        clinic('c2', '乙门诊'),
        clinic('c3', '丙门诊', 2_000_000),
        clinic('c4', '丁门诊', 2_000_000),
        clinic('c5', '戊门诊'),
        clinic('c6', '己门诊'),
      ],
      members: [
        ...[member('u1', 'c1'), member('u1', 'c2'), member('u2', 'c3')],
        ...[member('u4', 'c4'), member('u4', 'c5'), member('u4', 'c6')],
        { ...member('u5', 'c4'), ...withoutPaying },
      ],
      orderTypes: {
        names: [
          '隐形正畸',
          '固定义齿',
          '运动牙套',
          '美白牙套',
          '保持器',
          '托槽导板',
          '活动矫治器',
          '儿童早矫',
          '活动义齿',
        ].map((name, index) => ({ code: index + 1, name })),
        quickOrder: true,
        remindTypes: [],
      },
    }
  },

  handlers: {
    'POST /tenant-api/v1/switch-clinic': ({ backend, account }) =>
      clinicsOf(backend, account.userId).map(({ clinicId, companyId, clinicName, licenceExpDate }) => ({
        clinicId,
        companyId,
        clinicName,
        licenceExpDate,
      })),

    'POST /tenant-api/account/info': ({ backend, state, account, token }) => {
      const { password: _, ...shown } = account
      const signIn = state.signIns.get(token)
      const member = signIn && memberOf(backend, signIn)
      const certified = clinicsOf(backend, account.userId).some((clinic) => clinic.certified)
      return {
        ...shown,
        admin: member?.admin ?? false,
        ...payRights(member),
        userAuth: certified ? 1 : -1,
      }
    },

    'POST /tenant-api/account/tayuProtocolConfirm': ({ account }) => {
      account.tayuProtocolConfirm = true
      return null
    },

    'GET /tayuline-api/order/open/order/name': ({ state: { orderTypes } }) =>
      reply(orderTypes.names, { quickOrder: orderTypes.quickOrder, remindTypes: orderTypes.remindTypes }),

    'POST /tayuline-api/clinic/getClinicQuota': ({ backend, clinic: { clinicId, quota } }) => {
      const available = held(backend, clinicId, 'quota', quota.tayuvon)
      return reply(
        {
          totalAmount: toYuan(quota.total),
          usedAmount: toYuan(quota.total - available),
          availableAmount: toYuan(available),
        },
        { tayuvon: quota.tayuvon },
      )
    },
  },
})
