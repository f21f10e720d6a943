import { type Backend, type State, refuse } from '../area'
import type { SignIn } from './accounts'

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

export const clinicNameOf = ({ clinics }: State, id: string): string =>
  clinics.find(({ clinicId }) => clinicId === id)!.clinicName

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
