import { showModal } from '@/host'
import { type AttachOrder, attachPlace } from '@/api/production'
import { unlessRefused } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import { type StageKey, unpaidSheets } from '@/api/stage'
import { ORDER_KINDS } from '@/domain/order/orderKinds'
import { Refused } from '@/utils/submit'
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

type IdName = 'produceId' | 'payInfoId'

async function dueExtras({ orderId, stageId }: StageKey, idName: IdName): Promise<ExtrasSheet[]> {
  const sheets = await unpaidSheets(orderId!, ORDER_KINDS.additionalProduction.orderPayType, stageId!)
  return sheets.map(({ [idName]: id = '', tayuvon }) => ({ id, tayuvon }))
}

/**
 * Orders extra pieces, and returns the pay sheet that they wait for. Who comes back from its payment pays for the same
 * pieces, as long as they are due.
 */
export async function orderExtras(order: AttachOrder, last: LastExtras, idName: IdName): Promise<ExtrasSheet> {
  const wish = JSON.stringify(order)
  const look = () => dueExtras(order, idName)

  /** What has come may be the user's own: `sendOnce` asks him. */
  const isUnsure = last.order !== undefined && !last.sheet

  const { sheet } = last
  if (last.order === wish && sheet) {
    const due = await unlessRefused(look())
    if (!due || due.some(({ id }) => String(id) === String(sheet.id))) return sheet
  }
  const { id, tayuvon } = await sendOnce(`extras ${order.stageId}`, {
    wish,
    look,
    async send() {
      const isBesideOthers = !isUnsure && Boolean((await unlessRefused(look()))?.length)
      if (isBesideOthers && !(await showModal({ content: '已有待付款的附加生产，是否继续提交？' }))) throw new Refused()
      Object.assign(last, { order: wish, sheet: undefined })
      const answer = await attachPlace(order)
      return { id: answer.data, tayuvon: Boolean(answer.extra?.tayuvon) }
    },
    done: '保存成功',
  })
  last.sheet = { id, tayuvon }
  return last.sheet
}
