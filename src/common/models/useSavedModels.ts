import { computed } from 'vue'
import { useSavedAddress } from '@/common/address/useSavedAddress'
import { formatAccessoryData } from '@/domain/denture/accessories'
import type { ModelFlowKey } from '@/domain/models/flows'
import { MAILED, digitalLabels } from '@/domain/models/kinds'
import { readModelSets } from '@/domain/models/modelSets'
import { readScanRod } from '@/domain/models/scanRod'
import type { ImageRecord } from '@/domain/records/image'
import { formatExpressTime } from '@/utils/time/dates'
import { useToday } from '@/utils/time/today'
import { isEmpty } from '@/utils/values'

/** What a saved record tells of the models, ready to be shown. */
export function useSavedModels(record: () => ImageRecord, flow: () => ModelFlowKey | undefined) {
  const sets = computed(() => readModelSets(record(), flow()))

  const today = useToday()
  const pickUp = computed(() => {
    const { expressStartTime: start, expressEndTime: end } = record()
    return isEmpty(start) || isEmpty(end) ? '' : formatExpressTime(start, end, today.value)
  })

  return {
    sets,
    digital: computed(() => digitalLabels(sets.value.order.kinds)),
    isMailed: computed(() => sets.value.order.kinds.includes(MAILED)),
    pickUp,
    address: useSavedAddress(() => record().addressId),
    enclosures: computed(() => formatAccessoryData(record().accessory)),
    scanRod: computed(() => readScanRod(record().produceRemark)),
  }
}
