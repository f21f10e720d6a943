import { promiseTimeout } from '@vueuse/core'
import { ref, shallowRef } from 'vue'
import { orderBaseInfo } from '@/api/order'
import { type PaySheet, type Plan, programRecord } from '@/api/stage'
import { awaitedTransfers } from '@/common/order/awaitedTransfers'
import { knownReader } from '@/common/order/knownReader'
import type { OrderExtra, OrderRecord } from '@/domain/records/order'
import { useLatest } from '@/utils/latest'
import { addDate } from '@/utils/time/dates'
import { type Id, isEmpty } from '@/utils/values'
import { markTreatments } from './treatments'

/** The order of a page, with what its answer tells beside it and with its plans. */
export function useOrder(orderId: Id) {
  const order = shallowRef<Partial<OrderRecord>>()
  const extra = shallowRef<OrderExtra>({})
  const transfers = shallowRef<PaySheet[]>([])
  const plans = ref<Plan[]>([])

  const {
    loading,
    failure,
    ask: load,
  } = useLatest(
    async () => {
      const listed = programRecord({ orderId }).catch(() => undefined)
      // Plans that came later would move the other cards under the finger. Nobody waits long for them, though.
      const soon = Promise.race([listed, promiseTimeout(1000)])
      const [answer] = await Promise.all([orderBaseInfo({ orderId }), soon, knownReader()])
      return { answer, listed, awaited: await awaitedTransfers(answer.data) }
    },
    async ({ answer, listed, awaited }) => {
      const { warrantyTime, warrantyDay, warrantyEndTime } = answer.data
      const ends = isEmpty(warrantyEndTime) ? addDate(warrantyTime, warrantyDay) : warrantyEndTime
      const loaded = { ...answer.data, warrantyEndTime: ends }
      order.value = loaded
      extra.value = answer.extra ?? {}
      transfers.value = awaited
      const list = await listed
      if (!list || order.value !== loaded) return
      plans.value = list.data
      markTreatments(plans.value, loaded)
    },
  )

  return { order, extra, transfers, plans, loading, failure, load }
}
