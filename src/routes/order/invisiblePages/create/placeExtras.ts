import { type AttachOrder, attachPlace } from '@/api/production'
import { payRecord } from '@/api/stage'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import { toRecord } from '@/utils/records'
import type { Id } from '@/utils/values'

/** Extra pieces that wait for their payment. */
export interface PlacedExtras {
  produceId: Id
  /** The clinic buys from the laboratory's second brand. */
  tayuvon: boolean
}

const EXTRAS = 2
const UNPAID = 0

async function findPlaced({ orderId, stageId, produceJson }: AttachOrder): Promise<PlacedExtras | undefined> {
  const { data, extra } = await payRecord({ orderId, stageId })
  const ordered = Object.entries(toRecord(produceJson)!)
  const sheet = data.find(
    ({ orderType, status, attachInfo }) =>
      orderType === EXTRAS &&
      status === UNPAID &&
      ordered.every(([piece, steps]) => JSON.stringify(attachInfo?.[piece]) === JSON.stringify(steps)),
  )
  return sheet && { produceId: sheet.produceId ?? sheet.payInfoId, tayuvon: Boolean(extra?.tayuvon) }
}

/** Orders extra pieces. The same order tried again after a lost answer, it first looks whether it has arrived. */
export function placeExtrasOnce() {
  let lost: string | undefined

  return async (order: AttachOrder): Promise<PlacedExtras> => {
    const text = JSON.stringify(order)
    const placed = text === lost && (await findPlaced(order))
    if (placed) return placed
    try {
      const { data: produceId, extra } = await attachPlace(order)
      lost = undefined
      return { produceId, tayuvon: Boolean(extra?.tayuvon) }
    } catch (error) {
      lost = isUnanswered(error) ? text : undefined
      throw error
    }
  }
}
