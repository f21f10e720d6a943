import { computed } from 'vue'
import { onShow, onUnload } from '@/host'
import { type Address, deliveryAddressListAddress } from '@/api/address'
import { useAddressStore } from '@/store/address'
import { useLatest } from '@/utils/latest'

/** Where an exchange is sent: `usual` until another is taken from the address book, which may change it too. */
export function useParcelAddress(
  usual: (addresses: Address[]) => Address | undefined,
  isAsked: () => boolean | undefined,
) {
  const store = useAddressStore()
  const address = computed(() => store.addressposition)

  const { ask: load, forget } = useLatest(deliveryAddressListAddress, ({ data }) =>
    store.selectAddress(data.find(({ id }) => id === address.value.id) ?? usual(data) ?? {}),
  )
  onShow(() => isAsked() && load())

  /** It must not become the address of another parcel. */
  function clear(): void {
    forget()
    store.selectAddress({})
  }
  clear()
  onUnload(clear)

  return { address, load, clear }
}
