import { type AttachOrder, attachPlace } from '@/api/production'
import { sendOnce } from '@/api/sendOnce'
import { unpaidSheets } from '@/api/stage'
import { ORDER_KINDS } from '@/domain/order/orderKinds'
import type { Id } from '@/utils/values'

/** The pay sheet of extra pieces. */
interface ExtrasSheet {
  /** Under which its payment is opened: of aligners the number of their batch, of a child's steps that of the sheet. */
  id: Id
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
export async function orderExtras(
  order: AttachOrder,
  last: LastExtras,
  idName: 'produceId' | 'payInfoId',
): Promise<ExtrasSheet> {
  const wish = JSON.stringify(order)
  async function look(): Promise<ExtrasSheet[]> {
    const sheets = await unpaidSheets(order.orderId!, ORDER_KINDS.additionalProduction.orderPayType, order.stageId!)
    return sheets.map(({ [idName]: id = '', tayuvon }) => ({ id, tayuvon }))
  }
  const due = last.order === wish && (await look()).find(({ id }) => String(id) === String(last.sheet?.id))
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
