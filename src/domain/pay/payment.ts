import type { OrderKindKey } from '@/domain/order/orderKinds'

type Id = string | number | null

/** What is to be paid, as the address of the payment names it. */
export interface Payment {
  orderType: OrderKindKey
  orderId: Id
  programId?: Id
  payInfoId?: Id
  produceId?: Id
  stageId?: Id
  /** The order's own type, where `orderType` names a price difference. */
  type?: Id
  actionValue?: Id
}
