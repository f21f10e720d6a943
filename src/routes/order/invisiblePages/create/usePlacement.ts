import { computed, shallowRef } from 'vue'
import { onShow } from '@/host'
import { orderBaseInfo } from '@/api/order'
import { type Placement, findInfo, unPaidProd } from '@/api/production'
import { unlessRefused } from '@/api/requst'
import type { Production } from '@/domain/pay/planTerms'
import type { NextBatch } from '@/domain/production/batchEnd'
import { noNextBatch } from '@/domain/production/noNextBatch'
import type { OrderExtra, OrderRecord } from '@/domain/records/order'
import { useLatest } from '@/utils/latest'
import { toRecord } from '@/utils/records'
import type { Id } from '@/utils/values'

/**
 * What can be produced next of a stage; `left` is what had been chosen of it before a reload. Asked for on every
 * show: on a page above, the case may have moved to another series.
 */
export function usePlacement(key: { orderId: Id; stageId: Id }, left?: Partial<Production>) {
  const order = shallowRef<Partial<OrderRecord>>({})
  const extra = shallowRef<OrderExtra>({})
  const placement = shallowRef<Placement>()
  /** The last step of a batch that waits for its payment. */
  const unpaidEnd = shallowRef<number>()

  const { loading, ask: load } = useLatest(
    () => Promise.all([orderBaseInfo(key), findInfo(key), unlessRefused(unPaidProd(key.orderId))]),
    ([base, { data }, unpaid]) => {
      order.value = base.data
      extra.value = base.extra ?? {}
      unpaidEnd.value = toRecord(unpaid?.data)?.endStep as number | undefined
      placement.value = data
    },
  )
  onShow(load)

  const next = computed((): NextBatch | undefined => {
    const { programId, beginStep = 0 } = placement.value ?? {}
    if (programId === undefined) return undefined
    const isLeft = left?.end !== undefined && left.begin === beginStep
    const endStep = isLeft ? left.end : unpaidEnd.value
    return {
      ...placement.value,
      programId,
      ...(endStep ? { endStep, remindDate: isLeft ? left.remindDate : undefined } : { endStepReset: true }),
      // That of the last batch.
      remark: '',
    }
  })

  const refusal = computed(() => placement.value && noNextBatch(placement.value))

  return { order, extra, placement, next, refusal, loading, load }
}
