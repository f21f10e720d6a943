import { onBeforeUnmount, ref } from 'vue'
import { imageDetail } from '@/api/caseCreation'
import { type Patient, addPatientInfo, getPatient as loadPatient, updatePatientInfo } from '@/api/patient'
import type { OrderRecord } from '@/domain/records/order'
import { toRecord } from '@/utils/records'
import { formatShiningAge, getAge } from '@/utils/time/age'
import type { DateValue } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'
import { birthdayAtAge } from './birthday'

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

/** What is typed of a patient, with what the record of a chosen one holds besides. */
interface PatientFields extends Partial<Patient> {
  patientName: string
}

/** What a wizard's basic information holds. */
export interface BasicFields {
  doctorName: string
  doctorMobile: string
  patient: PatientFields
}

/** The patient that a case gets. */
export type CasePatient = Pick<PatientFields, 'patientId' | 'patientName' | 'gender' | 'age'>

interface Case {
  orderId?: string | null
  /** The series that is noted with the patient. */
  selSeries?: string
}

/** The patient of a case: a new one, one that was found, or that of a saved order. */
export function usePatient(props: Case, ageChange: (age: PatientFields['age']) => void) {
  const patientForm = ref<PatientFields>({ patientName: '', birthday: '', mobile: '' })
  /** The chosen patient as the back-end holds it. */
  let stored: PatientFields | undefined
  /** The birthday before an age was typed over it, digit by digit. */
  let birthday: string | undefined
  let settled: ReturnType<typeof setTimeout> | undefined

  function ageChanged(): void {
    clearTimeout(settled)
    settled = setTimeout(() => ageChange(patientForm.value.age), AGE_SETTLED)
  }
  onBeforeUnmount(() => clearTimeout(settled))

  function take(patient: Patient): void {
    birthday = patient.birthday
    const age = isEmpty(birthday) ? undefined : patient.age
    patientForm.value = { ...patient, patientName: patient.name, age }
    stored = { ...patientForm.value }
    ageChanged()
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
    ageChanged()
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

  async function initPatient(order: Partial<OrderRecord>): Promise<void> {
    if (!isEmpty(props.orderId) && isEmpty(order.patientName)) await readScan()
    else if (order.patientId) take((await loadPatient({ patientId: order.patientId })).data)
  }

  /** The next `getPatient` makes a new patient, who has nothing of the former one but what is on the screen. */
  function resetPatient(): void {
    const { patientName, gender, age, birthday } = patientForm.value
    patientForm.value = { patientName, gender, age, birthday, mobile: '' }
    stored = undefined
  }

  /** Answers the patient of the case, made or updated on the way. */
  async function getPatient(orderType: number): Promise<CasePatient> {
    const name = patientForm.value.patientName.trim()
    if (stored && stored.name !== name && isEmpty(props.orderId)) resetPatient()
    if (!name) return { ...patientForm.value, patientId: undefined }
    Object.assign(patientForm.value, { name, patientName: name })
    const form = patientForm.value
    const about = { orderType, series: props.selSeries || undefined }
    if (isEmpty(form.patientId)) {
      const { birthday, mobile, age, gender = 2 } = form
      const { data } = await addPatientInfo({ ...UNKNOWN, name, gender, birthday, age, mobile, ...about })
      Object.assign(form, { patientId: data.id, gender })
    } else if (CHANGEABLE.some((key) => form[key] !== stored?.[key])) {
      await updatePatientInfo({ ...form, orderId: props.orderId, ...about })
    }
    stored = { ...form }
    return { ...form }
  }

  return { patientForm, take, setAge, setBirthday, initPatient, resetPatient, getPatient }
}
