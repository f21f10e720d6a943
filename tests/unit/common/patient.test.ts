import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT } from '@/domain/products'
import { createBackend } from '../../../backend/app'
import { newToken } from '../../../backend/core/accounts'
import { latest, move, newOrder } from '../../../backend/core/orders'
import { addPatient } from '../../../backend/core/patients'

vi.stubEnv('VITE_API', '/')
const backend = createBackend()
const answerOf = (address: string, init: RequestInit) =>
  backend.fetch(new Request(new URL(address, 'http://localhost'), init))
const network = vi.fn(answerOf)
vi.stubGlobal('fetch', network)

const { removeStorage, setStorage } = await import('@/host')
const { usePatient } = await import('@/common/patient/usePatient')

const clinicId = 'c3'
const former = { name: '李明', gender: 0, birthday: '1990-01-01' }

/** A draft, or a case that the laboratory has. */
function caseOf(patientId?: string, status: number = STATUS.incomplete) {
  const order = newOrder(backend, clinicId, PRODUCT.denture)
  move(latest(backend, order), status)
  order.info.patientId = patientId
  return order
}

beforeEach(() => {
  backend.reset()
  removeStorage('newPatient')
  const { userId } = backend.state.accounts.find(({ phone }) => phone === '13800000002')!
  setStorage('token', newToken(backend, userId, clinicId))
})

const open = (orderId: string | null = null) => effectScope().run(() => usePatient({ orderId }, () => {}))!
const save = ({ getPatient }: ReturnType<typeof open>) => getPatient(PRODUCT.denture)

type Order = ReturnType<typeof caseOf>

it.each<[string, boolean, (order: Order, form: ReturnType<typeof open>) => unknown]>([
  ['has no other case', true, () => {}],
  [
    'has a namesake with cases',
    true,
    () => caseOf(addPatient(backend, clinicId, { ...former, mobile: '1' }).patientId),
  ],
  ['has another draft', false, ({ info }) => caseOf(info.patientId)],
  ['has a case at the laboratory', false, ({ info }) => caseOf(info.patientId, STATUS.received)],
  [
    'has another case, and a correction without an answer',
    false,
    async ({ info }, form) => {
      caseOf(info.patientId)
      form.patientForm.value.gender = 1
      network.mockImplementation(async (address, init) => {
        const answer = await answerOf(address, init)
        if (!address.includes('update-patient')) return answer
        network.mockImplementation(answerOf)
        throw new TypeError('fetch failed')
      })
      await expect(save(form)).rejects.toThrow()
    },
  ],
  [
    'has given way to whom a colleague has named',
    false,
    ({ info }) => (info.patientId = addPatient(backend, clinicId, { name: '王芳' }).patientId),
  ],
])('another name corrects a patient who %s: %s', async (_what, isRenamed, happen) => {
  const patient = addPatient(backend, clinicId, former)
  const order = caseOf(patient.patientId)
  const form = open(order.orderId)
  await form.initPatient({ patientId: patient.patientId })
  await happen(order, form)
  form.patientForm.value.patientName = '李敏'
  const { patientId } = await save(form)
  expect([patientId === patient.patientId, patient.name]).toEqual([isRenamed, isRenamed ? '李敏' : '李明'])
  expect(backend.state.patients.filter(({ name }) => name === '李敏')).toMatchObject([{ patientId }])
})

it('a new patient is corrected also where nobody knows whether his case was saved', async () => {
  const form = open()
  Object.assign(form.patientForm.value, { patientName: '李明', gender: 0 })
  const { patientId } = await save(form)
  caseOf(patientId)
  form.patientForm.value.patientName = '李敏'
  expect(await save(form)).toEqual({ patientId })
  expect(backend.state.patients.at(-1)).toMatchObject({ patientId, name: '李敏' })
})

it('a patient who was chosen from the list keeps his name, though this is his first case', async () => {
  const patient = addPatient(backend, clinicId, former)
  open().choose({ ...patient, age: 36 })
  const order = caseOf(patient.patientId)
  const form = open(order.orderId)
  await form.initPatient({ patientId: patient.patientId })
  form.patientForm.value.patientName = '李敏'
  expect((await save(form)).patientId).not.toBe(patient.patientId)
  expect(patient.name).toBe('李明')
})

it('a draft opens with what its order tells of a patient whose own record is gone', async () => {
  const form = open(caseOf('gone').orderId)
  network.mockResolvedValueOnce(Response.json({ code: 200, data: null }))
  await form.initPatient({ patientId: 'gone', patientName: '李明', patientGender: 1, patientBirthday: '1990-01-01' })
  expect(form.patientForm.value).toMatchObject({ patientName: '李明', gender: 1, birthday: '1990-01-01' })
  expect(await save(form)).toEqual({ patientId: 'gone' })
})

it('a patient without a name gets the one that is typed', async () => {
  const patient = addPatient(backend, clinicId, former)
  Object.assign(patient, { name: null })
  const form = open(caseOf(patient.patientId).orderId)
  await form.initPatient({ patientId: patient.patientId })
  form.patientForm.value.patientName = '李敏'
  expect(await save(form)).toEqual({ patientId: patient.patientId })
  expect(patient.name).toBe('李敏')
})

it('a patient whose case was not saved is made anew in another clinic', async () => {
  const { userId } = backend.state.accounts.find(({ phone }) => phone === '13800000001')!
  for (const [at, clinicId] of ['c1', 'c2'].entries()) {
    setStorage('clinicId', clinicId)
    setStorage('currentUserId', userId)
    setStorage('token', newToken(backend, userId, clinicId))
    const form = open()
    Object.assign(form.patientForm.value, { patientName: '李明', gender: 0 })
    const { patientId } = await save(form)
    expect(backend.state.patients.filter(({ name }) => name === '李明')[at]).toMatchObject({ patientId, clinicId })
  }
})
