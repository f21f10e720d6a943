import { computed, ref, watch } from 'vue'
import { deliveryAddressListAddress } from '@/api/address'
import { formatAccessoryData } from '@/domain/denture/accessories'
import type { ImageRecord } from '@/domain/records/image'
import type { ChosenAddress } from '@/store/address'
import { useLatest } from '@/utils/latest'
import { formatExpressTime } from '@/utils/time/dates'
import { type Id, isEmpty } from '@/utils/values'
import type { ModelFlowKey } from './flows'
import { MAILED, digitalLabels } from './kinds'
import { readModelSets } from './modelSets'
import { readScanRod } from './scanRod'

/** What a saved record tells of the models, ready to be shown. */
export function useSavedModels(record: () => ImageRecord, flow: () => ModelFlowKey | undefined) {
  const sets = computed(() => readModelSets(record(), flow()))

  const pickUp = computed(() => {
    const { expressStartTime: start, expressEndTime: end } = record()
    return isEmpty(start) || isEmpty(end) ? '' : formatExpressTime(start, end)
  })

  /** Of this record; the address that a wizard has chosen is another matter. */
  const address = ref<ChosenAddress>({})
  const { ask: findAddress } = useLatest(
    async (id: Id) => (await deliveryAddressListAddress()).data.find((one) => String(one.id) === String(id)),
    (found) => (address.value = found ?? {}),
  )
  watch(
    () => record().addressId,
    (id) => {
      address.value = {}
      if (!isEmpty(id)) void findAddress(id)
    },
    { immediate: true },
  )

  return {
    sets,
    digital: computed(() => digitalLabels(sets.value.order.kinds)),
    isMailed: computed(() => sets.value.order.kinds.includes(MAILED)),
    pickUp,
    address,
    enclosures: computed(() => formatAccessoryData(record().accessory)),
    scanRod: computed(() => readScanRod(record().produceRemark)),
  }
}
