import { mustKnow } from '@/domain/order/openOrder'
import { type OrderKind, type OrderKindKey, ORDER_KINDS, orderKindKey } from '@/domain/order/orderKinds'
import { type OrderType, PRODUCT, isProduct } from '@/domain/products'
import type { CasePatient } from '@/domain/records/order'
import type { Id } from '@/utils/values'
import type { Cents } from './bill'
import { areaFee } from './expressFee'
import type { Payment } from './payment'
import type { AreaFees } from './records'

/** One payment that an order asks for. */
export interface UnpaidSheet {
  payInfoId: Id
  /** What it is for. */
  orderPayType: number
  doctorProgramName?: string
  programId?: Id
  produceId?: Id
  payAmount?: Cents
  expressPayAmount?: Cents
  equityPackagePayAmount?: Cents
  /** The first payment of a plan. */
  firstPay?: boolean
  programAmount?: Cents
  /** The laboratory has set the fee of the parcel. */
  adjustExpressPrice?: boolean
  /** Ticked, to be paid with others. */
  check?: boolean
}

export interface UnpaidOrder extends CasePatient {
  /** The laboratory's second company is paid; its orders can't be paid together with others. */
  tayuvon?: boolean
  list: UnpaidSheet[]
}

const ATTACHED = 2
/** The price of a rework, or what an order costs beside its first payment. */
export const DIFFERENCE = 9

/** Of these one sheet at a time can be paid with those of other orders; each has a name of its own. */
const isTreatment = (orderType: number) => orderType === PRODUCT.aligner || orderType === PRODUCT.child

function alignerKind(payKind: number): OrderKindKey | undefined {
  const kinds = Object.entries(ORDER_KINDS) as [OrderKindKey, OrderKind][]
  return kinds.find(([, { orderType, orderPayType }]) => orderType === PRODUCT.aligner && orderPayType === payKind)?.[0]
}

/** The kind of payment under which a sheet is paid alone. */
export function sheetKind(orderType: OrderType, payKind: number): OrderKindKey {
  if (orderType === PRODUCT.aligner) return alignerKind(payKind) ?? 'invisibleOrder'
  if (payKind === DIFFERENCE) return 'priceDifference'
  if (orderType === PRODUCT.child && payKind === ATTACHED) return 'childAttachPlace'
  return orderKindKey(orderType)!
}

/** Plan and batch are named by the sheet, or by its order. */
export function sheetPayment(order: CasePatient, sheet: UnpaidSheet): Payment {
  const { orderId, orderType, payInfoId, programId, produceId, orderPayType } = { ...sheet, ...order }
  mustKnow(orderType)
  const type = orderType === PRODUCT.aligner ? undefined : orderType
  return { orderType: sheetKind(orderType, orderPayType), type, orderId, payInfoId, programId, produceId }
}

/** What a list calls a sheet; `typeName` is that of the order's type. */
export function sheetTitle(
  orderType: number,
  sheet: Pick<UnpaidSheet, 'orderPayType' | 'doctorProgramName'>,
  typeName = '',
): string {
  const { orderPayType, doctorProgramName } = sheet
  if (!isTreatment(orderType)) return orderPayType === DIFFERENCE ? '差价单' : `${typeName}订单`
  if (doctorProgramName) return doctorProgramName
  const kind = alignerKind(orderPayType)
  return (kind && (ORDER_KINDS[kind] as OrderKind).paySheetText) ?? ''
}

export const sheetTotal = ({ payAmount = 0, expressPayAmount = 0, equityPackagePayAmount = 0 }: UnpaidSheet): Cents =>
  payAmount + expressPayAmount + equityPackagePayAmount

/** A difference in price sends nothing. */
export const isSent = ({ orderPayType }: UnpaidSheet): boolean => orderPayType !== DIFFERENCE

/** What the parcel costs when the sheet is paid together with others. */
export function sheetFee(orderType: number, sheet: UnpaidSheet, area?: AreaFees): Cents {
  const { orderPayType, adjustExpressPrice, expressPayAmount = 0, firstPay, programAmount, payAmount = 0 } = sheet
  if (!isSent(sheet)) return 0
  if (adjustExpressPrice) return expressPayAmount
  if (orderType !== PRODUCT.aligner) return areaFee(area, orderType, payAmount).fee
  return orderPayType === 1 && firstPay ? areaFee(area, orderType, programAmount ?? 0).fee : 0
}

/** Ticks a sheet, or takes its tick off. */
export function toggleSheet({ orderType, list }: UnpaidOrder, sheet: UnpaidSheet): void {
  mustKnow(orderType)
  const check = !sheet.check
  if (isTreatment(orderType)) for (const one of list) one.check = false
  sheet.check = check
}

/** One order for each of these sheets. */
export const sheetBySheet = (
  orders: readonly UnpaidOrder[],
  isWanted: (sheet: UnpaidSheet) => unknown,
): UnpaidOrder[] => orders.flatMap((order) => order.list.filter(isWanted).map((sheet) => ({ ...order, list: [sheet] })))

const isTicked = ({ list }: UnpaidOrder) => list.some(({ check }) => check)

/** Those of one company: of the first ticked order's, else of the first one's. */
function ofOneCompany(orders: readonly UnpaidOrder[]): UnpaidOrder[] {
  const leading = orders.find(isTicked) ?? orders[0]
  return orders.filter(({ tayuvon }) => tayuvon === leading.tayuvon)
}

/** All that can be paid together: of a treatment the ticked sheet, else its first. */
export const allSheets = (orders: readonly UnpaidOrder[]): UnpaidSheet[] =>
  ofOneCompany(orders.filter(({ orderType }) => isProduct(orderType))).flatMap(({ orderType, list }) =>
    isTreatment(orderType) ? (list.find(({ check }) => check) ?? list.slice(0, 1)) : list,
  )
