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
  /** Where the parcel goes as long as nobody has chosen. */
  usual?: (addresses: Address[]) => Address | undefined
  /** Not everything that is paid for is sent. */
  isAsked?: () => boolean
  /** A courier comes there. */
  isPickUp?: boolean
}

/** Ids, before a reload. */
interface Left {
  chosen?: Id
  seen?: Id
}

const find = (addresses: Address[], wanted: unknown) => addresses.find(({ id }) => String(id) === String(wanted))

/** The address that was saved earlier, as it is now; without it, or where it is gone, the usual one. */
export function addressOf(addresses: Address[], savedId?: unknown): Address | undefined {
  return (
    find(addresses, savedId) ??
    addresses.find(({ isDefault }) => isDefault === 1) ??
    addresses.find(({ isMain }) => isMain === 1) ??
    addresses[0]
  )
}

/** Where the laboratory sends a parcel: as just chosen in the address book, else to the usual place. */
export function useDeliveryAddress({
  backType = '',
  usual = addressOf,
  isAsked = () => true,
  isPickUp,
}: Delivery = {}) {
  const page = usePage()
  const addresses = shallowRef<Address[]>()
  const chosenId = ref<Id>()
  const left: Left | undefined = useKept('delivery', (): Left => ({
    chosen: chosenId.value,
    // Who goes back and comes again looks anew.
    seen: page.keepsTyped() ? undefined : (id.value ?? left?.seen),
  }))
  chosenId.value = left?.chosen

  const list = useLatest(deliveryAddressListAddress, ({ data }) => {
    // What the user has seen here counts as chosen: no other place may take its place unseen.
    const seen = address.value?.id
    if (seen !== undefined && !find(data, seen)) chosenId.value = seen
    addresses.value = data
  })
  const { loading, ask: load } = list

  const address = computed(() => {
    const all = addresses.value ?? []
    return chosenId.value === undefined ? usual(all) : find(all, chosenId.value)
  })
  /** A colleague has deleted the chosen one. */
  const isGone = computed(() => addresses.value !== undefined && chosenId.value !== undefined && !address.value)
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

  /** Who has left learns that nothing was sent. */
  const stop = (why: string) => refuse(page.isShown() ? why : `${why}，未提交`)

  return reactive({
    address,
    id,
    loading,
    failed,
    /** Said in place of an address that is no more. */
    problem: computed(() => (isGone.value ? ADDRESS_DELETED : undefined)),
    load,
    choose,
    /** Another parcel begins. */
    forget: () => (chosenId.value = undefined),
    /**
     * Before anything is sent: the parcel must go neither to a place that a colleague has deleted meanwhile, nor to one
     * that the user has not seen. `shown` is the `id` at his tap.
     */
    async settle(shown: Id | undefined): Promise<void> {
      if (!isAsked()) return
      chosenId.value ??= shown
      await load()
      if (isGone.value) stop(ADDRESS_DELETED)
      const found = address.value?.id
      if (found !== undefined && found !== (shown ?? left?.seen)) {
        stop(isPickUp ? '请确认取件地址' : '请确认收货地址')
      }
    },
  })
}

export type DeliveryAddress = ReturnType<typeof useDeliveryAddress>
