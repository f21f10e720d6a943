import { type AttachOrder, attachPlace } from '@/api/production'
import { payRecord } from '@/api/stage'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import type { Id } from '@/utils/values'

/** Steps that are made again and wait for their payment. */
export interface Attached {
  payInfoId: Id
  /** The clinic buys from the laboratory's second brand. */
  tayuvon: boolean
}

const ATTACHED = 2
const UNPAID = 0

/** Those of one stage that nobody has paid for. */
async function unpaidOf({ orderId, stageId }: AttachOrder): Promise<Attached[]> {
  const { data, extra } = await payRecord({ orderId, stageId })
  return data
    .filter(({ orderType, status }) => orderType === ATTACHED && status === UNPAID)
    .map(({ payInfoId }) => ({ payInfoId, tayuvon: Boolean(extra?.tayuvon) }))
}

/** Orders steps again. Tried again after a lost answer, it first looks whether the earlier try has arrived. */
export function attachOnce() {
  /** What stood there before a try whose answer was lost. */
  let before: Id[] | undefined

  return async (order: AttachOrder): Promise<Attached> => {
    const unpaid = await unpaidOf(order)
    const arrived = before && unpaid.find(({ payInfoId }) => !before!.includes(payInfoId))
    before = undefined
    if (arrived) return arrived
    try {
      const { data, extra } = await attachPlace(order)
      return { payInfoId: data, tayuvon: Boolean(extra?.tayuvon) }
    } catch (error) {
      if (isUnanswered(error)) before = unpaid.map(({ payInfoId }) => payInfoId)
      throw error
    }
  }
}
