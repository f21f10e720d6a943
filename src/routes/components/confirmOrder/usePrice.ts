import { computed, reactive, watch } from 'vue'
import { type Bill, pointsEarned, settle, totalOf } from '@/domain/pay/bill'
import { couponOf, isClinics } from '@/domain/pay/discount'
import { termsOf } from '@/domain/pay/planTerms'
import type { PayBody } from '@/domain/pay/records'
import { toCents } from '@/utils/money'
import { useGoods } from './goods/useGoods'
import type { PricedPayment } from './pricedPayment'
import { useDiscount } from './useDiscount'
import { useParcelFee } from './useParcelFee'
import { usePoints } from './usePoints'

/**
 * The price of a payment: `settlement` is what page, button and save go by.
 * Call it in the page's set-up; it asks for everything itself, anew with each new record.
 */
export function usePrice(payment: PricedPayment) {
  const goods = useGoods(payment)

  const total = computed(() => {
    const record = payment.record()
    if (!record) return 0
    return totalOf(payment.query().orderType, record, payment.terms(), payment.production()) + goods.amount
  })
  const { parcel, ...fee } = useParcelFee(payment, () => total.value)

  const bill = computed<Bill>(() => {
    const record = payment.record() ?? {}
    const { adjustDiscountAmount, subsDepositAmount, activity, activityAmountPrice, deductibleAmount } = record
    const { pays } = payment.terms()
    const isPlan = payment.record() && payment.query().orderType === 'invisibleOrder'
    const reduction = toCents(adjustDiscountAmount)
    return {
      total: total.value,
      taken: isPlan ? 0 : reduction,
      // It was granted for the way of paying that the record tells.
      platform: isPlan && pays === termsOf(record).pays ? reduction : 0,
      deposit: toCents(subsDepositAmount),
      promotion: activity ? toCents(activityAmountPrice) : 0,
      expert: pays === 'first' ? 0 : toCents(deductibleAmount),
      express: parcel.value.fee,
      equity: payment.equity(),
    }
  })

  const discount = useDiscount(payment, () => bill.value)
  const points = usePoints(payment, () => bill.value)
  const settlement = computed(() => settle(bill.value, discount.choice.discount, points.points))

  watch(
    () => settlement.value.points.amount,
    (amount) => amount || points.untick(),
  )

  return reactive({
    bill,
    settlement,
    /** The total from which on the parcel costs nothing; 0 where that depends on none. */
    freeFrom: computed(() => parcel.value.freeFrom),
    parcelFailed: fee.failed,
    /** Points that this payment earns. */
    earned: computed(() => pointsEarned(settlement.value, bill.value.deposit, points.times)),
    /** Says what the promotion is. */
    activityTip: computed(() => (payment.record()?.activity ? payment.record()?.activityTip : undefined)),
    discount,
    points,
    goods,
    /** An answer that may change the price is still on its way. */
    loading: computed(() => fee.loading.value || discount.loading || points.loading || goods.loading),
    /** One that may change it has not come: a reduction, goods or the parcel's fee may be missing. */
    failed: computed(() => fee.failed.value || discount.failed || points.failed || goods.failed),

    /** The part of the save body that tells of the price. */
    saved(): Pick<PayBody, 'couponUserId' | 'discountConfigId' | 'useIntegration' | 'productData'> {
      const { discount: chosen } = discount.choice
      const { num } = settlement.value.points
      return {
        couponUserId: couponOf(chosen)?.id ?? 0,
        discountConfigId: (isClinics(chosen) && discount.clinic?.discountConfigId) || 0,
        ...(points.points?.used && num > 0 && { useIntegration: num }),
        productData: goods.lines,
      }
    },
  })
}

export type Price = ReturnType<typeof usePrice>
