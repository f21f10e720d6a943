import { shallowRef, watch } from 'vue'
import { type Address, deliveryAddressListAddress } from '@/api/address'
import { useLatest } from '@/utils/latest'
import { type Id, isEmpty } from '@/utils/values'

/** None where the clinic has it no more. */
export const findAddress = async (id: Id): Promise<Address | undefined> =>
  (await deliveryAddressListAddress()).data.find((one) => String(one.id) === String(id))

/** The address that a record names by its id. What a wizard has chosen is another matter. */
export function useSavedAddress(id: () => Id | null | undefined) {
  const address = shallowRef<Address>()
  const { ask, forget } = useLatest(findAddress, (found) => (address.value = found))
  watch(
    id,
    (now) => {
      address.value = undefined
      if (isEmpty(now)) forget()
      else void ask(now)
    },
    { immediate: true },
  )
  return address
}
