import type { PayQuery } from '@/api/payInfo'
import { orderKind } from '@/domain/order/orderKinds'
import { isStage } from '@/domain/order/stageKind'
import type { Cents } from '@/domain/pay/bill'
import type { Production, Terms } from '@/domain/pay/planTerms'
import type { PayRecord } from '@/domain/pay/records'
import { type Id, isEmpty } from '@/utils/values'

/** What a price depends on. All of it may change while the page is open. */
export interface PricedPayment {
  query(): PayQuery
  /** With each new one everything that stands beside it is asked for anew. */
  record(): PayRecord | undefined
  terms(): Terms
  production(): Production | undefined
  /** Where the parcel goes, while the page asks for that. */
  addressId(): Id | undefined
  /** Of the ticked rights package. */
  equity(): Cents
}

/** A restarted stage has neither discount nor goods. */
export function hasBlock({ query, record }: PricedPayment, block: 'clinicDiscount' | 'goods'): boolean {
  const { orderType } = query()
  const isRestart = orderType === 'invisibleOrder' && isStage('restart', record()?.orderInfo?.stageName)
  return !isRestart && Boolean(orderKind(orderType)?.[block])
}

/** The ids that requests about the payment name. */
export function idsOf({ query, record }: PricedPayment) {
  const { orderInfo, payInfoId } = record() ?? {}
  const { orderId, orderType, payInfoId: opened } = query()
  return {
    orderId: orderInfo?.orderId ?? orderId,
    orderType: orderInfo?.orderType ?? orderKind(orderType)?.orderType ?? 0,
    payInfoId: isEmpty(payInfoId) ? opened : payInfoId,
  }
}
