import { getStorage, setStorage } from '@/host'
import { WHOLE_LIST } from '@/api/lists'
import { type PatientForm, addPatientInfo, getPatient, getPatientAllInfo } from '@/api/patient'
import { sendOnce } from '@/api/sendOnce'
import { whoIsSignedIn } from '@/utils/session'

declare module '@/host/storage' {
  interface StorageKeys {
    /** He was made for a case that is not saved yet: whoever begins it anew in the same clinic, `owner`, means him. */
    newPatient: { owner: string | undefined; patientId: string; person: string }
  }
}

type Person = Pick<PatientForm, 'name' | 'gender' | 'birthday'>

const personOf = ({ name, gender, birthday }: Person) => `${name?.trim()} ${gender} ${birthday || ''}`

/** The clinic's patients of this name, sex and birthday, which their list does not tell. */
async function findAlike(person: Person): Promise<{ id: string }[]> {
  const { name = '', gender } = person
  const { data } = await getPatientAllInfo({ ...WHOLE_LIST, condition: name })
  const named = data.list.filter((one) => one.name?.trim() === name && one.gender === gender)
  const records = await Promise.all(named.map(async ({ patientId }) => (await getPatient({ patientId })).data))
  return records.flatMap((one) => (personOf(one) === personOf(person) ? { id: one.patientId } : []))
}

/** Returns the new patient's id: the same one where his case is begun anew. */
export async function makePatient(patient: PatientForm): Promise<string> {
  const person = personOf(patient)
  const made = getStorage('newPatient')
  if (made?.person === person && made.owner === whoIsSignedIn()) return made.patientId
  const { id } = await sendOnce(`patient ${person}`, {
    look: () => findAlike(patient),
    send: async () => (await addPatientInfo(patient)).data,
  })
  return id
}

export const awaitCase = (patientId: string, person: Person) =>
  setStorage('newPatient', { owner: whoIsSignedIn(), patientId, person: personOf(person) })
