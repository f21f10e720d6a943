import { until } from '@vueuse/core'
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

  const list = useLatest(deliveryAddressListAddress, ({ data }) => {
    address.value = data.find(({ id }) => id === address.value.id) ?? usual(data) ?? {}
  })
  onShow(() => isAsked() && list.ask())

  async function choose(type?: string): Promise<void> {
    address.value = (await askAddress(page, type)) ?? address.value
  }

  /** Before anything is sent: waits for an address that is on its way, and asks again for a lost one. */
  async function settle(): Promise<void> {
    if (address.value.id) return
    await until(list.loading).toBe(false)
    if (list.failed.value) await list.ask()
  }

  return { address, load: list.ask, choose, settle }
}
