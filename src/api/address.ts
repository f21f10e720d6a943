import type { Id } from '@/utils/values'
import { partner, path, tayuline, tenant } from './areas'
import { sendOnce } from './sendOnce'

/** Where parcels of the clinic go to or are picked up. */
export interface Address {
  id: Id
  name: string
  phone: string
  province: string
  city: string
  district: string
  address: string
  /** 1: the default one. */
  isDefault: number
  /** 1: the clinic's own, 0: a personal one. */
  isMain: number
}

export const deliveryAddressListAddress = () => tenant.postList<Address>('/deliveryAddress/listAddress')

/** Regions are sent as "code●name". */
interface SavedAddress extends Partial<Address> {
  clinicId?: string
}

const allAddresses = async () => (await deliveryAddressListAddress()).data

export const deliveryAddressupdateAddress = (address: SavedAddress) =>
  tenant.post('/deliveryAddress/updateAddress', { ...address, isDefault: 0 })

export const addAddressOnce = (address: SavedAddress) =>
  sendOnce('new address', {
    wish: address,
    look: allAddresses,
    isOurs: ({ name, phone }) => name === address.name || phone === address.phone,
    send: () => tenant.post('/deliveryAddress/addAddress', address),
    edit: ({ id }) => deliveryAddressupdateAddress({ ...address, id }),
  })

/** Gone is what the list has no more. */
export const deleteAddressOnce = (id: Id) =>
  sendOnce(`address ${id}`, {
    look: async () => ((await allAddresses()).some((one) => one.id === id) ? [] : [{ id }]),
    send: () => tenant.post('/deliveryAddress/delAddress', { id }),
    done: '删除成功',
  })

export const deliveryAddresssetDefault = (data: { id: Id }) => tenant.post('/deliveryAddress/setDefault', data)

/** In yuan: for each kind of order a fee, a flag and the amount from which its parcels are free. Empty: all are. */
export const queryAreaExpressFee = (addressId: Id) =>
  tayuline.getRecord<Record<string, number | boolean>>(path`/areaExpressFee/get/${addressId}`)

interface Region {
  code: string
  zh: string
}

export interface Province extends Region {
  cities?: (Region & { districts?: Region[] })[]
}

/** The answer of the partner's platform tells its success by `resultID`. */
export const cityData = () => partner.postList<Province>('/api/getAddress')

export const switchclinic = () => tenant.post('/v1/clinics')
