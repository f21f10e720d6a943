import { isEmpty } from '@/utils/values'

interface Address {
  id?: number | string
  province?: string
  city?: string
  district?: string
  address?: string
}

/** The clinic's own, its usual one, or somebody's. */
export type AddressOwner = '机构' | '默认' | '个人'

export function ownerOf({ isMain, isDefault }: { isMain?: number; isDefault?: number }): AddressOwner {
  if (isMain === 1) return '机构'
  return isDefault === 1 ? '默认' : '个人'
}

export const ADDRESS_DELETED = '收货地址已删除，请重新选择'

export function addressText(record?: Address): string {
  if (!record || isEmpty(record.id)) return ''
  const { province, city, district, address } = record
  return [province, city, district, address].filter((part) => !isEmpty(part)).join('')
}
