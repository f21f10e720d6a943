import type { Backend } from '../app'
import { type Ask, defineArea, page, refuse } from '../area'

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

type Form = Partial<Omit<Patient, 'patientId' | 'clinicId'>>

/** The app sends more than the record holds, and leaves out what it does not know. */
function readForm(body: Ask['body']): Form {
  const form: Form = {}
  if (body.name !== undefined) form.name = String(body.name ?? '').trim()
  if (body.gender !== undefined) form.gender = Number(body.gender ?? 2)
  if (body.age !== undefined) form.age = body.age === null || body.age === '' ? null : Number(body.age)
  for (const key of ['birthday', 'mobile', 'avatarPath'] as const) {
    if (body[key] !== undefined) form[key] = String(body[key] ?? '')
  }
  return form
}

function refuseDouble({ state }: Backend, patient: Patient) {
  const double = state.patients.some(
    (other) =>
      other.patientId !== patient.patientId &&
      other.clinicId === patient.clinicId &&
      other.name === patient.name &&
      other.mobile === patient.mobile,
  )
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

export function updatePatient(ask: Ask, patientId: unknown): Patient {
  const patient = ownPatient(ask, patientId)
  const changed = { ...patient, ...readForm(ask.body) }
  if (!changed.name) refuse('请输入患者姓名')
  if (changed.name !== patient.name || changed.mobile !== patient.mobile) refuseDouble(ask.backend, changed)
  return Object.assign(patient, changed)
}

/** Whole years today; the stored age counts only for a patient without a birthday. */
export function ageOf({ clock }: Backend, { birthday, age }: Pick<Patient, 'birthday' | 'age'>): number | null {
  if (!birthday) return age
  const today = clock.date()
  const years = Number(today.slice(0, 4)) - Number(birthday.slice(0, 4))
  return today.slice(5) < birthday.slice(5) ? years - 1 : years
}

function shown(backend: Backend, { clinicId: _, ...patient }: Patient) {
  return { ...patient, age: ageOf(backend, patient) }
}

export const patients = defineArea({
  seed: () => ({ patients: [] }),

  handlers: {
    'POST /platform-patient-api/central/likePatient': ({ backend, state, clinic, body }) => {
      const words = String(body.condition ?? '').trim()
      const found = state.patients.filter(
        ({ clinicId, name, mobile }) =>
          clinicId === clinic.clinicId && (name.includes(words) || mobile.includes(words)),
      )
      return page(
        found.map((patient) => shown(backend, patient)),
        body,
      )
    },

    'GET /platform-patient-api/central/patientInformation/{patientId}': (ask) =>
      shown(ask.backend, ownPatient(ask, ask.params.patientId)),

    'POST /platform-patient-api/central/create': ({ backend, clinic, body }) => ({
      id: addPatient(backend, clinic.clinicId, readForm(body)).patientId,
    }),

    'POST /platform-patient-api/central/update-patient': (ask) => {
      updatePatient(ask, ask.body.patientId)
      return null
    },
  },
})
