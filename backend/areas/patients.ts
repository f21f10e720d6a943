import { type Ask, type Backend, defineArea, page, refuse } from '../area'
import { type Form, type Patient, addPatient, ageOf, ownPatient, refuseDouble } from '../core/patients'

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

export function updatePatient(ask: Ask, patientId: unknown): Patient {
  const patient = ownPatient(ask, patientId)
  const changed = { ...patient, ...readForm(ask.body) }
  if (!changed.name) refuse('请输入患者姓名')
  refuseDouble(ask.backend, changed)
  return Object.assign(patient, changed)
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
