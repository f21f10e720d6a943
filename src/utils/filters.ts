import { picture } from './tables/picture'
import { isEmpty } from './values'

export { grindCostPrice, postCorePrice, tablePrice } from './denture/denturePrice'
export { ageNum } from './time/age'
export { dayFormart } from './time/dates'

interface Address {
  id?: number | string
  province?: string
  city?: string
  district?: string
  address?: string
}

export function addressText(record?: Address | null): string {
  if (!record || isEmpty(record.id)) return ''
  const { province, city, district, address } = record
  return [province, city, district, address].filter((part) => !isEmpty(part)).join('')
}

/** Address of the icon for 0 male and 1 female; none for others. */
export function genderIcon(gender: number | string | null | undefined): string {
  const icon = { 0: 'male', 1: 'female' }[String(gender)]
  return icon ? picture(`gender/${icon}.png`) : ''
}

/** Whose abutment an implant gets. */
export function analogText(row: { hasAnalog?: boolean; analog?: boolean; implantType?: string }): string {
  if (row.hasAnalog) return row.analog ? '购买基台' : '自寄基台'
  return row.implantType === '其他' ? '自寄基台' : '-'
}

/** Asks the file store for a picture in the small form that lists show. */
export function obsStyleUtils(address: string | null | undefined): string {
  if (isEmpty(address)) return ''
  if (address.includes('x-image-process')) return address
  return `${address}${address.includes('?') ? '&' : '?'}x-image-process=style/tayu100`
}
