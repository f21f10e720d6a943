import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { getStorage, usePage } from '@/host'
import { deliveryAddressListAddress } from '@/api/address'
import { checkMerge, sendRemindByAddress } from '@/api/patient'
import { type ChosenAddress, askAddress } from '@/common/address/askAddress'
import type { ModelFlowKey } from '@/domain/models/flows'
import { newMailing, noWaybill, ownPickUp, readMailing } from '@/domain/models/mailing'
import type { OrderType } from '@/domain/products'
import type { ModelFields } from '@/domain/records/image'
import { useLatest } from '@/utils/latest'
import { type Id, isEmpty } from '@/utils/values'

declare module '@/host/storage' {
  interface StorageKeys {
    moudelBrandSeries: string
  }
}

interface MailedCase {
  orderId: () => Id | null
  orderType: () => OrderType
  /** Models are to be mailed. */
  mails: () => boolean
}

/** How the models of a case are mailed, and whether they can join a parcel that waits at the same address. */
export function useMailing({ orderId, orderType, mails }: MailedCase) {
  const page = usePage()
  const mailing = reactive(newMailing())
  /** Where a courier fetches the models. */
  const address = shallowRef<Partial<ChosenAddress>>({})
  const reminder = computed(() => address.value.collect ?? {})
  const askToJoin = ref(false)

  const question = () => ({ brandSeries: getStorage('moudelBrandSeries') ?? '', orderType: orderType() })

  const { ask: loadAddress } = useLatest(
    async (id: Id) => {
      const reminder = sendRemindByAddress({ addressId: id, orderId: orderId(), ...question() })
      const [collect, { data: addresses }] = await Promise.all([
        // The address is known without it.
        reminder.then(({ data }) => data).catch(() => undefined),
        deliveryAddressListAddress(),
      ])
      const found = addresses.find((one) => String(one.id) === String(id))
      return found ? { ...found, collect } : { id: undefined }
    },
    (found, id) => {
      // Another one may have been chosen meanwhile.
      if (address.value.id === id) address.value = found
    },
  )

  /** Looks for a booked pick-up that these models can join. */
  async function mergeCheck(): Promise<void> {
    const { id } = address.value
    if (mails() && mailing.expressType === 1 && reminder.value.list?.length) return loadAddress(id!)
    if (!isEmpty(id)) return
    const { data } = await checkMerge(question())
    if (isEmpty(data.id) || !isEmpty(address.value.id)) return
    const [province, city, district] = [data.province, data.city, data.district].map((names) =>
      names?.split('●').at(-1),
    )
    address.value = { ...data, province, city, district }
  }

  watch(address, () => {
    askToJoin.value =
      mails() && mailing.expressType === 1 && mailing.expressStatus !== '1' && Boolean(reminder.value.list?.length)
  })

  function restore(record: ModelFields): void {
    Object.assign(mailing, readMailing(record))
    const { addressId } = record
    // Who comes back to the address that he has left is not asked once more what could travel along.
    if (isEmpty(addressId) || (address.value.id === addressId && address.value.name)) return
    // Its id alone is enough to save it again, whatever becomes of the requests.
    if (address.value.id !== addressId) address.value = { id: addressId }
    void loadAddress(addressId)
  }

  async function chooseAddress(flow: ModelFlowKey): Promise<void> {
    address.value = (await askAddress(page, flow)) ?? address.value
  }

  function join(): void {
    const { expressNo = '', expressStartTime, expressEndTime } = reminder.value
    const booked = expressStartTime && expressEndTime ? { start: expressStartTime, end: expressEndTime } : null
    Object.assign(mailing, { expressStatus: '1', expressNo, isCollect: true, booked })
    askToJoin.value = false
  }

  /** Books a pick-up of its own, at the time that is chosen. */
  function unjoin(): void {
    Object.assign(mailing, noWaybill())
    askToJoin.value = false
  }

  function changeWay(): void {
    if (reminder.value.list?.length) askToJoin.value = true
    else unjoin()
  }

  function chooseType(expressType: number): void {
    if (expressType === mailing.expressType) return
    mailing.expressType = expressType
    void mergeCheck()
  }

  return reactive({
    mailing,
    address,
    reminder,
    askToJoin,
    mergeCheck,
    restore,
    chooseAddress,
    /** Nothing is mailed any more. */
    reset: () => Object.assign(mailing, ownPickUp()),
    join,
    unjoin,
    changeWay,
    chooseType,
  })
}

export type MailingForm = ReturnType<typeof useMailing>
