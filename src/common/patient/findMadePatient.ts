import { type Patient, type PatientForm, getPatient, getPatientAllInfo } from '@/api/patient'

export interface SentPatient extends Pick<PatientForm, 'gender' | 'birthday' | 'mobile'> {
  name: string
}

/** The patient that an earlier try has made although its answer was lost. */
export async function findMadePatient(sent: SentPatient): Promise<Patient | undefined> {
  const { name, gender, birthday, mobile } = sent
  const { data } = await getPatientAllInfo({ condition: name, pageNum: 1, pageSize: 10, whetherPage: true })
  const alike = data.list.filter((one) => one.name === name && one.gender === gender)
  const records = await Promise.all(alike.map(async ({ patientId }) => (await getPatient({ patientId })).data))
  return records.find((one) => (one.birthday || '') === (birthday || '') && (one.mobile || '') === (mobile || ''))
}
