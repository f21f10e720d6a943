import { isEmpty } from '@/utils/values'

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
