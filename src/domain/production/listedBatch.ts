import type { Id } from '@/utils/values'

/** A production as the lists that follow it to the clinic tell it. */
export interface ListedBatch {
  orderType: number
  /** 1 an order, 2 and 3 attached, 4 try-in, 5 end of treatment, 6 to 10 orders of the types 5 to 9. */
  type: number
  brandSerie?: string
  orderAttr?: Id
  beginStep?: number
  endStep?: number
  attachInfo?: unknown
  tryProduceInfo?: unknown
  /** JSON texts. */
  attachJson?: string
  produceInfo?: string
  produceInfoNew?: string
}
