import { until } from '@vueuse/core'
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { onShow, usePage } from '@/host'
import { type Address, deliveryAddressListAddress } from '@/api/address'
import { ADDRESS_DELETED } from '@/domain/address'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { refuse } from '@/utils/submit'
import type { Id } from '@/utils/values'
import { askAddress } from './askAddress'

interface Delivery {
  /** By this name the address book knows who asks. */
  backType?: string
  /** What was saved with the order earlier. */
  savedId?: () => Id | null | undefined
  /** Not everything that is paid for is sent. */
  isAsked?: () => boolean
}

const has = (addresses: Address[], wanted: unknown) => addresses.some(({ id }) => String(id) === String(wanted))

/** The address of that id as it is now; where it is gone, the usual one. */
export function addressOf(addresses: Address[], wanted: unknown): Address | undefined {
  return (
    addresses.find(({ id }) => String(id) === String(wanted)) ??
    addresses.find(({ isDefault }) => isDefault === 1) ??
    addresses.find(({ isMain }) => isMain === 1) ??
    addresses[0]
  )
}

/** Where the laboratory sends a parcel: as just chosen in the address book, else as saved earlier, else to the usual place. */
export function useDeliveryAddress({ backType = '', savedId, isAsked = () => true }: Delivery = {}) {
  const page = usePage()
  const addresses = shallowRef<Address[]>()
  const chosenId = ref<Id>()
  chosenId.value = useKept('delivery', () => chosenId.value)

  const list = useLatest(deliveryAddressListAddress, ({ data }) => {
    // What the user has seen here counts as chosen: no other place may take its place unseen.
    const seen = address.value?.id
    if (seen !== undefined && !has(data, seen)) chosenId.value = seen
    addresses.value = data
  })
  const { loading, ask: load } = list

  /** A colleague has deleted the chosen one. */
  const isGone = computed(
    () => addresses.value !== undefined && chosenId.value !== undefined && !has(addresses.value, chosenId.value),
  )
  const address = computed(() =>
    isGone.value ? undefined : addressOf(addresses.value ?? [], chosenId.value ?? savedId?.()),
  )
  const id = computed(() => (isAsked() ? address.value?.id : undefined))
  /** The list has not come, and no address is known without it. */
  const failed = computed(() => isAsked() && list.failed.value && !address.value)

  // The address book may have changed the list.
  onShow(() => isAsked() && load())
  watch(isAsked, (asked) => asked && void load())

  async function choose(): Promise<void> {
    const chosen = await askAddress(page, backType)
    if (!chosen) return
    chosenId.value = chosen.id
    // It may be new or changed; the list follows.
    addresses.value = [chosen, ...(addresses.value ?? [])]
  }

  return reactive({
    address,
    id,
    loading,
    failed,
    /** Said in place of an address that is no more. */
    problem: computed(() => (isGone.value ? ADDRESS_DELETED : undefined)),
    load,
    choose,
    /** Before anything is sent: the parcel must not go to a place that a colleague has deleted meanwhile. */
    async settle(): Promise<void> {
      if (!isAsked()) return
      // What the user sees is what he sends.
      await until(loading).toBe(false)
      chosenId.value ??= address.value?.id
      await load()
      if (isGone.value) refuse(ADDRESS_DELETED)
    },
  })
}

export type DeliveryAddress = ReturnType<typeof useDeliveryAddress>
