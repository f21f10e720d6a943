import { shallowRef } from 'vue'
import { onShow, usePage } from '@/host'
import { type Address, deliveryAddressListAddress } from '@/api/address'
import { askAddress } from '@/common/address/askAddress'
import { useLatest } from '@/utils/latest'

/** Where an exchange is sent: `usual` until another is taken from the address book, which may change it too. */
export function useParcelAddress(
  usual: (addresses: Address[]) => Address | undefined,
  isAsked: () => boolean | undefined,
) {
  const page = usePage()
  const address = shallowRef<Partial<Address>>({})

  const { ask: load } = useLatest(deliveryAddressListAddress, ({ data }) => {
    address.value = data.find(({ id }) => id === address.value.id) ?? usual(data) ?? {}
  })
  onShow(() => isAsked() && load())

  async function choose(type?: string): Promise<void> {
    address.value = (await askAddress(page, type)) ?? address.value
  }

  return { address, load, choose }
}
