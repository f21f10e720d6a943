import { type Ref, computed, reactive, watch } from 'vue'
import { onLoad, onUnload } from '@/host'
import { deliveryAddressListAddress } from '@/api/address'
import type { PayRecord, ProduceInfo } from '@/domain/pay/records'
import { useAddressStore } from '@/store/address'
import { useLatest } from '@/utils/latest'
import { toRecord } from '@/utils/records'
import type { Id } from '@/utils/values'

/** Where the parcel goes: as just chosen in the address book, else as saved with the payment, else to the usual place. */
export function useAddress(record: Ref<PayRecord | undefined>, isAsked: () => boolean) {
  const store = useAddressStore()

  /** What another page has chosen must never become the address of an order. */
  function forget(): void {
    store.selectAddress({})
    store.updateAddressType('')
  }
  onLoad(forget)
  onUnload(forget)

  const wantedId = (): Id | null | undefined => {
    if (store.addressType === 'confirmOrder') return store.addressposition.id
    const { addressId, produceInfo } = record.value ?? {}
    return addressId || (toRecord(produceInfo) as ProduceInfo | undefined)?.addressId
  }

  const { loading, ask } = useLatest(deliveryAddressListAddress, ({ data }) => {
    const address =
      data.find(({ id }) => String(id) === String(wantedId())) ??
      data.find(({ isDefault }) => isDefault === 1) ??
      data.find(({ isMain }) => isMain === 1) ??
      data[0]
    store.selectAddress(address ?? {})
  })

  watch([record, isAsked], () => {
    if (record.value && isAsked()) void ask()
  })

  return reactive({ id: computed(() => (isAsked() ? store.addressposition.id : undefined)), loading })
}
