import { getAge } from '@/utils/time/age'
import { DATE } from '@/utils/time/formats'
import { labTime } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

/** The day of birth of somebody who is this old today; of a known one the day and month stay. */
export function birthdayAtAge(age: number, known?: string): string {
  const year = labTime().year() - age
  if (isEmpty(known)) return `${year}-01-01`
  const birthday = labTime(known).year(year)
  const isYetToCome = Number(getAge(birthday.format(DATE))) < age
  return (isYetToCome ? birthday.subtract(1, 'year') : birthday).format(DATE)
}
