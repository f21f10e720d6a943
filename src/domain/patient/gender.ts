import { picture } from '@/utils/picture'
import type { Texts } from '@/utils/tableTypes'

export const GENDER: Texts = { 0: '男', 1: '女', 2: '-' }

/** Address of the icon for 0 male and 1 female; none for others. */
export function genderIcon(gender: number | string | null | undefined): string {
  const icon = { 0: 'male', 1: 'female' }[String(gender)]
  return icon ? picture(`gender/${icon}.png`) : ''
}
