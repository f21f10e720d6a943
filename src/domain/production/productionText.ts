import { attachedSteps } from '@/domain/child/producedPieces'
import { PLACE_TYPE_TEXT } from '@/domain/order/productionKinds'
import { type OrderType, PRODUCT, isProduct } from '@/domain/products'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import type { Texts } from '@/utils/tableTypes'
import { isNoEmpty } from '@/utils/values'
import { APPLIANCES, TRAINERS, alignerLines } from './alignerText'
import type { ListedBatch } from './listedBatch'
import { applianceLines, bracesByJaw, dentureParts, removableParts, retainersByJaw, upperCount } from './producedParts'

/*
 * What a production is and holds, in the lists that follow it to the clinic.
 */

/** What an aligner case may hold beside its aligners. */
const BESIDE_ALIGNERS: Record<number, OrderType | undefined> = {
  [APPLIANCES]: PRODUCT.appliance,
  [TRAINERS]: PRODUCT.child,
}

/** Which product it is, and what it is made for. */
export function productionTitle({ orderType, type }: ListedBatch, orderTypeText: Texts): string {
  if (orderType === PRODUCT.bracketGuide) return ''
  const product = (orderType === PRODUCT.aligner && BESIDE_ALIGNERS[type]) || orderType
  return [orderTypeText[product], PLACE_TYPE_TEXT[type]].filter(Boolean).join('：')
}

/** What a child's own case produces. */
function childLines(batch: ListedBatch): string[] {
  const { produceInfo } = batch
  const single = toRecord(produceInfo)
  const pieces = single ? [single] : jsonList<Record<string, unknown>>(produceInfo)
  const lines = pieces.map(({ color, num, size }) =>
    Object.entries({ 颜色: color, 数量: num, 尺寸: size })
      .filter(([, value]) => isNoEmpty(value))
      .map(([label, value]) => `${label}：${String(value)}`)
      .join('；'),
  )
  return [...lines, attachedSteps(batch)]
}

function removableLines(batch: ListedBatch): string[] {
  const { tray, restorations } = removableParts(batch)
  return [...(tray ? ['个性化托盘:', tray] : []), ...restorations]
}

const LINES: Readonly<Record<OrderType, (batch: ListedBatch) => string[]>> = {
  [PRODUCT.aligner]: alignerLines,
  [PRODUCT.denture]: ({ produceInfoNew }) =>
    dentureParts(produceInfoNew).map(({ label, text }) => text && label + text),
  [PRODUCT.retainer]: (batch) => [retainersByJaw(batch).join(' ')],
  [PRODUCT.sportsBraces]: (batch) => [upperCount(batch)],
  [PRODUCT.whiteBraces]: (batch) => [bracesByJaw(batch).join(' ')],
  [PRODUCT.bracketGuide]: () => [],
  [PRODUCT.appliance]: applianceLines,
  [PRODUCT.child]: childLines,
  [PRODUCT.removable]: removableLines,
}

/** What is made, line by line. */
export const productionLines = (batch: ListedBatch): string[] =>
  isProduct(batch.orderType) ? LINES[batch.orderType](batch).filter(Boolean) : []
