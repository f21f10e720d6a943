import type { Coupon } from '@/domain/pay/records'
import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'
import { type PageQuery, WHOLE_LIST } from './lists'
import { sendOnce } from './sendOnce'

/** A coupon with what a list tells of it. */
export interface ListedCoupon extends Coupon {
  name?: string
  /** 0 for good, 1 from a day to another, 2 until a day. */
  expireType?: number
  startTime?: string
  /** The clinics that it is limited to. */
  clinicNames?: string
  /** Order types joined by ",". */
  suitType?: string
  /** Order type to series names, as JSON text. */
  suitSeries?: string
}

/** One that the clinic holds; its list gives it no id. */
export interface HeldCoupon extends Omit<ListedCoupon, 'id'> {
  /** 0 free, 1 taken for a payment, 2 spent, 3 and 4 no longer valid. */
  useStatus: number
  /** What it was taken for; an order of the shop (type 20) by its number. */
  orderId?: Id
  orderType?: number
}

/** One that the clinic can take. */
export interface OfferedCoupon extends Omit<ListedCoupon, 'expireType'> {
  /** 0 for good, 1 from a day to another, 2 for `expireDay` days. */
  expireType?: number
  expireDay?: number
  /** How many there are; none or 0 for any number. */
  count?: number
  /** How many of these are taken. */
  sendCount?: number
  /** How many one clinic may take, where that is limited, and how many this one has. */
  perCount?: number
  receiveNum?: number
}

/** By tab. */
export interface CouponCounts {
  notUsed?: number
  newUsed?: number
  expire?: number
}

interface CouponQuery extends PageQuery {
  useStatus: readonly number[]
}

export interface PaymentCoupons {
  availableCount?: number
  availableCoupons?: ListedCoupon[]
  notAvailableCount?: number
  notAvailableCoupons?: ListedCoupon[]
}

interface CouponQuestion extends CouponQuery {
  orderId?: Id
  orderPayInfoId?: Id
  /** In yuan, like the deposit, which is a part of it. */
  amount: number
  depositAmount: number
  /** The chosen one, 0 for none. */
  couponId: Id
}

/** Which of the clinic's coupons a payment can use. */
export const orderCoupon = (question: CouponQuestion) => tayuline.postRecord<PaymentCoupons>('/coupon/order', question)

export const myCouponPage = (query: CouponQuery) =>
  tayuline.postPage<HeldCoupon, { statusCount?: CouponCounts }>('/coupon/couponUserPage', query)

export const receiveCouponPage = (query: CouponQuery) => tayuline.postPage<OfferedCoupon>('/coupon/receivePage', query)

/** Spent and expired ones too. Without ids, one more of those that read alike is the new one. */
async function allCoupons() {
  const { list } = (await myCouponPage({ ...WHOLE_LIST, useStatus: [0, 1, 2, 3, 4] })).data
  const counts: Record<string, number> = {}
  return list.map(({ name, discountValue }) => {
    const kind = `${discountValue} ${name}`
    counts[kind] = (counts[kind] ?? 0) + 1
    return { id: `${kind} ${counts[kind]}`, name, discountValue }
  })
}

/** One subject for all ways to a coupon: the clinic's list does not tell them apart. */
const COUPON = 'coupon'

/** A coupon does not tell which offer it comes from, but name and value. */
export const takeCouponOnce = ({ id, name, discountValue }: OfferedCoupon) =>
  sendOnce(COUPON, {
    wish: id,
    look: allCoupons,
    isOurs: (one) => one.name === name && one.discountValue === discountValue,
    send: () => tayuline.post(path`/coupon/receive/${id}`),
    done: '领取成功',
  })

/** A scanned code names one coupon or a batch, and does not tell what they are. */
export const takeScannedOnce = (code: string, isBatch: boolean) =>
  sendOnce(COUPON, {
    wish: [code, isBatch],
    look: allCoupons,
    send: () => tayuline.post(isBatch ? path`/coupon/scanBatch/${code}` : path`/coupon/scan/${code}`),
  })

export const autoObtainCoupon = () => tayuline.post('/coupon/autoObtain')
