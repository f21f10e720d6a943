import { shallowRef } from 'vue'
import { orderBaseInfo } from '@/api/order'
import { unPaidProd } from '@/api/production'
import { awaitedTransfers } from '@/common/order/awaitedTransfers'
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
  const transfers = shallowRef<Id[]>([])
  const unpaid = shallowRef<UnpaidProduction>()

  const { loading, ask: loadOrder } = useLatest(
    async () => {
      const answer = await orderBaseInfo({ orderId })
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

  function load(): Promise<void> {
    void loadUnpaid()
    return loadOrder()
  }

  return { order, extra, transfers, unpaid, loading, load }
}
