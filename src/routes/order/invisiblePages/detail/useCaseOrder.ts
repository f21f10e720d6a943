import { shallowRef } from 'vue'
import { orderBaseInfo } from '@/api/order'
import { unPaidProd } from '@/api/production'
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
  const unpaid = shallowRef<UnpaidProduction>()

  const { loading, ask: load } = useLatest(
    () => Promise.all([orderBaseInfo({ orderId }), unPaidProd(orderId).catch(() => undefined)]),
    ([answer, production]) => {
      order.value = answer.data
      extra.value = answer.extra ?? {}
      if (!production) return
      const record = toRecord(production.data)
      unpaid.value = objIsEmpty(record) ? undefined : record
    },
  )

  return { order, extra, unpaid, loading, load }
}
