import { html } from 'hono/html'
import type { PayRecord } from '@/domain/pay/records'
import { PRODUCT } from '@/domain/products'
import { toCents, toYuan, yuanText } from '@/utils/money'
import type { Backend } from '../area'
import { isRework } from './acceptance'
import { chosenPlan, lastSteps, totalSteps } from './alignerPlan'
import { brandOf } from './brands'
import { couponOf } from './coupons'
import { keptUntil } from './goods'
import { type At, joined, stageTypeOf } from './orders'
import { type Plan, planAt } from './plans'
import { type Sheet, addressIdOf, expertFee, isFinal, packageOf, placeOf, priceOf } from './sheets'
import { warrantyOf } from './warranty'

declare module '../area' {
  interface Kind {
    /** What the pay card of an order reads; else `produceInfo` is what was saved of the product. */
    payCard?(at: At): object
  }
}

/** How many steps an aligner batch has unless the dentist changes it. */
export const batchSteps = 20

function orderInfo({ backend, order, stage }: At) {
  const record = joined(backend, order)
  return {
    ...record,
    ...{ stageId: stage.id, stageName: stage.name, stageType: stageTypeOf(stage), age: record.patientAge ?? undefined },
    productImg: brandOf(backend.state, order.orderType, order.info.brandId)?.brandImage,
    warrantyEndTime: warrantyOf(backend, order)?.warrantyEndTime,
    ...{ pauseTime: order.pause?.from, pauseEndTime: order.pause?.to },
  }
}

const agreement = (
  { orderId, patientName, brandName, brandSerie }: Partial<ReturnType<typeof orderInfo>>,
  price: number,
) =>
  String(
    html`<h3>收费确认单</h3>
      <p>病例编号：${orderId}</p>
      <p>患者：${patientName}</p>
      <p>产品：${brandName} ${brandSerie}</p>
      <p>费用：￥${yuanText(price)}</p>
      <p>产品按患者个体定制，生产后非质量问题不予退款。</p>`,
  )

/** What was decided with the last save. */
function chosen({ state, clock }: Backend, sheet: Sheet, { order }: At): PayRecord {
  const { choice, clinicId } = sheet
  const coupon = couponOf(state, clinicId, choice.couponUserId)
  const kept = keptUntil(sheet)
  return {
    couponId: choice.couponUserId ?? 0,
    ...(coupon && { discountAmount: toYuan(coupon.value) }),
    ...(choice.equityPackageId && {
      equityPackageId: choice.equityPackageId,
      equityPackagePayAmount: toCents(packageOf(state, order)?.price),
    }),
    ...{ invoicing: choice.invoicing, paperInvoice: choice.paperInvoice, invoiceType: choice.invoiceType },
    ...{ warrantyType: choice.warrantyType, payType: choice.payType ?? null, produceUrgent: choice.produceUrgent },
    addressId: addressIdOf(choice) as number | undefined,
    payOverTime: kept ? clock.text(kept - clock.now()) : '',
  }
}

/** A plan may be paid in two instalments, and its first aligners ordered with the payment. */
function planPart({ state }: Backend, sheet: Sheet, plan: Plan) {
  const { upTotalSteps, downTotalSteps } = lastSteps(plan)
  const isLast = isFinal(state, sheet)
  const total = toYuan(plan.price ?? 0)
  return {
    programInfo: {
      ...{ price: total, processFee: total, totalSteps: totalSteps(plan) },
      ...{ minStep: 0, maxStep: batchSteps },
      mouthShape: upTotalSteps < 0 ? '下颌' : downTotalSteps < 0 ? '上颌' : '全颌',
    },
    programType: plan.type,
    jawPositionAmount: toYuan(plan.jawDevices ?? 0),
    produceInfo: sheet.choice.produceInfo,
    deductibleAmount: toYuan(expertFee(state, sheet)),
    ...(plan.first !== undefined && {
      isSeparate: true,
      separateText: '首款支付后生产0步至5步，支付尾款后可继续下单。',
      firstAmount: toYuan(plan.first),
      finalAmount: toYuan((isLast ? sheet.price : plan.final) ?? 0),
    }),
    period: Boolean(sheet.choice.period) && !isLast,
    payFlag: isLast ? 1 : 0,
    // Further aligners are ordered once the first have arrived.
    signFinish: !isLast,
  }
}

function productPart(at: At, sheet: Sheet) {
  const { backend, stage } = at
  const price = toYuan(priceOf(backend, sheet))
  const kind = backend.kinds[stage.orderType]
  switch (sheet.kind) {
    case 1:
      return planPart(backend, sheet, planAt(backend, sheet.planId).plan)
    case 2: {
      const plan = chosenPlan(at)
      const batch = backend.state.batches.find(({ id }) => id === sheet.produceId)
      return { produceInfo: batch?.content as object, payAmount: price, totalSteps: plan && totalSteps(plan) }
    }
    case 3:
      return { payInfo: { type: 2, eachPrice: price } }
    case 5:
      return {
        produceInfo: stage.images?.produceRequirement as string | undefined,
        subsDepositAmount: toYuan(kind?.deposit?.(at) ?? 0) || undefined,
        ...kind?.payCard?.(at),
      }
    default:
      return {
        isApplianceRework: stage.orderType === PRODUCT.appliance && isRework(stage),
        description: JSON.stringify(sheet.lines),
      }
  }
}

/** What is to be paid and how it was decided, as the confirm page reads it: in yuan but for one field. */
export function payRecord(backend: Backend, sheet: Sheet): PayRecord {
  const at = placeOf(backend, sheet)!
  const price = priceOf(backend, sheet, false)
  const order = orderInfo(at)
  return {
    orderInfo: order,
    payInfoId: sheet.payInfoId || undefined,
    price: toYuan(price),
    remark: sheet.remark,
    icfTemplate: sheet.kind === 9 && order.orderType === PRODUCT.aligner ? '' : agreement(order, price),
    ...chosen(backend, sheet, at),
    ...productPart(at, sheet),
  }
}
