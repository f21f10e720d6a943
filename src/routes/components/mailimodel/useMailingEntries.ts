import { computed, ref, watch } from 'vue'
import { onLoad, onShow, onUnload, showToast } from '@/host'
import { lmodelSendlist } from '@/api/patient'
import { useFresh } from '@/api/sendOnce'
import { type MailingEntry, leadingEntry, travelTogether } from '@/domain/models/parcel'
import { useAddressStore } from '@/store/address'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'

export const OTHER_PLANT = '生产厂区不同，无法合并寄件'

/** The cases whose models can travel now; `orderId` is ticked from the start. */
export function useMailingEntries(orderId?: string) {
  const store = useAddressStore()
  const entries = computed(() => store.checkboxValue1)
  const ticked = ref<string[]>(orderId ? [orderId] : [])
  const unreceived = ref(0)
  const added = () => entries.value.filter(({ id }) => !id)

  const kept = useKept('entries', () => ({ added: added(), ticked: ticked.value }))
  if (kept) {
    // Cases may have been picked since, on the page above.
    const isPicked = ({ orderId }: MailingEntry) => orderId && entries.value.some((one) => one.orderId === orderId)
    store.mailinGmodel([...entries.value, ...kept.added.filter((one) => !isPicked(one))])
    ticked.value = kept.ticked
  }

  const askWaiting = () =>
    lmodelSendlist({ expressStatus: 0, isAsc: 'asc', pageNum: 1, pageSize: 300, whetherPage: false })
  const {
    loading,
    failed,
    ask: load,
  } = useLatest(askWaiting, ({ data, extra }) => {
    unreceived.value = extra?.countUnReceived ?? 0
    const waiting = data.list.map((one): MailingEntry => ({ ...one, uuid: one.orderId }))
    // The case that the dentist comes from stands first.
    const isOwn = (one: MailingEntry) => Number(one.orderId === orderId)
    waiting.sort((one, other) => isOwn(other) - isOwn(one))
    // The dentist need not wait for this list to add a case; one that turns out to stand on it is ticked there.
    const isWaiting = ({ orderId }: MailingEntry) => waiting.some((one) => one.orderId === orderId)
    const found = added().filter(isWaiting)
    ticked.value = [...ticked.value, ...found.map(({ orderId }) => orderId!)]
    store.mailinGmodel([...added().filter((one) => !isWaiting(one)), ...waiting])
  })
  onLoad(load)
  useFresh(load)
  onShow(() => !entries.value.length && !loading.value && load())

  const leading = computed(() => leadingEntry(entries.value, ticked.value))
  const isOff = (entry: MailingEntry) => Boolean(leading.value && !travelTogether(leading.value, entry))
  const isTicked = ({ uuid }: MailingEntry) => ticked.value.includes(uuid)

  // What cannot travel along any more must not come back ticked.
  watch([entries, leading], () => {
    ticked.value = ticked.value.filter((uuid) => !entries.value.some((one) => one.uuid === uuid && isOff(one)))
  })

  /** An added entry goes, a waiting one is ticked or unticked. */
  function toggle(entry: MailingEntry): void {
    if (!entry.id) store.mailinGmodel(entries.value.filter((one) => one !== entry))
    else if (isOff(entry)) showToast(OTHER_PLANT)
    else if (isTicked(entry)) ticked.value = ticked.value.filter((uuid) => uuid !== entry.uuid)
    else ticked.value = [...ticked.value, entry.uuid]
  }

  /** Returns whether the entry has joined the others. */
  function add(entry: MailingEntry): boolean {
    if (isOff(entry)) {
      showToast(OTHER_PLANT)
      return false
    }
    store.mailinGmodel([entry, ...entries.value])
    return true
  }

  const chosen = computed(() => [
    ...entries.value.filter((one) => one.id && isTicked(one)),
    ...entries.value.filter(({ id }) => !id),
  ])

  /** Before a parcel is sent: what a colleague has mailed meanwhile leaves it, and is returned. */
  async function dropMailed(parcel: MailingEntry[]): Promise<MailingEntry[]> {
    const { list } = (await askWaiting()).data
    const mailed = parcel.filter(({ id, orderId }) => id && !list.some((one) => one.orderId === orderId))
    drop(mailed)
    return mailed
  }

  /** They are on their way. A newer page may hold more, also after this one has been closed. */
  function drop(mailed: MailingEntry[]): void {
    const isLeft = (uuid: string) => !mailed.some((one) => one.uuid === uuid)
    ticked.value = ticked.value.filter(isLeft)
    store.mailinGmodel(entries.value.filter(({ uuid }) => isLeft(uuid)))
  }
  onUnload(() => store.mailinGmodel([]))

  return {
    entries,
    loading,
    failed,
    load,
    unreceived,
    leading,
    chosen,
    isOff,
    isTicked,
    toggle,
    add,
    dropMailed,
    drop,
  }
}
