import { useTimeoutFn } from '@vueuse/core'
import { ref } from 'vue'
import { imageDetail } from '@/api/caseCreation'
import { WHOLE_LIST } from '@/api/lists'
import { orderBaseInfo, orderList } from '@/api/order'
import { type Patient, getPatient as loadPatient, updatePatientInfo } from '@/api/patient'
import { RequestFailed } from '@/api/requst'
import { birthdayAtAge } from '@/domain/patient/birthday'
import type { OrderType } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { toRecord } from '@/utils/records'
import { formatShiningAge, getAge } from '@/utils/time/age'
import type { DateValue } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'
import { awaitCase, makePatient, personOf } from './makePatient'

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
export interface TypedPatient extends Partial<Patient> {
  patientName: string
  /** Whose name it corrects; under any other one it is another patient. */
  ownId?: string
  /** Made here; the order may not know him yet. */
  madeId?: string
  /** A correction has had no answer: nobody knows what is stored, nor whose case it is by now. */
  isUnsure?: boolean
  /** What the back-end holds of him: who puts his former data back has changed something, too. */
  held?: unknown[]
}

interface Case {
  orderId?: string | null
  /** The series that is noted with the patient. */
  selSeries?: string
}

/** The patient of a case: a new one, one that was found, or that of a saved order. */
export function usePatient(props: Case, ageChange: (age: TypedPatient['age']) => void) {
  const patientForm = ref<TypedPatient>({ patientName: '', birthday: '', mobile: '' })
  /** The patient came with a birthday; what is picked here can be corrected, also after a refused save. */
  const hasBirthday = ref(false)
  /** The chosen patient as the back-end holds it. */
  let stored: TypedPatient | undefined
  /** The order's own patient, or one that was made here, gets another name; any other name is another patient. */
  let ownId: string | undefined
  let madeId: string | undefined
  const isOurs = (id?: string) => !isEmpty(id) && [ownId, madeId].includes(id)
  let isUnsure = false
  /** The birthday before an age was typed over it, digit by digit. */
  let birthday: string | undefined

  const { isPending, start: ageChanged, stop } = useTimeoutFn(tellAge, AGE_SETTLED, { immediate: false })

  function tellAge(): void {
    stop()
    ageChange(patientForm.value.age)
  }

  /** Nobody types on: whoever goes straight to the next step hears of it before. */
  const ageTyped = () => isPending.value && tellAge()

  function take(patient: Patient): void {
    birthday = patient.birthday
    hasBirthday.value = !isEmpty(birthday)
    const name = patient.name.trim()
    const age = isEmpty(birthday) ? undefined : patient.age
    patientForm.value = { ...patient, name, patientName: name, age }
    stored = { ...patientForm.value }
    ageChanged()
  }

  function choose(patient: Patient): void {
    take(patient)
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

  const loadAndTake = async (patientId: string) => take((await loadPatient({ patientId })).data)

  async function initPatient(order: Partial<OrderRecord>): Promise<void> {
    ownId = order.patientId || undefined
    if (ownId) await loadAndTake(ownId)
    else if (!isEmpty(props.orderId) && isEmpty(order.patientName)) await readScan()
  }

  /** What was typed before holds, unless it is about a patient in whose place a colleague has named another one since. */
  async function takeUp({
    ownId: ownBefore,
    madeId: madeBefore,
    isUnsure: wasUnsure = false,
    held: _,
    ...typed
  }: TypedPatient): Promise<void> {
    const { patientId } = typed
    const isOther = ownId && ![ownBefore, madeBefore].includes(ownId)
    // Chosen here, or still being corrected: the save will ask.
    const isWanted = wasUnsure || (patientId && !ownBefore)
    if (isOther && !isWanted) return
    ownId = ownBefore
    madeId = madeBefore
    isUnsure = wasUnsure
    if (!patientId) stored = undefined
    else if (patientId !== stored?.patientId) await loadAndTake(patientId)
    patientForm.value = typed
  }

  async function hasOtherCase(patient: TypedPatient): Promise<boolean> {
    const lists = await Promise.all(
      [false, true].map((holdBox) => orderList({ ...WHOLE_LIST, keyWords: patient.name, holdBox })),
    )
    return lists
      .flatMap(({ data }) => data.list)
      .some(
        ({ orderId, patientName, gender, birthday }) =>
          personOf({ name: patientName, gender, birthday }) === personOf(patient) && orderId !== props.orderId,
      )
  }

  /**
   * Under another name it is another patient, who has nothing of the former one but what is on the screen. The order's
   * own patient gets that name, unless he was chosen by mistake: his other cases keep him.
   */
  async function letGo(): Promise<void> {
    const { patientName, gender, age, birthday } = patientForm.value
    if (!stored?.name || stored.name === patientName.trim()) return
    if (isOurs(stored.patientId) && !(await hasOtherCase(stored))) return
    patientForm.value = { patientName, gender, age, birthday, mobile: '' }
    stored = undefined
  }

  /** A colleague has named another patient, whom a correction that is stored with the case would replace. */
  async function isReplaced(): Promise<boolean> {
    if (isUnsure || isEmpty(props.orderId)) return false
    const { patientId } = (await orderBaseInfo({ orderId: props.orderId! })).data ?? {}
    return !isEmpty(patientId) && ![ownId, patientForm.value.patientId].includes(patientId)
  }

  /** Returns the patient of the case, made or updated on the way. */
  async function getPatient(orderType: OrderType): Promise<TypedPatient> {
    const name = patientForm.value.patientName.trim()
    if (!name) return { ...patientForm.value, patientId: undefined }
    Object.assign(patientForm.value, { name, patientName: name })

    const form = patientForm.value
    const about = { orderType, series: props.selSeries || undefined }
    if (isEmpty(form.patientId)) {
      const { birthday, mobile, age, gender = 2 } = form
      madeId = await makePatient({ ...UNKNOWN, name, gender, birthday, age, mobile, ...about })
      Object.assign(form, { patientId: madeId, gender })
      stored = { ...form }
    }
    if (isUnsure || CHANGEABLE.some((key) => form[key] !== stored?.[key])) {
      const orderId = (await isReplaced()) ? undefined : props.orderId
      const wasUnsure = isUnsure
      isUnsure = true
      await updatePatientInfo({ ...form, orderId, ...about }).catch((error: unknown) => {
        // Nothing is stored after an expired sign-in either.
        if (error instanceof RequestFailed && error.code !== undefined) isUnsure = wasUnsure
        throw error
      })
      isUnsure = false
    }
    stored = { ...patientForm.value }
    if (isOurs(stored.patientId)) awaitCase(stored.patientId!, stored)
    return { ...stored }
  }

  return {
    patientForm,
    hasBirthday,
    /** Whose data the saved order holds. */
    isOwn: () => !isEmpty(props.orderId) && isOurs(patientForm.value.patientId),
    choose,
    takeUp,
    /** Without `name`, which a save takes from `patientName`: it may still be one that was refused. */
    typed: (): TypedPatient => ({
      ...patientForm.value,
      name: undefined,
      held: stored && CHANGEABLE.map((key) => stored![key]),
      ownId,
      madeId,
      ...(isUnsure && { isUnsure }),
    }),
    setAge,
    ageTyped,
    setBirthday,
    initPatient,
    letGo,
    getPatient,
  }
}
