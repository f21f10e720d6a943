import { ADDRESS_DELETED } from '@/domain/address'
import { type Ask, refuse } from '../area'

export interface Address {
  id: number
  clinicId: string
  name: string
  phone: string
  /** Names as they are shown. */
  province: string
  city: string
  district: string
  address: string
  /** 1: the clinic's own, 0: a personal one. */
  isMain: number
  /** 1: the default one. */
  isDefault: number
}

declare module '../area' {
  interface State {
    addresses: Address[]
  }
}

export const ownAddress = ({ state, clinic }: Ask, addressId: unknown): Address =>
  state.addresses.find(({ id, clinicId }) => id === Number(addressId) && clinicId === clinic.clinicId) ??
  refuse('地址不存在')

/** Nothing is sent to a place that has been deleted since it was chosen, nor to another clinic's. */
export function checkAddress({ state, clinic }: Pick<Ask, 'state' | 'clinic'>, addressId: unknown) {
  const isOwn = state.addresses.some(({ id, clinicId }) => id === Number(addressId) && clinicId === clinic.clinicId)
  if (addressId && !isOwn) refuse(ADDRESS_DELETED)
}
