import { STATUS } from '@/domain/order/orderStatus'
import { type Bill, type Settlement, pointsEarned } from '@/domain/pay/bill'
import { PAY } from '@/domain/pay/payTypes'
import { type Backend, type State, refuse } from '../area'
import { specOf } from './goods'
import { move } from './orders'
import { type Entry, enter } from './purse'
import {
  type Due,
  type Sheet,
  dueFor,
  isUrgent,
  ofSecondCompany,
  paidOrder,
  partsOf,
  placeOf,
  spendable,
  totalOf,
} from './sheets'
import { pointsPerYuan, spendUrgentProduce } from './vipRights'

/*
 * What becomes of a pay sheet: it is paid, which sets its order going, or withdrawn, or its money is given back.
 */

/** Money on its way for a sheet that is no longer to be paid. Money in cents. */
export interface LateTransfer extends Pick<Sheet, 'payInfoId' | 'clinicId' | 'orderId'> {
  tayuvon: boolean
  amount: number
}

declare module '../area' {
  interface State {
    lateTransfers: LateTransfer[]
  }
}

const balanceAndProvider: number[] = [PAY.balanceAndAlipay, PAY.balanceAndWechat]

interface Payer {
  payType: number
  userId?: string
}

export function checkUnpaid(backend: Backend, sheet: Sheet) {
  if (sheet.paid) refuse('该订单已支付，请勿重复支付')
  if (partsOf(backend, sheet).some(({ paid }) => paid)) refuse('其中有订单已支付，请重新合并支付')
}

export function pay(backend: Backend, sheet: Sheet, by: Payer) {
  checkUnpaid(backend, sheet)
  const arrived = by.payType === PAY.transfer ? sheet.announced : undefined
  const due = dueFor(backend, sheet, arrived)
  const sums = totalOf(due)
  if (!arrived) checkFunds(backend, sheet, due, by.payType)
  else if (!settleTransfer(backend, sheet, sums.payable)) return
  const parts = due.map(({ part }) => part)
  // What is on its way for them all the same stays with the clinic. Once they are paid, nothing tells of it any more.
  expectLate(backend, arrived ? parts.filter((part) => part !== sheet) : [sheet, ...parts])
  dropOvertaken(backend, sheet, parts)

  for (const { part, choice, sums } of due) {
    Object.assign(part.choice, choice, sheet.members && sheet.choice)
    book(backend, part, by, sums)
  }
  if (sheet.members) {
    const sum = (purse: 'balance' | 'third') => parts.reduce((cents, { paid }) => cents + paid![purse], 0)
    sheet.paid = { ...by, time: backend.clock.text(), balance: sum('balance'), third: sum('third'), sums }
  }
}

/** Refuses what the clinic cannot pay so. */
function checkFunds(backend: Backend, sheet: Sheet, due: Due[], payType: number) {
  const { payable } = totalOf(due)
  const has = (purse: Entry['purse']) => spendable(backend, sheet, purse)
  if (payType === PAY.quota && has('quota') < payable) refuse('账期额度不足')
  if (payType === PAY.balance && has('balance') < payable) refuse('余额不足')
  // A refund may have left the clinic less than none, which hinders only who pays with points.
  const lacksPoints = ({ part, sums }: Due) => {
    const used = pointsOf(part, sums)
    return used > 0 && spendable(backend, part, 'points') < used
  }
  if (due.some(lacksPoints)) refuse('积分不足')
}

/** Drops what a transfer was to pay together with one of these. */
function dropOvertaken(backend: Backend, sheet: Sheet, parts: Sheet[]) {
  const isOvertaken = (one: Sheet) => one !== sheet && parts.some(({ payInfoId }) => one.members?.includes(payInfoId))
  dropSheets(
    backend,
    backend.state.sheets.filter((one) => isAwaited(one) && isOvertaken(one)),
  )
}

/**
 * The product may have been changed since the transfer was announced: what is too much comes onto the balance. So does
 * all of it where it is too little, and the clinic has yet to pay.
 */
function settleTransfer(backend: Backend, sheet: Sheet, payable: number): boolean {
  const sum = announcedSum(sheet)!
  const isEnough = sum >= payable
  const amount = isEnough ? sum - payable : sum
  receiveLate(backend, { ...sheet, tayuvon: ofSecondCompany(backend, sheet), amount })
  if (!isEnough) {
    sheet.announced = undefined
    sheet.choice.payType = undefined
  }
  return isEnough
}

/** What comes off the balance. */
export function balancePart(backend: Backend, sheet: Sheet, payType: number, payable: number): number {
  if (payType === PAY.balance) return payable
  if (!balanceAndProvider.includes(payType)) return 0
  return sheet.atProvider?.balance ?? Math.min(spendable(backend, sheet, 'balance'), payable)
}

const pointsOf = ({ choice }: Sheet, { points }: Settlement) => (choice.useIntegration ? points.num : 0)

function book(backend: Backend, sheet: Sheet, by: Payer, sums: Bill & Settlement) {
  const { clinicId, payInfoId, choice } = sheet
  const fromBalance = balancePart(backend, sheet, by.payType, sums.payable)
  const third = by.payType === PAY.quota ? 0 : sums.payable - fromBalance
  const entry = { clinicId, tayuvon: ofSecondCompany(backend, sheet), payInfoId, userId: by.userId, type: 1 }
  enter(backend, { ...entry, purse: 'balance', amount: -fromBalance })
  if (by.payType === PAY.quota) enter(backend, { ...entry, purse: 'quota', amount: -sums.payable })
  enter(backend, { ...entry, purse: 'points', amount: -pointsOf(sheet, sums) })
  const earned = pointsEarned(sums, sums.deposit, pointsPerYuan(backend, clinicId))
  enter(backend, { ...entry, purse: 'points', amount: earned })
  for (const { specId, num } of choice.productData ?? []) specOf(backend.state, specId)!.stock -= num
  const urgentRight = isUrgent(choice) && spendUrgentProduce(backend.state, clinicId)
  sheet.paid = { ...by, time: backend.clock.text(), balance: fromBalance, third, sums, urgentRight }
  dropOtherPlans(backend, sheet)
  goOn(backend, sheet)
}

/** Of the plans that a stage is offered, one is paid. */
function dropOtherPlans(backend: Backend, { kind, stageId, planId }: Sheet) {
  if (kind !== 1) return
  const isOther = (one: Sheet) => one.kind === 1 && one.stageId === stageId && one.planId !== planId
  for (const other of backend.state.sheets.filter((one) => !one.paid && isOther(one))) dropSheet(backend, other)
}

/** What was to be paid together with it has to be chosen anew. */
export function dropSheet(backend: Backend, { payInfoId }: Sheet) {
  const { sheets } = backend.state
  dropSheets(
    backend,
    sheets.filter((one) => one.payInfoId === payInfoId || one.members?.includes(payInfoId)),
  )
}

function dropSheets(backend: Backend, dropped: Sheet[]) {
  expectLate(backend, dropped)
  backend.state.sheets = backend.state.sheets.filter((one) => !dropped.includes(one))
}

const isAwaited = ({ paid, announced }: Sheet) => !paid && announced !== undefined

export const announcedSum = ({ announced }: Sheet) => announced && totalOf(announced).payable

/** Notes the money that is on its way for sheets that it will not pay any more. */
function expectLate(backend: Backend, sheets: Sheet[]) {
  for (const one of new Set(sheets.filter(isAwaited))) {
    const { payInfoId, clinicId } = one
    const { orderId } = paidOrder(backend, one)
    const amount = announcedSum(one)!
    backend.state.lateTransfers.push({ payInfoId, clinicId, orderId, tayuvon: ofSecondCompany(backend, one), amount })
  }
}

/** How the clinic wants to pay; a transfer is on its way from then on. */
export function choosePayType(backend: Backend, sheet: Sheet, payType: number) {
  sheet.choice.payType = payType
  if (payType === PAY.transfer) sheet.announced = dueFor(backend, sheet)
}

/** The money for several sheets, this one among them, is on its way. */
export const mergedTransfer = ({ sheets }: State, { payInfoId }: Sheet) =>
  sheets.find(({ members, paid, choice }) => members?.includes(payInfoId) && !paid && choice.payType === PAY.transfer)

/** It stays with the clinic, on its balance. */
export function receiveLate(backend: Backend, late: LateTransfer) {
  const { payInfoId, clinicId, tayuvon, amount } = late
  backend.state.lateTransfers = backend.state.lateTransfers.filter((one) => one !== late)
  enter(backend, { clinicId, tayuvon, payInfoId, amount, purse: 'balance', type: 2 })
}

/** What a payment sets going. */
function goOn(backend: Backend, sheet: Sheet) {
  const at = placeOf(backend, sheet)
  if (!at || sheet.kind === 9) return
  const { paid } = backend.kinds[at.stage.orderType] ?? {}
  if (paid) return paid(at, sheet)
  move(at, STATUS.paid, { payType: sheet.paid!.payType })
  move(at, STATUS.submitted)
}

/** What was paid from the quota goes back there, and a friend gets his money back; all else goes to the balance. */
export function refund(backend: Backend, sheet: Sheet) {
  if (!sheet.paid || sheet.refundTime) refuse('该订单无法退款')
  const { payType, sums, urgentRight } = sheet.paid
  const { clinicId, payInfoId, choice } = sheet
  const entry = { clinicId, tayuvon: ofSecondCompany(backend, sheet), payInfoId }
  const points = backend.state.entries.filter((one) => one.payInfoId === payInfoId && one.purse === 'points')
  const purse = payType === PAY.quota ? 'quota' : 'balance'
  if (payType !== PAY.friend) enter(backend, { ...entry, purse, type: 3, amount: sums.payable })
  for (const { amount } of points) enter(backend, { ...entry, purse: 'points', type: 2, amount: -amount })
  for (const { specId, num } of choice.productData ?? []) specOf(backend.state, specId)!.stock += num
  if (urgentRight) backend.state.vipRights[clinicId]!.urgentProduce++
  sheet.refundTime = backend.clock.text()
}
