import type { PaySheet } from '@/api/stage'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { attachedSteps } from '@/domain/child/producedPieces'
import type { Cents } from '@/domain/pay/bill'
import { remarkInvoiceTypeLabel } from '@/domain/pay/invoiceType'
import { getPayType } from '@/domain/pay/payText'
import { PAY } from '@/domain/pay/payTypes'
import { DIFFERENCE, sheetTitle } from '@/domain/pay/sheets'
import { type OrderType, PRODUCT } from '@/domain/products'
import { isEmpty } from '@/utils/values'

/*
 * What the records of an order tell of a pay sheet, and what can be done with it.
 */

export const UNPAID = 0
export const PAID = 1
const REFUNDED = 2

/** What a sheet is for. */
export const PLAN = 1
const ATTACHED = 2
const RESTART = 3
const OTHER_SERIES = 13
const MORE_STEPS = 15

/** What is not set may come as an empty text. */
const centsOf = (amount?: Cents | ''): Cents => amount || 0

const paidOf = ({ amount, payAmount }: PaySheet) => centsOf(isEmpty(payAmount) ? amount : payAmount)

function nameOf(orderType: OrderType, sheet: PaySheet, typeName?: string): string {
  const { orderType: orderPayType } = sheet
  if (orderPayType === DIFFERENCE) return orderType === PRODUCT.aligner ? '支付单' : '差价单'
  const isForPlan = orderPayType === PLAN || orderType === PRODUCT.child
  const doctorProgramName = isForPlan ? sheet.doctorProgramName : undefined
  return sheetTitle(orderType, { orderPayType, doctorProgramName }, typeName)
}

/** The sheets of all stages stand in one list. `typeName` is that of the order's type. */
export function recordTitle(orderType: OrderType, sheet: PaySheet, typeName?: string): string {
  const name = nameOf(orderType, sheet, typeName) + (sheet.isFinal ? '（尾款）' : '')
  return [sheet.stageName, name].filter(Boolean).join('-')
}

export function sheetRows(sheet: PaySheet): LabelRow[] {
  const express = centsOf(sheet.expressPayAmount)
  const equity = centsOf(sheet.equityPackagePayAmount)
  const reduced = centsOf(sheet.amount) - paidOf(sheet)
  return [
    { label: '生产内容：', text: attachedSteps(sheet) },
    { label: '订单金额：', amount: centsOf(sheet.amount) },
    { label: '已减：', amount: reduced > 0 ? reduced : undefined },
    { label: '运费：', amount: express },
    { label: '权益包：', amount: equity || undefined },
    { label: '支付方式：', text: getPayType(sheet) },
    { label: '发票类型：', text: sheet.invoicing ? remarkInvoiceTypeLabel(sheet.invoiceType) : '' },
    { label: '支付时间：', text: sheet.payTime },
    { label: '支付金额：', amount: paidOf(sheet) + express + equity },
    { label: '订单备注：', text: sheet.remark },
  ]
}

/** The words on the buttons, in their order. */
const ACTIONS = ['取消', '协议', '查看发票', '生产详情', '汇款账户', '支付', '退款详情'] as const
export type SheetAction = (typeof ACTIONS)[number]

const MIXED: unknown[] = [PAY.balanceAndAlipay, PAY.balanceAndWechat]

export function sheetActions(orderType: OrderType, sheet: PaySheet): SheetAction[] {
  const { orderType: kind, status, payType, icfTemplate, invoiceUrl, stageName, isFinal, adjustPrice } = sheet
  const isAligner = orderType === PRODUCT.aligner
  const isUnpaid = status === UNPAID
  const hasAgreement = !isEmpty(icfTemplate)
  if (kind === RESTART && !hasAgreement && !isUnpaid && payType !== PAY.transfer) return []

  const mayCancel = [ATTACHED, OTHER_SERIES, MORE_STEPS].includes(kind) || MIXED.includes(payType) || adjustPrice
  const isMade = ![DIFFERENCE, OTHER_SERIES, MORE_STEPS].includes(kind) && stageName !== '矫治计划确认单'
  const offered: Record<SheetAction, unknown> = {
    取消: isUnpaid && !isFinal && mayCancel,
    协议: hasAgreement && !(isAligner && kind === DIFFERENCE),
    查看发票: !isEmpty(invoiceUrl),
    生产详情: orderType === PRODUCT.retainer || (isAligner && isMade),
    汇款账户: isUnpaid && payType === PAY.transfer,
    支付: isUnpaid,
    退款详情: status === REFUNDED,
  }
  return ACTIONS.filter((action) => offered[action])
}
