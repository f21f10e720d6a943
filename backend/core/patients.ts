import { type Ask, type Backend, refuse } from '../area'

export interface Patient {
  patientId: string
  clinicId: string
  name: string
  /** 0 male, 1 female, 2 not given. */
  gender: number
  /** "YYYY-MM-DD", or '' when only the age is known, or neither. */
  birthday: string
  age: number | null
  mobile: string
  avatarPath: string
}

declare module '../area' {
  interface State {
    patients: Patient[]
  }
}

export type Form = Partial<Omit<Patient, 'patientId' | 'clinicId'>>

const personOf = ({ clinicId, name, gender, birthday, age, mobile }: Patient) =>
  [clinicId, name, gender, birthday || age, mobile].join()

export function refuseDouble({ state }: Backend, patient: Patient) {
  const person = personOf(patient)
  const double = state.patients.some((one) => one.patientId !== patient.patientId && personOf(one) === person)
  // The app knows this refusal by its words.
  if (double) refuse('已存在相同患者，请修改原病例或联系客服处理')
}

export function addPatient(backend: Backend, clinicId: string, form: Form): Patient {
  const patient: Patient = {
    patientId: String(backend.newId()),
    clinicId,
    name: '',
    gender: 2,
    birthday: '',
    age: null,
    mobile: '',
    avatarPath: '',
    ...form,
  }
  if (!patient.name) refuse('请输入患者姓名')
  refuseDouble(backend, patient)
  backend.state.patients.push(patient)
  return patient
}

export function ownPatient({ state, clinic }: Pick<Ask, 'state' | 'clinic'>, patientId: unknown): Patient {
  const patient = state.patients.find((one) => one.patientId === String(patientId) && one.clinicId === clinic.clinicId)
  return patient ?? refuse('患者不存在')
}

/** Whole years today; the stored age counts only for a patient without a birthday. */
export function ageOf({ clock }: Backend, { birthday, age }: Pick<Patient, 'birthday' | 'age'>): number | null {
  if (!birthday) return age
  const today = clock.date()
  const years = Number(today.slice(0, 4)) - Number(birthday.slice(0, 4))
  return today.slice(5) < birthday.slice(5) ? years - 1 : years
}
