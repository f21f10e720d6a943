import { type Bill, type Discount, type Points, type Settlement, pointsEarned, settle } from '@/domain/pay/bill'
import { areaFee } from '@/domain/pay/expressFee'
import type { PayBody } from '@/domain/pay/records'
import { toCents, toYuan } from '@/utils/money'
import type { Backend } from './app'
import { refuse, type State } from './area'
import { couponOf } from './areas/coupons'
import { specOf } from './areas/goods'
import { type At, type Order, isTayuvon, move, paidFor, submitted } from './orders'
import { type Entry, enter, held, pointWorth } from './purse'

/** Something to be paid. Money in cents. */
export interface Sheet {
  payInfoId: number
  clinicId: string
  orderId: string
  /** 1 a plan, 2 attached production, 3 a restart, 5 an order, 9 a difference, 11 merged, 13 other series, 15 more steps, 20 the shop. */
  kind: 1 | 2 | 3 | 5 | 9 | 11 | 13 | 15 | 20
  createTime: string
  stageId?: number
  planId?: number
  /** Fixed by the laboratory; else computed from what the order holds. */
  price?: number
  remark?: string
  lines?: unknown[]
  /** The sheets that a merged one pays. */
  members?: number[]
  /** As last saved. */
  choice: Partial<PayBody>
  /** The price that the app was last told. */
  quoted?: number
  paid?: { time: string; userId?: string; payType: number; balance: number; third: number; sums: Bill & Settlement }
  refundTime?: string
}

declare module './area' {
  interface State {
    sheets: Sheet[]
  }
}

/** Ways to pay. */
const quota = 3
const balance = 4
const balanceAndProvider = [5, 6]

export function newSheet(backend: Backend, sheet: Partial<Sheet>): Sheet {
  const made: Sheet = {
    payInfoId: backend.newId(),
    clinicId: '',
    orderId: '',
    kind: 5,
    createTime: backend.clock.text(),
    choice: {},
    ...sheet,
  }
  backend.state.sheets.push(made)
  return made
}

/** None where a sheet pays for goods, or for several orders. */
function placeOf(backend: Backend, { orderId, stageId }: Sheet): At | undefined {
  const order = backend.state.orders.find((one) => one.orderId === orderId)
  const stage = order?.stages.find(({ id }) => id === stageId) ?? order?.stages.at(-1)
  return order && stage && { backend, order, stage }
}

const ofSecondCompany = (backend: Backend, sheet: Sheet) => {
  const at = placeOf(backend, sheet)
  return Boolean(at && isTayuvon(backend.state, at.order))
}

const membersOf = ({ state }: Backend, { members = [] }: Sheet) =>
  state.sheets.filter(({ payInfoId }) => members.includes(payInfoId))

/** The rights package that was ordered with a case. */
export function packageOf({ sheets, equityPackages }: State, { orderId, orderType }: Order) {
  const chosen = sheets.find((one) => one.orderId === orderId && one.choice.equityPackageId)?.choice.equityPackageId
  return equityPackages[orderType]?.find(({ id }) => String(id) === String(chosen))
}

/** Before goods. */
function priceOf(backend: Backend, sheet: Sheet, at?: At): number {
  if (sheet.price !== undefined) return sheet.price
  const plan = backend.state.plans.find(({ id }) => id === sheet.planId)
  if (plan) return (sheet.choice.period && plan.first) || plan.price || 0
  return (at && backend.kinds[at.stage.orderType]?.price?.(at)) || 0
}

function billOf(backend: Backend, sheet: Sheet): Bill {
  const { state } = backend
  const { kind, choice } = sheet
  const at = placeOf(backend, sheet)
  const goods = (choice.productData ?? []).map(({ specId, num }) => (specOf(state, specId)?.price ?? 0) * num)
  const total = [priceOf(backend, sheet, at), ...goods].reduce((sum, price) => sum + price, 0)
  const isParcel = kind === 5 || (kind === 1 && at?.stage === at?.order.stages[0])
  return {
    total,
    taken: 0,
    platform: 0,
    deposit: (at && kind === 5 && backend.kinds[at.stage.orderType]?.deposit?.(at)) || 0,
    promotion: 0,
    expert: kind === 1 && !choice.period ? expertFee(state, sheet) : 0,
    express: at && isParcel && choice.addressId && total ? areaFee(state.areaFees, at.order.orderType, total).fee : 0,
    equity: at && choice.equityPackageId ? toCents(packageOf(state, at.order)?.price) : 0,
  }
}

/** A plan costs less by what an expert was paid for it. */
const expertFee = ({ sheets }: State, { orderId, stageId }: Sheet) =>
  sheets
    .filter((one) => one.kind === 9 && one.orderId === orderId && one.stageId === stageId && one.paid)
    .reduce((sum, { paid }) => sum + paid!.sums.payable, 0)

function reductionsOf({ state }: Backend, { clinicId, choice }: Sheet): [Discount, Points | undefined] {
  const { couponUserId, discountConfigId, useIntegration } = choice
  const coupon = couponUserId ? couponOf(state, clinicId, couponUserId) : undefined
  const tenths = discountConfigId ? state.clinics.find((one) => one.clinicId === clinicId)?.discount : undefined
  return [
    coupon ? { coupon: { id: coupon.id, discountValue: toYuan(coupon.value) } } : tenths ? { tenths } : null,
    useIntegration ? { worth: pointWorth, available: useIntegration, used: true } : undefined,
  ]
}

/** What is to be paid now; of a paid sheet, what was. */
export function sumsOf(backend: Backend, sheet: Sheet): Bill & Settlement {
  if (sheet.paid) return sheet.paid.sums
  if (sheet.members)
    return membersOf(backend, sheet)
      .map((one) => sumsOf(backend, one))
      .reduce(add)
  const bill = billOf(backend, sheet)
  return { ...bill, ...settle(bill, ...reductionsOf(backend, sheet)) }
}

function add(one: Bill & Settlement, other: Bill & Settlement): Bill & Settlement {
  const sum = { ...one, invoice: one.invoice || other.invoice }
  sum.points = { num: one.points.num + other.points.num, amount: one.points.amount + other.points.amount }
  for (const key of numbers) sum[key] += other[key]
  return sum
}

const numbers = [
  ...(['total', 'taken', 'platform', 'deposit', 'promotion', 'expert', 'express', 'equity'] as const),
  ...(['shownTotal', 'discount', 'reduced', 'payable'] as const),
]

export function pay(backend: Backend, sheet: Sheet, by: { payType: number; userId?: string }) {
  const { clinicId, payInfoId } = sheet
  if (sheet.paid) refuse('该订单已支付，请勿重复支付')
  const sums = sumsOf(backend, sheet)
  const tayuvon = ofSecondCompany(backend, sheet)
  const has = (purse: Entry['purse']) => held(backend, clinicId, purse, tayuvon)
  if (by.payType === quota && has('quota') < sums.payable) refuse('账期额度不足')
  if (by.payType === balance && has('balance') < sums.payable) refuse('余额不足')
  const points = sheet.choice.useIntegration ? sums.points.num : 0
  if (has('points') < points) refuse('积分不足')

  const usesBalance = by.payType === balance || balanceAndProvider.includes(by.payType)
  const fromBalance = usesBalance ? Math.min(has('balance'), sums.payable) : 0
  const third = by.payType === quota ? 0 : sums.payable - fromBalance
  const paid = { ...by, time: backend.clock.text(), balance: fromBalance, third, sums }
  if (sheet.members) for (const member of membersOf(backend, sheet)) pay(backend, member, by)
  else {
    const entry = { clinicId, tayuvon, payInfoId, userId: by.userId, type: 1 }
    enter(backend, { ...entry, purse: 'balance', amount: -fromBalance })
    if (by.payType === quota) enter(backend, { ...entry, purse: 'quota', amount: -sums.payable })
    enter(backend, { ...entry, purse: 'points', amount: -points })
    enter(backend, { ...entry, purse: 'points', amount: pointsEarned(sums, sums.deposit) })
  }
  sheet.paid = paid
  goOn(backend, sheet)
}

/** What a payment sets going. */
function goOn(backend: Backend, sheet: Sheet) {
  const at = placeOf(backend, sheet)
  if (!at || sheet.kind === 9) return
  const { paid } = backend.kinds[at.stage.orderType] ?? {}
  if (paid) return paid(at, sheet)
  move(at, paidFor, { payType: sheet.paid!.payType })
  move(at, submitted)
}

/** What was paid from the quota goes back there, all else to the balance. */
export function refund(backend: Backend, sheet: Sheet) {
  if (!sheet.paid || sheet.refundTime) refuse('该订单无法退款')
  const { payType, sums } = sheet.paid
  const { clinicId, payInfoId } = sheet
  const entry = { clinicId, tayuvon: ofSecondCompany(backend, sheet), payInfoId }
  const points = backend.state.entries.filter((one) => one.payInfoId === payInfoId && one.purse === 'points')
  enter(backend, { ...entry, purse: payType === quota ? 'quota' : 'balance', type: 3, amount: sums.payable })
  for (const { amount } of points) enter(backend, { ...entry, purse: 'points', type: 2, amount: -amount })
  sheet.refundTime = backend.clock.text()
}
