import { computed, shallowRef } from 'vue'
import { orderBaseInfo } from '@/api/order'
import { unPaidProd } from '@/api/production'
import type { PaySheet } from '@/api/stage'
import { awaitedTransfers } from '@/common/order/awaitedTransfers'
import { knownReader } from '@/common/order/knownReader'
import type { OrderExtra, OrderRecord } from '@/domain/records/order'
import { useLatest } from '@/utils/latest'
import { toRecord } from '@/utils/records'
import { type Id, objIsEmpty } from '@/utils/values'

/** A production that is ordered but not paid. */
export interface UnpaidProduction {
  payId?: Id
  programId?: Id
  beginStep?: number
  endStep?: number
}

/** The record of an aligner case, with what its answer tells beside it. */
export function useCaseOrder(orderId: Id) {
  const order = shallowRef<Partial<OrderRecord>>()
  const extra = shallowRef<OrderExtra>({})
  const transfers = shallowRef<PaySheet[]>([])
  const unpaid = shallowRef<UnpaidProduction>()

  const {
    loading,
    failure,
    ask: loadOrder,
  } = useLatest(
    async () => {
      const [answer] = await Promise.all([orderBaseInfo({ orderId }), knownReader()])
      return { answer, awaited: await awaitedTransfers(answer.data) }
    },
    ({ answer, awaited }) => {
      order.value = answer.data
      extra.value = answer.extra ?? {}
      transfers.value = awaited
    },
  )
  const { ask: loadUnpaid } = useLatest(
    () => unPaidProd(orderId),
    ({ data }) => {
      const production = toRecord(data)
      unpaid.value = objIsEmpty(production) ? undefined : production
    },
  )

  let answer: Promise<void> | undefined
  function load(): Promise<void> {
    void loadUnpaid()
    answer = loadOrder()
    return answer
  }

  /** The case combines several treatments. */
  const isFullCycle = computed(() => Boolean(order.value?.fullCycle))
  /** For those who ask before it has come. */
  async function knowOrder(): Promise<Partial<OrderRecord>> {
    // Where it stands may have changed since; whether it combines treatments has not.
    if (!order.value || isFullCycle.value) await answer
    return order.value ?? {}
  }

  return { order, extra, transfers, unpaid, loading, failure, load, isFullCycle, knowOrder }
}
