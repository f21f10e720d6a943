import { useIntervalFn, useNow } from '@vueuse/core'
import { computed, ref, shallowRef } from 'vue'
import { onShow } from '@/host'
import { checkClinicPaySetting } from '@/api/employee'
import { clinicConsumeData } from '@/api/funds'
import { getPayAmount } from '@/api/payInfo'
import type { Cents } from '@/domain/pay/bill'
import { hasBankAccount } from '@/domain/pay/bankAccounts'
import { PAY } from '@/domain/pay/payTypes'
import { type Means, type PayPlace, keepWays, payTypeOf, payWays, restOf, tapWay } from '@/domain/pay/payWays'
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

/** A balance that other payments hold altogether is shown, so that nobody misses it. */
async function meansOf(setting: PaySetting): Promise<Means> {
  if (!setting.isBalance || toCents(setting.amount) > 0) return setting
  // The other ways are open without it.
  const balances = await clinicConsumeData().then(
    ({ data }) => data,
    () => undefined,
  )
  return { ...setting, frozen: toCents(setting.tayuvon ? balances?.frozenAmountTayuvon : balances?.frozenAmount) }
}

/** What is due and how it can be paid, asked anew at every show, and what the user has chosen. */
export function useWays({ orderPayId, orderTypeKey, payMode = '', ...order }: PaymentQuery) {
  const place: PayPlace = PLACES[orderTypeKey] ?? 'order'
  const due = ref<Cents>()
  const setting = shallowRef<Means>()
  const chosen = ref<number[]>(AT_ONCE[payMode] ?? [])

  /** A lock ends by itself. */
  const now = useNow({ scheduler: (tick) => useIntervalFn(tick, 1000) })
  const ways = computed(() => payWays(place, setting.value, due.value, chosen.value, now.value))
  const rest = computed(() => restOf(setting.value, due.value))

  async function askMeans(): Promise<Means | undefined> {
    const answer = await checkClinicPaySetting({ payInfoId: orderPayId, ...(place === 'merged' ? {} : order) })
    return isSuccess(answer) ? meansOf(answer.data) : undefined
  }

  const { loading, ask: load } = useLatest(
    () => Promise.all([getPayAmount(orderPayId), askMeans()]),
    ([amount, means]) => {
      due.value = toCents(amount.data)
      if (means) setting.value = { ...means, noTransfer: !hasBankAccount(means.tayuvon) }
      // Refused, it leaves the ways that need neither the clinic's purses nor the name of who is paid.
      else setting.value ??= { noTransfer: true }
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
