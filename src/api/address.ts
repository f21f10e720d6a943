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

export const deliveryAddressListAddress = () => tenant.post<Address[]>('/deliveryAddress/listAddress')

/** Regions are sent as "code●name". */
interface SavedAddress extends Partial<Address> {
  clinicId?: string
}

const allAddresses = async () => (await deliveryAddressListAddress()).data ?? []

/** Returns the id of the address that an earlier try has made, which can be changed; none where this one was added. */
export async function addAddressOnce(address: SavedAddress): Promise<Id | undefined> {
  const isOurs = ({ name, phone }: Address) => name === address.name || phone === address.phone
  const made = await sendOnce<Address, SavedAddress>('new address', {
    look: allAddresses,
    isOurs,
    async send() {
      await tenant.post('/deliveryAddress/addAddress', address)
      return address
    },
  })
  if (made === address || made.id) return made.id
  // That one was still on its way, and was answered without an id.
  const earlier = (await allAddresses()).find((one) => isOurs(one) && one.address === made.address)
  return earlier?.id ?? addAddressOnce(address)
}

export const deliveryAddressupdateAddress = (address: SavedAddress) =>
  tenant.post('/deliveryAddress/updateAddress', address)

/** Gone is what the list has no more. */
export const deleteAddressOnce = (id: Id) =>
  sendOnce(`address ${id}`, {
    look: async () => ((await allAddresses()).some((one) => one.id === id) ? [] : [{ id }]),
    send: () => tenant.post('/deliveryAddress/delAddress', { id }),
  })

export const deliveryAddresssetDefault = (data: { id: Id }) => tenant.post('/deliveryAddress/setDefault', data)

/** In yuan: for each kind of order a fee, a flag and the amount from which its parcels are free. */
export const queryAreaExpressFee = (addressId: Id) =>
  tayuline.get<Record<string, number | boolean | null>>(path`/areaExpressFee/get/${addressId}`)

interface Region {
  code: string
  zh: string
}

export interface Province extends Region {
  cities: (Region & { districts: Region[] })[]
}

/** The answer of the partner's platform tells its success by `resultID`. */
export const cityData = () => partner.post<Province[]>('/api/getAddress')

export const switchclinic = () => tenant.post('/v1/clinics')
