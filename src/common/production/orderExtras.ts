import { type AttachOrder, attachPlace } from '@/api/production'
import { sendOnce } from '@/api/sendOnce'
import { unpaidSheets } from '@/api/stage'
import { ORDER_KINDS } from '@/domain/order/orderKinds'

/** The pay sheet of extra pieces; their batch has the same number. */
interface ExtrasSheet {
  id: number
  /** The clinic buys from the laboratory's second brand. */
  tayuvon: boolean
}

/** What a page has ordered last; it outlives a reload. */
export interface LastExtras {
  /** As it was sent. */
  order?: string
  sheet?: ExtrasSheet
}

/**
 * Orders extra pieces, and returns the pay sheet that they wait for. Who comes back from its payment pays for the same
 * pieces, as long as they are due.
 */
export async function orderExtras(order: AttachOrder, last: LastExtras): Promise<ExtrasSheet> {
  const wish = JSON.stringify(order)
  const look = () => unpaidSheets(order.orderId!, ORDER_KINDS.additionalProduction.orderPayType, order.stageId!)
  const due = last.order === wish && (await look()).find(({ id }) => id === last.sheet?.id)
  if (due) return due
  const { id, tayuvon } = await sendOnce(`extras ${order.stageId}`, {
    wish,
    look,
    async send() {
      Object.assign(last, { order: wish, sheet: undefined })
      const answer = await attachPlace(order)
      return { id: answer.data, tayuvon: Boolean(answer.extra?.tayuvon) }
    },
    done: '保存成功',
  })
  last.sheet = { id, tayuvon }
  return last.sheet
}
