import { type Bill, type Discount, type Points, type Settlement, settle } from '@/domain/pay/bill'
import { areaFee } from '@/domain/pay/expressFee'
import type { PayBody } from '@/domain/pay/records'
import { PRODUCT } from '@/domain/products'
import { toCents, toYuan } from '@/utils/money'
import { toRecord } from '@/utils/records'
import { type Ask, type Backend, type State, refuse } from '../area'
import { couponOf } from './coupons'
import { specOf } from './goods'
import { type At, type Order, isTayuvon, joined, latest, stageTypeOf } from './orders'
import { type Entry, held, pointWorth } from './purse'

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
  /** The batch that it pays for; only of what is attached or goes beyond a limit. */
  produceId?: number
  /** Fixed by the laboratory; else computed from what the order holds. */
  price?: number
  remark?: string
  lines?: unknown[]
  /** The sheets that a merged one pays. */
  members?: number[]
  /** As last saved, and when. */
  choice: Partial<PayBody>
  savedTime?: number
  /** Handed to a provider, who takes what is not set aside of the balance. */
  atProvider?: { key: string; payType: number; userId: string; balance: number; third: number; until: number }
  /** What the clinic has said to transfer: that arrives, whatever is changed or paid since. */
  announced?: Due[]
  /** The price that the app was last told. */
  quoted?: number
  paid?: {
    time: string
    userId?: string
    payType: number
    balance: number
    third: number
    sums: Bill & Settlement
    /** A right to be made first went with it. */
    urgentRight?: boolean
  }
  refundTime?: string
}

/** What is paid for one sheet, alone or with others, and what makes up its price. */
export interface Due {
  part: Sheet
  choice: Sheet['choice']
  sums: Bill & Settlement
}

declare module '../area' {
  interface State {
    sheets: Sheet[]
  }
}

const shop = 20

/** Listed as to be paid: not those that merge others, nor the shop's, which has a list of its own. */
export const isDue = ({ paid, kind, members }: Sheet): boolean => !paid && !members && kind !== shop

/** What would be paid, as long as nothing is saved. */
export const draftSheet = (details: Partial<Sheet>): Sheet => ({
  ...{ payInfoId: 0, clinicId: '', orderId: '', kind: 5, createTime: '', choice: {} },
  ...details,
})

export function newSheet(backend: Backend, details: Partial<Sheet>): Sheet {
  const sheet = draftSheet(details)
  sheet.payInfoId ||= backend.newId()
  sheet.createTime ||= backend.clock.text()
  backend.state.sheets.push(sheet)
  return sheet
}

export function ownSheet({ state, clinic }: Pick<Ask, 'state' | 'clinic'>, payInfoId: unknown): Sheet {
  const sheet = state.sheets.find((one) => one.payInfoId === Number(payInfoId) && one.clinicId === clinic.clinicId)
  return sheet ?? refuse('支付单不存在')
}

/** None where a sheet pays for goods, or for several orders. */
export function placeOf(backend: Backend, { orderId, stageId }: Sheet): At | undefined {
  const order = backend.state.orders.find((one) => one.orderId === orderId)
  const stage = order?.stages.find(({ id }) => id === stageId)
  return order && (stage ? { backend, order, stage } : latest(backend, order))
}

/** The order that it pays for, as ledgers name it: one of the shop by its number. */
export function paidOrder(backend: Backend, sheet: Sheet) {
  const at = placeOf(backend, sheet)
  const { orderType = sheet.kind, patientName = '' } = at ? joined(backend, at.order) : {}
  const bought = backend.state.shopOrders.find(({ orderId }) => String(orderId) === sheet.orderId)
  return { orderType, orderId: bought?.orderNo ?? sheet.orderId, patientName }
}

/** Merged sheets are all of one company. */
export function ofSecondCompany(backend: Backend, sheet: Sheet): boolean {
  const at = placeOf(backend, partsOf(backend, sheet)[0])
  return Boolean(at && isTayuvon(backend.state, at.order))
}

/** The sheets that are paid with this one: those that it merges, else itself. */
export const partsOf = ({ state }: Backend, sheet: Sheet) =>
  sheet.members ? state.sheets.filter(({ payInfoId }) => sheet.members!.includes(payInfoId)) : [sheet]

/** The first instalment of its plan was paid before. */
export const isFinal = ({ sheets }: State, { payInfoId, planId }: Sheet): boolean =>
  Boolean(planId) && sheets.some((one) => one.planId === planId && one.paid && one.payInfoId < payInfoId)

const packageNamed = ({ equityPackages }: State, { orderType }: Order, chosen: unknown) =>
  equityPackages[orderType]?.find(({ id }) => String(id) === String(chosen))

/** The rights package that was ordered with a case. */
export const packageOf = (state: State, order: Order) =>
  packageNamed(
    state,
    order,
    state.sheets.find((one) => one.orderId === order.orderId && one.choice.equityPackageId)?.choice.equityPackageId,
  )

/** Before goods. A plan costs its first instalment where that was chosen. */
export function priceOf(backend: Backend, sheet: Sheet, isFirst = sheet.choice.period): number {
  if (sheet.price !== undefined) return sheet.price
  const plan = backend.state.plans.find(({ id }) => id === sheet.planId)
  if (plan) return (isFirst && plan.first) || plan.price || 0
  const at = placeOf(backend, sheet)
  return (at && backend.kinds[at.stage.orderType]?.price?.(at)) || 0
}

/** All but the parcel. */
function billOf(backend: Backend, sheet: Sheet): Bill {
  const { state } = backend
  const { kind, choice } = sheet
  const at = placeOf(backend, sheet)
  const goods = (choice.productData ?? []).map(({ specId, num }) => (specOf(state, specId)?.price ?? 0) * num)
  const isFirst = choice.period && !isFinal(state, sheet)
  return {
    total: [priceOf(backend, sheet), ...goods].reduce((sum, price) => sum + price, 0),
    taken: 0,
    platform: 0,
    deposit: (at && kind === 5 && backend.kinds[at.stage.orderType]?.deposit?.(at)) || 0,
    promotion: 0,
    expert: kind === 1 && !isFirst ? expertFee(state, sheet) : 0,
    express: 0,
    equity: at ? toCents(packageNamed(state, at.order, choice.equityPackageId)?.price) : 0,
  }
}

/** Aligners name the address with the steps that are ordered, and whether these are urgent. */
export const addressIdOf = ({ addressId, produceInfo }: Sheet['choice']): unknown =>
  addressId || toRecord(produceInfo)?.addressId

export const isUrgent = ({ produceUrgent, produceInfo }: Sheet['choice']): boolean =>
  Boolean(produceUrgent || toRecord(produceInfo)?.produceUrgent)

/** An order's first payment; the parcels that follow cost nothing. */
export function isFirstPayment(backend: Backend, sheet: Sheet): boolean {
  const at = placeOf(backend, sheet)
  if (!at) return false
  if (sheet.kind !== 1 || at.order.orderType !== PRODUCT.aligner) return sheet.kind === 5 || sheet.kind === 1
  return !isFinal(backend.state, sheet) && stageTypeOf(at.stage) !== 2
}

/** What a parcel costs depends on the order's total; of orders that are paid together, on what is due for each. */
function expressOf(backend: Backend, sheet: Sheet, { total }: Bill, due: number, merged?: Sheet): number {
  const orderType = placeOf(backend, sheet)?.order.orderType
  const isAttached = merged && sheet.kind === 2 && orderType !== PRODUCT.aligner
  const hasParcel = isAttached || isFirstPayment(backend, sheet)
  if (!orderType || !hasParcel || !total || !addressIdOf((merged ?? sheet).choice)) return 0
  return areaFee(backend.state.areaFees, orderType, merged && orderType !== PRODUCT.aligner ? due : total).fee
}

/** What an expert is paid for. The other treatments of a full-cycle case have differences of their own. */
export const isForExpert = (backend: Backend, sheet: Sheet): boolean =>
  sheet.kind === 9 && placeOf(backend, sheet)?.stage.orderType === PRODUCT.aligner

export const expertSheets = (backend: Backend, { orderId }: Order): Sheet[] =>
  backend.state.sheets.filter((one) => one.orderId === orderId && !one.refundTime && isForExpert(backend, one))

/** A plan costs less by what an expert was paid for it. */
export const expertFee = ({ sheets }: State, { orderId, stageId }: Sheet) =>
  sheets
    .filter((one) => one.kind === 9 && one.orderId === orderId && one.stageId === stageId && one.paid)
    .reduce((sum, { paid }) => sum + paid!.sums.payable, 0)

function reductionsOf({ state }: Backend, { clinicId, choice }: Sheet): [Discount, Points | undefined] {
  const { couponUserId, discountConfigId, useIntegration } = choice
  const coupon = couponUserId ? couponOf(state, clinicId, couponUserId) : undefined
  const discount = state.clinicDiscounts.find((one) => one.clinicId === clinicId && one.id === Number(discountConfigId))
  return [
    coupon ? { coupon: { id: coupon.id, discountValue: toYuan(coupon.value) } } : (discount ?? null),
    useIntegration ? { worth: pointWorth, available: useIntegration, used: true } : undefined,
  ]
}

/** What is to be paid now; of a paid sheet, what was. `merged` pays this one with others. */
export function sumsOf(backend: Backend, sheet: Sheet, merged?: Sheet): Bill & Settlement {
  if (sheet.paid) return sheet.paid.sums
  if (sheet.members) return totalOf(dueFor(backend, sheet))
  const bill = billOf(backend, sheet)
  const settlement = settle(bill, ...reductionsOf(backend, sheet))
  const express = expressOf(backend, sheet, bill, settlement.payable - bill.equity, merged)
  return { ...bill, ...settlement, express, payable: settlement.payable + express }
}

/** As it is chosen now, or was when its transfer was announced. */
export const dueFor = (backend: Backend, sheet: Sheet, announced?: Due[]): Due[] =>
  partsOf(backend, sheet).map((part, index) => {
    const chosen = announced?.[index].choice ?? part.choice
    const { couponUserId, discountConfigId, useIntegration, productData, equityPackageId, period } = chosen
    const choice = { couponUserId, discountConfigId, useIntegration, productData, equityPackageId, period }
    const asChosen = { ...part, choice: { ...part.choice, ...choice } }
    return { part, choice, sums: sumsOf(backend, asChosen, sheet.members && sheet) }
  })

export const totalOf = (due: Due[]) => due.map(({ sums }) => sums).reduce(add)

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

/** What the clinic may spend on a sheet: not the points and the balance that its other sheets keep. */
export function spendable(backend: Backend, sheet: Sheet, purse: Entry['purse']): number {
  const { state, clock } = backend
  const tayuvon = ofSecondCompany(backend, sheet)
  const kept = ({ choice, atProvider }: Sheet) => {
    if (purse === 'points') return choice.useIntegration ?? 0
    return purse === 'balance' && atProvider && atProvider.until > clock.now() ? atProvider.balance : 0
  }
  return state.sheets
    .filter((one) => one.payInfoId !== sheet.payInfoId && !one.paid && one.clinicId === sheet.clinicId && kept(one))
    .filter((one) => ofSecondCompany(backend, one) === tayuvon)
    .reduce((left, one) => left - kept(one), held(backend, sheet.clinicId, purse, tayuvon))
}
