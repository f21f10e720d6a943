import { useTimeoutFn } from '@vueuse/core'
import { computed, ref } from 'vue'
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
const CHANGEABLE = ['name', 'gender', 'birthday', 'mobile'] as const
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

/** A patient as the back-end holds him. */
interface HeldPatient extends Patient {
  /** He is the order's own, was chosen from the list, or made here for a case that may not be saved yet. */
  from: 'order' | 'list' | 'here'
  /** A correction has had no answer: nobody knows what is stored. */
  isUnsure?: boolean
}

/** What is typed of a patient, with what the record of a known one holds besides. */
interface PatientOnScreen extends Partial<Patient> {
  patientName: string
}

export interface TypedPatient extends PatientOnScreen {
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
  const patientForm = ref<PatientOnScreen>({ patientName: '', birthday: '', mobile: '' })
  /** Whom it is about; under another name it may be another patient. */
  let held: HeldPatient | undefined
  /** He came with a birthday; what is picked here can be corrected, also after a refused save. */
  const cameWithBirthday = ref(false)
  /** His, not that of another one who is being named. */
  const hasBirthday = computed(() => {
    const { name, patientName } = patientForm.value
    return cameWithBirthday.value && patientName.trim() === name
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

  function show(patient: PatientOnScreen, known?: HeldPatient): void {
    patientForm.value = patient
    held = known
    birthday = patient.birthday
    cameWithBirthday.value = known?.from !== 'here' && !isEmpty(known?.birthday)
  }

  function take(patient: Patient, from: HeldPatient['from']): void {
    const name = patient.name.trim()
    const age = isEmpty(patient.birthday) ? undefined : patient.age
    const known = { ...patient, name, age }
    show({ ...known, patientName: name }, { ...known, from })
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
    const scan = toRecord(data?.scanOrderInfo)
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
  function isOutdated({ patientId, held }: TypedPatient, ownId?: string): boolean {
    // An older version of the app has kept him in another form.
    if (patientId !== held?.patientId) return true
    return !isEmpty(ownId) && ownId !== patientId && (!held || held.from === 'order')
  }

  /** What was typed before holds. */
  async function initPatient({ patientId, patientName }: Partial<OrderRecord>, typed?: TypedPatient): Promise<void> {
    if (typed && !isOutdated(typed, patientId)) {
      const { held: known, ...patient } = typed
      show(patient, known)
    } else if (!isEmpty(patientId)) take((await loadPatient({ patientId })).data, 'order')
    else if (!isEmpty(props.orderId) && isEmpty(patientName)) await readScan()
    ageChanged()
  }

  /** Another name is another patient's, unless nothing but this case knows the former one. */
  async function isHis(name: string, known: HeldPatient): Promise<boolean> {
    if (isEmpty(known.name) || name === known.name || known.from === 'here') return true
    return !chosen.has(known.patientId) && isOnlyPatientOf(props.orderId, known)
  }

  async function correct(known: HeldPatient, about: PatientForm): Promise<void> {
    const patient = { ...patientForm.value, name: patientForm.value.patientName }
    if (!known.isUnsure && CHANGEABLE.every((key) => patient[key] === known[key])) return
    const orderId = (await isPatientOf(props.orderId, known.patientId)) ? props.orderId : undefined
    held = { ...known, isUnsure: true }
    await updatePatientInfo({ ...patient, ...about, orderId }).catch((error: unknown) => {
      // Nothing is stored after an expired sign-in either.
      if (error instanceof RequestFailed && error.code !== undefined) held = known
      throw error
    })
    held = { ...known, ...patient, isUnsure: undefined }
    patientForm.value.name = patient.name
  }

  /** He has nothing of a former one but what is on the screen. */
  async function make(about: PatientForm): Promise<void> {
    const { patientName, gender = 2, age, birthday } = patientForm.value
    const patient = { name: patientName, gender, age, birthday, mobile: '' }
    const patientId = await makePatient({ ...UNKNOWN, ...patient, ...about })
    show({ ...patient, patientId, patientName }, { ...patient, patientId, from: 'here' })
  }

  /** Returns the patient of the case, made or corrected on the way. */
  async function getPatient(orderType: OrderType): Promise<{ patientId?: string }> {
    const name = patientForm.value.patientName.trim()
    if (!name) return {}
    patientForm.value.patientName = name

    const about = { orderType, series: props.selSeries || undefined }
    if (held && (await isHis(name, held))) await correct(held, about)
    else await make(about)
    if (held?.from === 'here') awaitCase(held.patientId, held)
    return { patientId: held?.patientId }
  }

  return {
    patientForm,
    hasBirthday,
    choose,
    typed: (): TypedPatient => ({ ...patientForm.value, held }),
    setAge,
    ageTyped,
    setBirthday,
    initPatient,
    getPatient,
  }
}
