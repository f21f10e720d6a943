import { isEmpty } from '../values'
import { type DateValue, labTime } from './labTime'

/** Whole years since a day of birth; undefined when it is no date. */
function yearsSince(birth: DateValue): number | undefined {
  const day = (value?: DateValue) => Number(labTime(value).format('YYYYMMDD'))
  const years = Math.floor((day() - day(birth)) / 10000)
  return Number.isNaN(years) ? undefined : years
}

export function getAge(birth: string | null | undefined): number | '-' {
  return isEmpty(birth) ? '-' : (yearsSince(birth) ?? '-')
}

export function ageNum(birth: string | null | undefined): string {
  const age = Number(getAge(birth))
  return age > 0 ? `${age}岁` : ''
}

/** Scanner platforms give a date of birth or the age itself, with or without its unit. */
export function formatShiningAge(value: DateValue | null | undefined): number | undefined {
  if (isEmpty(value)) return undefined
  const age = /^(\d{1,3})\s*(岁|y)?$/i.exec(String(value))
  return age ? Number(age[1]) : yearsSince(value)
}

export const getAgeByBirth = formatShiningAge
