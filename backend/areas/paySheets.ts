import { REPORT } from '@/domain/order/fullCycle'
import { PAY } from '@/domain/pay/payTypes'
import type { AreaFees } from '@/domain/pay/records'
import { PRODUCT } from '@/domain/products'
import { toYuan } from '@/utils/money'
import { toRecord } from '@/utils/records'
import { type Ask, type Backend, defineArea, page, refuse, reply } from '../area'
import { checkAddress } from '../core/addresses'
import { totalSteps } from '../core/alignerPlan'
import { discountFor } from '../core/clinicDiscount'
import { couponName, couponOf } from '../core/coupons'
import { isTayuvon, joined, ownOrder } from '../core/orders'
import { dropSheet, mergedTransfer } from '../core/payments'
import { payRecord } from '../core/payRecord'
import { ownPlan } from '../core/plans'
import { savePayment } from '../core/savePayment'
import {
  type Sheet,
  draftSheet,
  isDue,
  isFinal,
  isForExpert,
  isFirstPayment,
  newSheet,
  ofSecondCompany,
  ownSheet,
  placeOf,
  priceOf,
  sumsOf,
} from '../core/sheets'
import { invoiceOf } from './invoices'
import { producedFor } from './production'

declare module '../area' {
  interface State {
    /** What parcels cost, in yuan. */
    areaFees: AreaFees
    /** What the app was told that a plan costs, until its sheet is saved. */
    quotedPlans: Map<number, number>
  }
  interface Lab {
    /** An order turns out to cost a tenth more than was told. */
    raisePrice(payInfoId: number): void
  }
}

const merged = 11

/** The one to pay, else the last that was. */
const current = (sheets: Sheet[]): Sheet | undefined => sheets.find(({ paid }) => !paid) ?? sheets.at(-1)

/** Its sheet comes about with the first save. */
function planSheet(ask: Ask, programId: unknown): Sheet {
  const { id: planId, orderId, stageId, decision } = ownPlan(ask, programId)
  if (decision !== 1) refuse('方案尚未通过，不能支付')
  const { state, clinic } = ask
  const quoted = state.quotedPlans.get(planId)
  return (
    current(state.sheets.filter((sheet) => sheet.planId === planId)) ??
    draftSheet({ kind: 1, clinicId: clinic.clinicId, orderId, stageId, planId, quoted })
  )
}

function orderSheet(ask: Ask, orderId: unknown, kind: Sheet['kind']): Sheet {
  const order = ownOrder(ask, orderId)
  const own = ask.state.sheets.filter((sheet) => sheet.kind === kind && sheet.orderId === order.orderId)
  return current(own) ?? refuse('该订单没有待支付的费用')
}

/** The sheet that pays for this batch. */
const sheetFor = (ask: Ask, produceId: unknown) =>
  ownSheet(ask, ask.state.sheets.find((sheet) => sheet.produceId === Number(produceId))?.payInfoId)

function tell({ backend, state }: Ask, sheet: Sheet) {
  sheet.quoted = priceOf(backend, sheet, false)
  if (!sheet.payInfoId) state.quotedPlans.set(sheet.planId!, sheet.quoted)
  return payRecord(backend, sheet)
}

const tellPlan = (ask: Ask) => tell(ask, planSheet(ask, ask.params.programId))

const isPaidFor = (state: Ask['state'], planId: number) =>
  state.sheets.some((sheet) => sheet.planId === planId && sheet.paid)

/** The plan of a whole treatment goes before those of its products. */
function waitsForTreatment(ask: Ask, programId: unknown): boolean {
  const plan = ownPlan(ask, programId)
  const reports = ask.state.plans.filter(({ type, orderId }) => type === REPORT && orderId === plan.orderId)
  return plan.type !== REPORT && reports.length > 0 && !reports.some(({ id }) => isPaidFor(ask.state, id))
}

/** The first aligners may be ordered with it. */
function savePlan(ask: Ask) {
  const { programId, produceInfo } = ask.body
  if (waitsForTreatment(ask, programId)) refuse('请先支付矫治计划确认单')
  const sheet = planSheet(ask, programId)
  if (Number(toRecord(produceInfo)?.end) > totalSteps(ownPlan(ask, programId))) refuse('生产步数有误，请重新下单')
  return savePayment(ask, sheet)
}

const tellOrder = (ask: Ask) => tell(ask, orderSheet(ask, ask.params.orderId, 5))
const saveOrder = (ask: Ask) => savePayment(ask, orderSheet(ask, ask.body.orderId, 5))
const tellDifference = (ask: Ask) => tell(ask, ownSheet(ask, ask.params.payInfoId))
const saveDifference = (ask: Ask) => savePayment(ask, ownSheet(ask, ask.body.payInfoId))

/** In cents. */
function amountsOf(backend: Backend, sheet: Sheet) {
  const { payable, express, equity } = sumsOf(backend, sheet)
  return { payAmount: payable - express - equity, expressPayAmount: express, equityPackagePayAmount: equity }
}

const namesOf = ({ state }: Backend, { payInfoId, planId, produceId }: Sheet) => ({
  payInfoId,
  programId: planId,
  doctorProgramName: state.plans.find(({ id }) => id === planId)?.name,
  produceId,
})

function listed(backend: Backend, sheets: Sheet[]) {
  const { order } = placeOf(backend, sheets[0])!
  const { orderId, orderType, patientName, patientGender, patientBirthday, patientAge, avatar } = joined(backend, order)
  return {
    ...{ orderId, orderType, patientName, avatar, gender: patientGender, birthday: patientBirthday, age: patientAge },
    tayuvon: isTayuvon(backend.state, order),
    list: sheets.map((sheet) => ({
      ...namesOf(backend, sheet),
      ...amountsOf(backend, sheet),
      orderPayType: sheet.kind,
      firstPay: isFirstPayment(backend, sheet),
      programAmount: sumsOf(backend, sheet).total,
    })),
  }
}

/** Ends the request unless the sheets can be paid together. */
function checkMerge({ backend }: Ask, sheets: Sheet[]) {
  if (!sheets.length) refuse('支付订单为空')
  if (!sheets.every(isDue)) refuse('所选订单中有已支付的订单，请刷新后重试')
  const treatments = sheets
    .map((sheet) => placeOf(backend, sheet)!.order)
    .filter(({ orderType }) => orderType === PRODUCT.aligner || orderType === PRODUCT.child)
  if (new Set(treatments).size < treatments.length) refuse('同一病例的付款单不能合并支付')
  if (new Set(sheets.map((sheet) => ofSecondCompany(backend, sheet))).size > 1) refuse('不同公司的订单不能合并支付')
}

/** Owed for what the laboratory has made or will make anyway; all else the clinic may give up. */
const isOwed = (backend: Backend, sheet: Sheet) =>
  sheet.kind === 3 || sheet.kind === 5 || (sheet.kind === 9 && !isForExpert(backend, sheet))

export const paySheets = defineArea({
  seed: () => ({
    clinicDiscounts: [],
    quotedPlans: new Map(),
    areaFees: {
      ...{ isStealth: true, stealthFee: 12, stealthPostFree: 500 },
      ...{ isDenture: true, dentureFee: 12, denturePostFree: 1000 },
      ...{ isBrace: true, braceFee: 12, bracePostFree: 200 },
      ...{ isBracket: false, bracketFee: 12 },
      ...{ isAppliance: true, applianceFee: 12, appliancePostFree: 500 },
      ...{ isChild: true, childFee: 12, childPostFree: 500 },
      ...{ isRemovable: false, removableFee: 15 },
    },
  }),

  handlers: {
    'GET /tayuline-api/stealth-order/check-pay-info/{programId}': tellPlan,
    'POST /tayuline-api/stealth-order/save-pay-info': savePlan,
    'POST /tayuline-api/order-pay-info/child/check/{programId}': tellPlan,
    'POST /tayuline-api/order-pay-info/child/save': savePlan,

    'POST /tayuline-api/order-pay-info/denture/check/{orderId}': tellOrder,
    'POST /tayuline-api/order-pay-info/denture/save': saveOrder,
    'POST /tayuline-api/order-pay-info/brace/check/{orderId}': tellOrder,
    'POST /tayuline-api/order-pay-info/brace/save': saveOrder,
    'POST /tayuline-api/order-pay-info/bracket/check/{orderId}': tellOrder,
    'POST /tayuline-api/order-pay-info/bracket/save': saveOrder,
    'POST /tayuline-api/order-pay-info/appliance/check/{orderId}': tellOrder,
    'POST /tayuline-api/order-pay-info/appliance/save': saveOrder,
    'POST /tayuline-api/order-pay-info/removable/check/{orderId}': tellOrder,
    'POST /tayuline-api/order-pay-info/removable/save': saveOrder,

    'POST /tayuline-api/order-pay-info/diff/check/{payInfoId}': tellDifference,
    'POST /tayuline-api/order-pay-info/diff/save': saveDifference,
    'POST /tayuline-api/order-pay-info/diffDenture/check/{payInfoId}': tellDifference,
    'POST /tayuline-api/order-pay-info/diffDenture/save': saveDifference,

    'POST /tayuline-api/stealth-order/stage-restart/check-pay-info/{orderId}': (ask) =>
      tell(ask, orderSheet(ask, ask.params.orderId, 3)),
    'POST /tayuline-api/stealth-order/stage-restart/save-pay-info': (ask) =>
      savePayment(ask, orderSheet(ask, ask.body.orderId, 3)),

    'POST /tayuline-api/stealth-place-order/attachPlace/check-pay-info/{produceId}': (ask) =>
      tell(ask, sheetFor(ask, ask.params.produceId)),
    'POST /tayuline-api/stealth-place-order/attachPlace/save-pay-info': (ask) =>
      savePayment(ask, sheetFor(ask, ask.body.produceId)),

    'POST /tayuline-api/stealth-place-order/attachPlace/cancel-pay/{payInfoId}': (ask) => {
      const { backend, state, params } = ask
      const sheet = ownSheet(ask, params.payInfoId)
      if (sheet.paid || isFinal(state, sheet)) refuse('该付款单不能取消')
      if (isOwed(backend, sheet)) Object.assign(sheet, { choice: {}, savedTime: undefined, atProvider: undefined })
      else {
        dropSheet(backend, sheet)
        state.batches = state.batches.filter(({ id }) => id !== sheet.produceId)
      }
      return null
    },

    // The last instalment, in cents.
    'POST /tayuline-api/stealth-place-order/checkFinalPay': (ask) => {
      const { backend, state, query } = ask
      const { orderId } = ownOrder(ask, query.orderId)
      const sheet = state.sheets.find((one) => one.orderId === orderId && !one.paid && isFinal(state, one))
      if (!sheet) return {}
      return { id: sheet.payInfoId, orderId, programId: sheet.planId, status: 0, amount: priceOf(backend, sheet) }
    },

    'GET /tayuline-api/order-pay-info/check-plan-pay/{programId}': (ask) =>
      waitsForTreatment(ask, ask.params.programId),

    'GET /tayuline-api/order-pay-info/discount/{orderId}': (ask) => {
      const { backend, clinic, params, query } = ask
      const discount = discountFor(backend, clinic.clinicId, ownOrder(ask, params.orderId).orderType)
      if (!discount) return {}
      const { id, tenths, name, startTime, endTime, suitType } = discount
      const told = { discount: tenths, discountConfigId: id }
      const chosen = query.payId && ownSheet(ask, query.payId).choice.discountConfigId
      return { ...told, isChoose: Number(chosen) === id, discountInfo: { ...told, name, startTime, endTime, suitType } }
    },

    'GET /tayuline-api/areaExpressFee/get/{addressId}': ({ state, clinic, params }) =>
      state.addresses.some(({ id, clinicId }) => id === Number(params.addressId) && clinicId === clinic.clinicId)
        ? state.areaFees
        : {},

    // Grouped by order, the newest first.
    'POST /tayuline-api/order-pay-info/unPayList': ({ backend, state, clinic, body }) => {
      const due = state.sheets.filter((sheet) => sheet.clinicId === clinic.clinicId && isDue(sheet)).reverse()
      const orderIds = [...new Set(due.map(({ orderId }) => orderId))]
      const orders = orderIds.map((id) => due.filter(({ orderId }) => orderId === id))
      const ofType = (type: number) => orders.filter(([sheet]) => placeOf(backend, sheet)!.order.orderType === type)
      const { list, ...paging } = page(body.orderType ? ofType(Number(body.orderType)) : orders, body)
      return reply(
        { list: list.map((sheets) => listed(backend, sheets)), ...paging },
        { statusCount: state.orderTypes.names.map(({ code }) => ({ status: code, count: ofType(code).length })) },
      )
    },

    // Type 1 only asks whether it can be done.
    'POST /tayuline-api/order-pay-info/mergePay': (ask) => {
      const { backend, state, clinic, body } = ask
      const sheets = [...new Set<number>((body.payInfoIds ?? []).map(Number))].map((id) => ownSheet(ask, id))
      checkMerge(ask, sheets)
      if (body.type === 1) return null
      checkAddress(ask, body.addressId)
      const { invoicing, paperInvoice, invoiceType, addressId } = body
      const choice = { invoicing, paperInvoice, invoiceType, ...(addressId && { addressId }) }
      const members = sheets.map(({ payInfoId }) => payInfoId)
      const earlier = state.sheets.find((one) => !one.paid && String(one.members) === String(members))
      if (earlier) earlier.choice = choice
      return (earlier ?? newSheet(backend, { kind: merged, clinicId: clinic.clinicId, members, choice })).payInfoId
    },

    // In cents.
    'GET /tayuline-api/stealth-order/list-pay-info/{orderId}[/{stageId}]': (ask) => {
      const { backend, state, params } = ask
      const order = ownOrder(ask, params.orderId)
      const sheets = state.sheets.filter(
        ({ orderId, stageId }) => orderId === order.orderId && (!params.stageId || stageId === Number(params.stageId)),
      )
      return reply(
        sheets.reverse().map((sheet) => ({
          ...namesOf(backend, sheet),
          ...producedFor(backend, sheet),
          ...amountsOf(backend, sheet),
          ...{ orderId: order.orderId, orderType: sheet.kind, remark: sheet.remark ?? '' },
          amount: sumsOf(backend, sheet).total,
          status: sheet.refundTime ? 2 : sheet.paid ? 1 : 0,
          payType: (sheet.paid ?? mergedTransfer(state, sheet)?.choice ?? sheet.choice).payType,
          balancePay: (sheet.paid ?? sheet.atProvider)?.balance,
          thirdPay: (sheet.paid ?? sheet.atProvider)?.third,
          ...{ invoicing: sheet.choice.invoicing, invoiceType: sheet.choice.invoiceType, payTime: sheet.paid?.time },
          ...{ invoiceUrl: invoiceOf(backend, sheet) ?? '', icfTemplate: payRecord(backend, sheet).icfTemplate },
          stageName: placeOf(backend, sheet)!.stage.name,
          isFinal: isFinal(state, sheet),
        })),
        { tayuvon: isTayuvon(state, order) },
      )
    },

    // In yuan; a friend's money goes back to him, quota to the quota, all else to the clinic's balance.
    'POST /tayuline-api/order-pay-info/refundDetail': ({ state, clinic, body }) =>
      state.sheets
        .filter(
          ({ clinicId, payInfoId }) => clinicId === clinic.clinicId && [body].flat().map(Number).includes(payInfoId),
        )
        .flatMap(({ payInfoId, kind, paid, refundTime, choice }) => {
          const coupon = couponOf(state, clinic.clinicId, choice.couponUserId)
          return paid && refundTime
            ? {
                id: payInfoId,
                orderType: kind,
                amount: toYuan(paid.sums.payable),
                payType: paid.payType,
                thirdPay: toYuan(paid.third),
                balancePay: toYuan(paid.balance),
                ...(paid.payType !== PAY.friend && { refundWay: paid.payType === PAY.quota ? 1 : 2 }),
                couponName: coupon && couponName(coupon),
              }
            : []
        }),
  },

  lab: (backend) => ({
    raisePrice(payInfoId) {
      const sheet = backend.state.sheets.find((one) => one.payInfoId === payInfoId) ?? refuse('支付单不存在')
      sheet.price = Math.round(priceOf(backend, sheet) * 1.1)
    },
  }),
})
