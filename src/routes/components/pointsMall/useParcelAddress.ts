import { until } from '@vueuse/core'
import { shallowRef } from 'vue'
import { onShow, usePage } from '@/host'
import { type Address, deliveryAddressListAddress } from '@/api/address'
import { askAddress } from '@/common/address/askAddress'
import { ADDRESS_DELETED } from '@/domain/address'
import { useLatest } from '@/utils/latest'
import { refuse } from '@/utils/submit'
import { isEmpty } from '@/utils/values'

/** Where an exchange is sent: `usual` until another is taken from the address book, which may change it too. */
export function useParcelAddress(
  usual: (addresses: Address[]) => Address | undefined,
  isAsked: () => boolean | undefined,
) {
  const page = usePage()
  /** Of one that a colleague has deleted only the id is left: no other takes its place unseen. */
  const address = shallowRef<Partial<Address>>({})

  const list = useLatest(deliveryAddressListAddress, ({ data }) => {
    const { id } = address.value
    address.value = (isEmpty(id) ? usual(data) : data.find((one) => one.id === id)) ?? { id }
  })
  onShow(() => isAsked() && list.ask())

  async function choose(type?: string): Promise<void> {
    address.value = (await askAddress(page, type)) ?? address.value
  }

  /** Before anything is sent: the address as it is now. */
  async function settle(): Promise<void> {
    await until(list.loading).toBe(false)
    await list.ask()
    if (address.value.id && !address.value.name) refuse(ADDRESS_DELETED)
  }

  return { address, load: list.ask, choose, settle }
}
