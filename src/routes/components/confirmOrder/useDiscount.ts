import { computed, reactive, shallowRef, watch } from 'vue'
import { showToast } from '@/host'
import { type ListedCoupon, type PaymentCoupons, orderCoupon } from '@/api/coupon'
import { getClinicDiscount } from '@/api/payInfo'
import { type ClinicOffer, clinicOffer } from '@/common/pay/clinicOffer'
import { type Bill, type Discount, settle } from '@/domain/pay/bill'
import {
  type Choice,
  type Offer,
  couponOf,
  dropCoupon,
  isClinics,
  isFixed,
  nextChoice,
  suits,
} from '@/domain/pay/discount'
import type { Coupon, PayRecord } from '@/domain/pay/records'
import { useKept } from '@/utils/kept'
import { useLatest } from '@/utils/latest'
import { toCents, toYuan, yuanText } from '@/utils/money'
import { type PricedPayment, hasBlock, idsOf } from './pricedPayment'

/** How a message names a coupon. */
function couponText({ conditionAmount, discountValue }: Coupon): string {
  const from = Number(conditionAmount) > 0 ? `满${conditionAmount}` : '无门槛'
  return `${from}减${yuanText(toCents(discountValue))}券`
}

function changeText(before: Discount, now: Discount): string {
  if (!now) return '已取消优惠'
  if (isClinics(now)) return couponOf(before) ? '已切换门诊折扣，优惠券已取消' : '已使用门诊折扣'
  const text = couponText(now.coupon)
  return isClinics(before) ? `已切换${text}，门诊折扣已取消` : `已使用${text}`
}

/** What the user has chosen, and from what: it counts as offered until the answers have come. */
interface Decided {
  choice: Choice
  coupons: PaymentCoupons
  clinic?: ClinicOffer
}

/** The clinic's own discount or one coupon: the better one, until the user decides. */
export function useDiscount(payment: PricedPayment, bill: () => Bill) {
  const left: Decided | undefined = useKept('discount', (): Decided | undefined =>
    choice.value.by === 'user' ? { choice: choice.value, coupons: coupons.value, clinic: clinic.value } : undefined,
  )
  const choice = shallowRef<Choice>(left?.choice ?? { discount: null, by: 'rule' })
  const coupons = shallowRef<PaymentCoupons>(left?.coupons ?? {})
  const clinic = shallowRef(left?.clinic)
  /** Waits while the user looks at paying by instalments. */
  let aside: Coupon | undefined

  const isFirstInstalment = () => payment.terms().pays === 'first'

  const offer = computed(() => {
    const { availableCoupons = [], notAvailableCoupons = [] } = coupons.value
    const suited = (coupon: ListedCoupon) => suits(coupon, isFirstInstalment())
    return {
      clinic: clinic.value?.discount,
      usable: availableCoupons.filter(suited),
      unusable: [...availableCoupons.filter((coupon) => !suited(coupon)), ...notAvailableCoupons],
      firstInstalment: isFirstInstalment(),
      bill: bill(),
    } satisfies Offer
  })

  const review = () => (choice.value = nextChoice(choice.value, offer.value))

  const couponList = useLatest(
    () => {
      const { orderId, payInfoId } = idsOf(payment)
      const { total, deposit } = bill()
      return orderCoupon({
        orderId,
        orderPayInfoId: payInfoId,
        amount: toYuan(total),
        depositAmount: toYuan(deposit),
        couponId: couponOf(choice.value.discount)?.id ?? 0,
        useStatus: [],
        isAsc: '',
        orderByColumn: '',
        pageNum: 1,
        pageSize: 10,
        whetherPage: false,
      })
    },
    ({ data }) => {
      coupons.value = data
      // Nobody has done without a coupon where there was none.
      if (isSavedNone() && !offer.value.usable.length) choice.value = { discount: null, by: 'rule' }
      review()
    },
  )

  const clinicTerms = useLatest(
    () => {
      const { orderId, payInfoId } = idsOf(payment)
      return getClinicDiscount(orderId!, payInfoId)
    },
    ({ data }) => {
      clinic.value = clinicOffer(data)
      if (data.isChoose && clinic.value) readSaved({ tenths: clinic.value.discount })
      review()
    },
  )

  const isSavedNone = () => choice.value.by === 'saved' && !choice.value.discount

  /** What stands on the pay sheet holds, unless the user has made another choice since. */
  function readSaved(discount: Discount): void {
    if (choice.value.by !== 'user') choice.value = { discount, by: 'saved' }
  }

  function readCoupon({ couponId, discountAmount = 0 }: PayRecord): void {
    if (!Number(couponId)) return
    // Until the list has come it counts as offered, and as good for the way of paying that it was saved with.
    const coupon: Coupon = { id: couponId!, discountValue: discountAmount, period: true }
    readSaved({ coupon })
    const { availableCoupons = [], notAvailableCoupons = [] } = coupons.value
    const isListed = [...availableCoupons, ...notAvailableCoupons].some(({ id }) => String(id) === String(couponId))
    if (!isListed) coupons.value = { availableCoupons: [...availableCoupons, coupon], notAvailableCoupons }
  }

  /** The coupon waits while a first instalment is looked at, which most coupons do not suit. */
  function changeTerms(): void {
    if (isFirstInstalment()) {
      aside = couponOf(choice.value.discount)
      choice.value = { discount: null, by: 'rule' }
    } else if (aside) {
      choice.value = { discount: { coupon: aside }, by: 'user' }
      aside = undefined
    }
    review()
  }

  watch(
    [payment.record, () => payment.terms().pays, () => bill().total],
    ([record, pays, total], [recordBefore, paysBefore]) => {
      if (!record) return
      if (recordBefore && pays !== paysBefore) changeTerms()
      if (record !== recordBefore) {
        // Saved without one; the clinic's discount, if that was saved instead, comes with its own answer. Each save asks for
        // an invoice, so a pay sheet without is one that nobody has decided about.
        if (!recordBefore && record.couponId === 0 && record.invoicing) readSaved(null)
        readCoupon(record)
        if (hasBlock(payment, 'clinicDiscount')) void clinicTerms.ask()
      }
      if (total > 0) return void couponList.ask()
      couponList.forget()
      choice.value = dropCoupon(choice.value, offer.value)
    },
  )

  /** What it would take off. */
  const clinicAmount = computed(() => (clinic.value ? settle(bill(), { tenths: clinic.value.discount }).discount : 0))
  const fixed = computed(() => isFixed(bill()))
  const both = computed(
    () => clinicAmount.value > 0 && offer.value.usable.length > 0 && !fixed.value && !bill().promotion,
  )

  return reactive({
    choice,
    offer,
    clinic,
    clinicAmount,
    /** The clinic's discount and coupons stand against each other. */
    both,
    fixed,
    loading: computed(() => couponList.loading.value || clinicTerms.loading.value),
    failed: computed(() => couponList.failed.value || clinicTerms.failed.value),

    choose(discount: Discount): void {
      aside = undefined
      const { discount: before } = choice.value
      const now: Choice = { discount, by: 'user' }
      if (both.value) showToast(changeText(before, discount))
      choice.value = both.value || discount ? now : dropCoupon({ discount: before, by: 'user' }, offer.value)
    },

    /** After a save with code 39700 or 39702: the coupon may be gone. */
    refused(): Promise<void> {
      choice.value = dropCoupon(choice.value, offer.value)
      return couponList.ask()
    },
  })
}
