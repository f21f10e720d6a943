import { picture } from '@/utils/picture'
import { getAgeByBirth } from '@/utils/time/age'
import type { DateValue } from '@/utils/time/labTime'
import { isEmpty } from '@/utils/values'

/** Up to which age each picture is meant. */
const BANDS: { upTo: number; girl: string; boy: string }[] = [
  { upTo: 6, girl: 'girl0_6', boy: 'boy0_6' },
  { upTo: 15, girl: 'girl7_15', boy: 'boy7_15' },
  { upTo: 30, girl: 'girl16_30', boy: 'boy16-30' },
  { upTo: 50, girl: 'girl31_50', boy: 'boy31_50' },
  { upTo: Infinity, girl: 'girl51', boy: 'boy51' },
]

/** The picture for a patient without one of their own. */
export function getGenderAvatarDefaults(
  age: number | string | undefined,
  birth: DateValue | undefined,
  gender: number | string | undefined,
): string {
  const years = isEmpty(age) ? getAgeByBirth(birth) : parseInt(String(age))
  const band = BANDS.find(({ upTo }) => Number(years) <= upTo)
  if (isEmpty(gender) || !band) return picture('patient_avatar_deraut.png')
  return picture(`gender/${Number(gender) === 1 ? band.girl : band.boy}.png`)
}
