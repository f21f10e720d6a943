import { useIntervalFn, useNow } from '@vueuse/core'
import { computed, ref, shallowRef } from 'vue'
import { onShow } from '@/host'
import { checkClinicPaySetting } from '@/api/employee'
import { getPayAmount } from '@/api/payInfo'
import type { Cents } from '@/domain/pay/bill'
import { PAY } from '@/domain/pay/payTypes'
import { type PayPlace, keepWays, payTypeOf, payWays, restOf, tapWay } from '@/domain/pay/payWays'
import type { PaySetting } from '@/domain/pay/records'
import { useLatest } from '@/utils/latest'
import { toCents } from '@/utils/money'
import { isSuccess } from '@/utils/resultCodes'

/** What a payment is for, as the page's address tells it. */
export interface PaymentQuery {
  orderPayId: string
  /** The order kind, or "mergePay" or "shoppingMall". */
  orderTypeKey: string
  orderType?: string
  orderId?: string
  /** A pay type: pays so at once, inside the laboratory's mini program. */
  payMode?: string
}

const PLACES: Record<string, PayPlace | undefined> = { mergePay: 'merged', shoppingMall: 'shop' }

/** What `payMode` chooses. */
const AT_ONCE: Record<string, number[] | undefined> = {
  [PAY.wechat]: [PAY.wechat],
  [PAY.balanceAndWechat]: [PAY.balance, PAY.wechat],
}

/** What is due and how it can be paid, asked anew at every show, and what the user has chosen. */
export function useWays({ orderPayId, orderTypeKey, payMode = '', ...order }: PaymentQuery) {
  const place: PayPlace = PLACES[orderTypeKey] ?? 'order'
  const due = ref<Cents>()
  const setting = shallowRef<PaySetting>()
  const chosen = ref<number[]>(AT_ONCE[payMode] ?? [])

  /** A lock ends by itself. */
  const now = useNow({ scheduler: (tick) => useIntervalFn(tick, 1000) })
  const ways = computed(() => payWays(place, setting.value, due.value, chosen.value, now.value))
  const rest = computed(() => restOf(setting.value, due.value))

  const { loading, ask: load } = useLatest(
    () =>
      Promise.all([
        getPayAmount(orderPayId),
        checkClinicPaySetting({ payInfoId: orderPayId, ...(place === 'merged' ? {} : order) }),
      ]),
    ([amount, answer]) => {
      due.value = toCents(amount.data)
      if (!isSuccess(answer)) return
      setting.value = answer.data
      chosen.value = keepWays(ways.value, chosen.value, rest.value > 0)
    },
  )
  onShow(() => void load())

  return {
    place,
    due,
    setting,
    chosen,
    ways,
    rest,
    loading,
    load,
    /** The pay type; none while nothing is chosen. */
    payNum: computed(() => payTypeOf(chosen.value)),
    payChange: (type: number) => (chosen.value = tapWay(ways.value, type, chosen.value, rest.value > 0)),
  }
}

export type Ways = ReturnType<typeof useWays>
