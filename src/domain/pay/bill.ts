import type { OrderKindKey } from '@/domain/order/orderKinds'
import { isStage } from '@/domain/order/stageKind'
import { roundHalfUp, toCents, toYuan } from '@/utils/money'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'
import { type Production, type Terms, planPrice } from './planTerms'
import type { Coupon, PayRecord, ProduceInfo } from './records'

/** Whole numbers. */
export type Cents = number

export interface Bill {
  /** Goods included. */
  total: Cents
  /** A discount of the platform that the total has been reduced by already. */
  taken: Cents
  /** A discount of the platform that is still to be taken off. */
  platform: Cents
  /** Part of the total that nothing reduces. */
  deposit: Cents
  promotion: Cents
  /** An expert's fee that was paid already. */
  expert: Cents
  express: Cents
  /** The rights package. */
  equity: Cents
}

/** The clinic's own, 9.5 taking off 5 %, or one coupon: never both. */
export type Discount = { tenths: number } | { coupon: Coupon } | null

export interface Points {
  /** Of one point, in yuan. */
  worth: number
  available: number
  used: boolean
}

export interface Settlement {
  shownTotal: Cents
  discount: Cents
  /** What the points can pay, used or not. */
  points: { num: number; amount: Cents }
  /** All reductions together; 0 when they are more than the total. */
  reduced: Cents
  payable: Cents
  /** There is something to write an invoice for. */
  invoice: boolean
}

const atLeast0 = (cents: Cents) => Math.max(cents, 0)

/** Takes off the noise of binary fractions. */
const clean = (number: number) => Number(number.toPrecision(12))

/** As many whole points as pay whole cents. */
function usablePoints({ worth, available }: Points, basis: Cents): Settlement['points'] {
  const each = clean(worth * 100)
  if (!(each > 0)) return { num: 0, amount: 0 }
  const most = Math.floor(Math.min(available, clean(basis / each)))
  const amount = Math.floor(clean(most * each))
  return { num: Math.ceil(clean(amount / each)), amount }
}

const nothing: Bill = { total: 0, taken: 0, platform: 0, deposit: 0, promotion: 0, expert: 0, express: 0, equity: 0 }

/** What is to be paid, and what each reduction takes off. */
export function settle(bill: Partial<Bill>, discount: Discount = null, points?: Points): Settlement {
  const { total, taken, platform, deposit, promotion, expert, express, equity } = { ...nothing, ...bill }
  const shownTotal = total + taken - deposit
  const coupon = discount && 'coupon' in discount ? toCents(discount.coupon.discountValue) : 0
  const clinic = discount && 'tenths' in discount ? roundHalfUp((shownTotal * (10 - discount.tenths)) / 10) : 0

  const basis = total - deposit - promotion - coupon - clinic
  const usable = points ? usablePoints(points, atLeast0(basis)) : { num: 0, amount: 0 }
  const paidByPoints = points?.used ? usable.amount : 0
  const left = basis - expert - platform - paidByPoints
  const reduced = coupon + clinic + promotion + paidByPoints + taken + platform + expert
  return {
    shownTotal,
    discount: clinic || Math.min(coupon, atLeast0(total - deposit - promotion)),
    points: usable,
    reduced: reduced > total ? 0 : reduced,
    payable: atLeast0(left) + deposit + express + equity,
    invoice: left > 0,
  }
}

/** The price of what is paid for, before goods. */
export function totalOf(kind: OrderKindKey, record: PayRecord, terms: Terms, production?: Production): Cents {
  if (kind === 'additionalProduction') return additionalTotal(record)
  if (kind !== 'invisibleOrder') return toCents(record.price)
  const { programInfo, orderInfo, firstAmount, finalAmount } = record
  const urgent = toCents(programInfo?.urgentFee)
  if (production && isStage('restart', orderInfo?.stageName)) return restartTotal(record, production) + urgent
  const amounts = { whole: planPrice(record), first: toCents(firstAmount), final: toCents(finalAmount) }
  return amounts[terms.pays] + urgent
}

/** A restart includes some aligners; those beyond are paid for each. */
function restartTotal(record: PayRecord, { end, diffNum }: Production): Cents {
  const { payInfoId, product, activePrice, tyButtonAmount, jawPositionAmount } = record
  const savedEnd = (toRecord(record.produceInfo) as ProduceInfo | undefined)?.end
  const beyond = toCents(activePrice) * diffNum
  if (isEmpty(payInfoId) || isEmpty(savedEnd)) return beyond + planPrice(record)
  if (Number(savedEnd) === end || product?.applianceType !== 1) return planPrice(record)
  return beyond + toCents(tyButtonAmount) + toCents(jawPositionAmount)
}

function additionalTotal({ payAmount, produceInfo }: PayRecord): Cents {
  const produced = toRecord(produceInfo) as ProduceInfo | undefined
  if (!produced || !Object.keys(produced).length) return 0
  if (!isEmpty(payAmount)) return toCents(payAmount)
  const { activeAPrice, activePrice, retainerPrice, templatePrice } = produced
  return toCents(activeAPrice) + toCents(activePrice) + toCents(retainerPrice) + toCents(templatePrice)
}

/** How many points a payment earns. */
export const pointsEarned = ({ payable }: Settlement, deposit: Cents, integrationTimes = 1): number =>
  Math.trunc(clean(integrationTimes * Math.trunc(toYuan(payable - deposit))))
