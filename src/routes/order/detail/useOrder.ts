import { ref, shallowRef } from 'vue'
import { orderBaseInfo } from '@/api/order'
import { type Plan, programRecord } from '@/api/stage'
import type { OrderExtra, OrderRecord } from '@/domain/records/order'
import { useLatest } from '@/utils/latest'
import { addDate } from '@/utils/time/dates'
import { type Id, isEmpty } from '@/utils/values'
import { markTreatments } from './treatments'

/** The order of a page, with what its answer tells beside it and with its plans. */
export function useOrder(orderId: Id) {
  const order = shallowRef<Partial<OrderRecord>>()
  const extra = shallowRef<OrderExtra>({})
  const plans = ref<Plan[]>([])

  const { loading, ask: load } = useLatest(
    // One after the other, the cards would move under the finger.
    () => Promise.all([orderBaseInfo({ orderId }), programRecord({ orderId }).catch(() => undefined)]),
    ([{ data, ...answer }, planAnswer]) => {
      const { warrantyTime, warrantyDay, warrantyEndTime } = data
      const ends = isEmpty(warrantyEndTime) ? addDate(warrantyTime, warrantyDay) : warrantyEndTime
      order.value = { ...data, warrantyEndTime: ends }
      extra.value = answer.extra ?? {}
      if (planAnswer) plans.value = planAnswer.data ?? []
      markTreatments(plans.value, order.value)
    },
  )

  return { order, extra, plans, loading, load }
}
