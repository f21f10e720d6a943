import { until } from '@vueuse/core'
import { type Ref, computed, reactive, shallowRef } from 'vue'
import { showToast } from '@/host'
import { type Answer, unlessRefused } from '@/api/requst'
import { type CouponChoice, getMallCoupons } from '@/api/shopOrder'
import type { Discount } from '@/domain/pay/bill'
import { couponOf } from '@/domain/pay/discount'
import { useLatest } from '@/utils/latest'
import { REQUEST_CODE39700 } from '@/utils/resultCodes'
import { Refused, refuse } from '@/utils/submit'
import type { Id } from '@/utils/values'

/** The coupons for an order of the shop. The user alone chooses one, and it stays as long as it is good for the order. */
export function useShopCoupons(discount: Ref<Discount>) {
  /** None as long as nobody knows what there is for this total. */
  const offer = shallowRef<CouponChoice>()
  const usable = computed(() => offer.value?.availableCoupons ?? [])
  const chosenId = () => couponOf(discount.value)?.id

  function take(offered: CouponChoice): void {
    offer.value = offered
    const id = chosenId()
    // What an order has taken may count as taken, or be offered no more. Whether it still holds, its save tells.
    if (id === undefined || asked.orderPayInfoId) return
    if (usable.value.some((coupon) => String(coupon.id) === String(id))) return
    discount.value = null
    showToast('所选优惠券不再可用，已取消使用')
  }

  const list = useLatest(getMallCoupons, ({ data }) => take(data))
  let asked: Parameters<typeof getMallCoupons>[0] = { totalAmount: 0 }

  async function load(): Promise<void> {
    if (asked.totalAmount) return list.ask(asked)
    list.forget()
    take({})
  }

  return reactive({
    offer,
    usable,
    failed: list.failed,
    load,

    /** In yuan; an order that stands already may keep the coupon that was taken for it. */
    loadFor(totalAmount: number, orderPayInfoId?: Id): Promise<void> {
      if (totalAmount !== asked.totalAmount) offer.value = undefined
      asked = { totalAmount, orderPayInfoId }
      return load()
    },

    /** Before anything is sent: the user first sees which coupons there are, and what has become of the chosen one. */
    async settle(): Promise<void> {
      const isUnseen = !offer.value
      const chosen = chosenId()
      await until(list.loading).toBe(false)
      if (list.failed.value) await unlessRefused(load())
      if (chosen !== chosenId()) throw new Refused('another coupon')
      if (isUnseen && !chosen && usable.value.length) refuse(`有${usable.value.length}张优惠券可用，请确认后提交`)
    },

    /** After an answer that the coupon or prices have changed. A coupon that still holds stays, as the new list tells. */
    refused({ code, msg, message }: Answer): void {
      if (code !== REQUEST_CODE39700) return
      // It counts as a success, so nobody has told the user yet.
      showToast(msg || message || '')
      discount.value = null
    },
  })
}

export type ShopCoupons = ReturnType<typeof useShopCoupons>
