import { useTimeoutFn } from '@vueuse/core'
import { computed, ref, shallowRef } from 'vue'
import { imageDetail } from '@/api/caseCreation'
import { type Patient, type PatientForm, getPatient as loadPatient, updatePatientInfo } from '@/api/patient'
import { RequestFailed } from '@/api/requst'
import { birthdayAtAge } from '@/domain/patient/birthday'
import type { OrderType } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { toRecord } from '@/utils/records'
import { formatShiningAge, getAge } from '@/utils/time/age'
import type { DateValue } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'
import { awaitCase, makePatient } from './makePatient'
import { isOnlyPatientOf, isPatientOf } from './patientCases'

const AGE_SETTLED = 1000
const OLDEST = 150
const CHANGEABLE = ['name', 'gender', 'birthday'] as const
/** What nobody asks of a new patient. */
const UNKNOWN = {
  avatarPath: '',
  headPic: '',
  mobileOwner: '',
  nickname: '',
  remark: '',
  sourceId: '',
  medicalNumber: null,
}
const SCANNED_SEX: Record<string, number> = { male: 0, female: 1, undefined: 2 }

/** Who was found in the list keeps his name, also where he has no other case. */
const chosen = new Set<string>()

/** A patient whom the back-end knows. */
interface HeldPatient {
  /** As it holds him. */
  record: Patient
  /** He is the order's own, was chosen from the list, or made here for a case that may not be saved yet. */
  from: 'order' | 'list' | 'here'
  /** A correction has had no answer: nobody knows what is stored. */
  isUnsure?: boolean
}

export interface TypedPatient extends Pick<Partial<Patient>, 'gender' | 'age' | 'birthday'> {
  patientName: string
  /** Whom it is about. Who puts his former data back after a save has changed something, too. */
  held?: HeldPatient
}

interface Case {
  orderId?: string | null
  /** The series that is noted with the patient. */
  selSeries?: string
}

/** The patient of a case: a new one, one that was found, or that of a saved order. */
export function usePatient(props: Case, ageChange: (age: TypedPatient['age']) => void) {
  const patientForm = ref<Omit<TypedPatient, 'held'>>({ patientName: '', birthday: '' })
  /** Whom it is about; under another name it may be another patient. */
  const held = shallowRef<HeldPatient>()
  /** He came with a birthday; what is picked here for one who had none, or for another one, can be corrected. */
  const hasBirthday = computed(() => {
    const { record, from } = held.value ?? {}
    return from !== 'here' && !isEmpty(record?.birthday) && patientForm.value.patientName.trim() === record?.name
  })
  /** The birthday before an age was typed over it, digit by digit. */
  let birthday: string | undefined

  const { isPending, start: ageChanged, stop } = useTimeoutFn(tellAge, AGE_SETTLED, { immediate: false })

  function tellAge(): void {
    stop()
    ageChange(patientForm.value.age)
  }

  /** Nobody types on: whoever goes straight to the next step hears of it before. */
  const ageTyped = () => isPending.value && tellAge()

  function show({ held: known, ...patient }: TypedPatient): void {
    patientForm.value = patient
    held.value = known
    birthday = patient.birthday
  }

  function take(patient: Patient, from: HeldPatient['from']): void {
    // Some have no name yet.
    const record = { ...patient, name: (patient.name ?? '').trim() }
    const age = isEmpty(record.birthday) ? undefined : record.age
    show({ patientName: record.name, gender: record.gender, age, birthday: record.birthday, held: { record, from } })
  }

  function choose(patient: Patient): void {
    chosen.add(patient.patientId)
    take(patient, 'list')
    tellAge()
  }

  function setAge(text: string | number): void {
    if (isEmpty(text)) return
    const age = Math.max(0, Math.min(Number(text), OLDEST))
    const { birthday: shown } = patientForm.value
    const known = isEmpty(shown) ? undefined : (birthday ?? shown)
    Object.assign(patientForm.value, { age, birthday: birthdayAtAge(age, known) })
    ageChanged()
  }

  function setBirthday(day: string): void {
    birthday = day
    Object.assign(patientForm.value, { age: Number(getAge(day)), birthday: day })
    tellAge()
  }

  /** A model from a scanner's platform brings the patient along. */
  async function readScan(): Promise<void> {
    const { data } = await imageDetail({ orderId: props.orderId! })
    const scan = toRecord(data.scanOrderInfo)
    if (!scan) return
    Object.assign(patientForm.value, {
      patientName: scan.patientName ?? '',
      gender: SCANNED_SEX[String(scan.patientSex)],
    })
    setAge(formatShiningAge(scan.patientAge as DateValue) ?? '')
  }

  /**
   * A colleague has named another patient than the one who was corrected here. Where nobody was known yet, the order's
   * patient may also come from a save that was still on its way.
   */
  function isOutdated({ held: known, ...typed }: TypedPatient, ownId?: string): boolean {
    // An older version of the app has kept him in another form.
    if ('patientId' in typed) return true
    return !isEmpty(ownId) && ownId !== known?.record.patientId && (!known || known.from === 'order')
  }

  /** The order names its patient also where his own record is gone. */
  async function readPatient(patientId: string, order: Partial<OrderRecord>): Promise<Patient> {
    const { patientName: name = '', patientGender: gender = 2, patientBirthday: birthday } = order
    const { data } = await loadPatient({ patientId })
    return data ?? { patientId, name, gender, birthday, age: Number(getAge(birthday)) }
  }

  /** What was typed before holds. */
  async function initPatient(order: Partial<OrderRecord>, typed?: TypedPatient): Promise<void> {
    const { patientId, patientName } = order
    if (typed && !isOutdated(typed, patientId)) show(typed)
    else if (!isEmpty(patientId)) take(await readPatient(patientId, order), 'order')
    else if (!isEmpty(props.orderId) && isEmpty(patientName)) await readScan()
    ageChanged()
  }

  /** Another name is another patient's, unless nothing but this case knows the former one. */
  async function isHis(name: string, { record, from }: HeldPatient): Promise<boolean> {
    if (isEmpty(record.name) || name === record.name || from === 'here') return true
    return !chosen.has(record.patientId) && isOnlyPatientOf(props.orderId, record)
  }

  async function correct(known: HeldPatient, about: PatientForm): Promise<void> {
    const { patientName: name, ...typed } = patientForm.value
    const record = { ...known.record, ...(typed as Patient), name }
    if (!known.isUnsure && CHANGEABLE.every((key) => record[key] === known.record[key])) return
    const orderId = (await isPatientOf(props.orderId, record.patientId)) ? props.orderId : undefined
    held.value = { ...known, isUnsure: true }
    await updatePatientInfo({ ...patientForm.value, ...record, ...about, orderId }).catch((error: unknown) => {
      // Nothing is stored after an expired sign-in either.
      if (error instanceof RequestFailed && error.code !== undefined) held.value = known
      throw error
    })
    held.value = { record, from: known.from }
  }

  /** He has nothing of a former one but what is on the screen. */
  async function make(about: PatientForm): Promise<void> {
    const { patientName: name, gender = 2, age, birthday } = patientForm.value
    const patient = { name, gender, age, birthday, mobile: '' }
    take({ ...patient, patientId: await makePatient({ ...UNKNOWN, ...patient, ...about }) }, 'here')
  }

  /** Returns the patient of the case, made or corrected on the way. */
  async function getPatient(orderType: OrderType): Promise<{ patientId?: string }> {
    const name = patientForm.value.patientName.trim()
    if (!name) return {}
    patientForm.value.patientName = name

    const about = { orderType, series: props.selSeries || undefined }
    if (held.value && (await isHis(name, held.value))) await correct(held.value, about)
    else await make(about)
    const { record, from } = held.value!
    if (from === 'here') awaitCase(record.patientId, record)
    return { patientId: record.patientId }
  }

  return {
    patientForm,
    held,
    hasBirthday,
    choose,
    typed: (): TypedPatient => ({ ...patientForm.value, held: held.value }),
    setAge,
    ageTyped,
    setBirthday,
    initPatient,
    getPatient,
  }
}
