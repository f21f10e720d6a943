import { attachedSteps } from '@/domain/child/producedPieces'
import { produceInfoFormat } from '@/domain/denture/produceInfo'
import { PLACE_TYPE_TEXT } from '@/domain/order/productionKinds'
import type { Pieces } from '@/domain/pieces'
import { PRODUCT } from '@/domain/products'
import { type Restoration, restorationLines } from '@/domain/removable/restorationLines'
import { type ProducedTray, trayText } from '@/domain/removable/trayText'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import type { Texts } from '@/utils/tableTypes'
import { isNoEmpty } from '@/utils/values'
import { APPLIANCES, TRAINERS, alignerLines, applianceLines } from './alignerText'
import type { ListedBatch } from './listedBatch'

/*
 * What a production is and holds, in the lists that follow it to the clinic.
 */

/** Which product it is, and what it is made for. */
export function productionTitle({ orderType, type }: ListedBatch, orderTypeText: Texts): string {
  if (orderType === PRODUCT.bracketGuide) return ''
  const isOther = orderType === PRODUCT.aligner && (type === APPLIANCES || type === TRAINERS)
  return [orderTypeText[isOther ? type - 1 : orderType], PLACE_TYPE_TEXT[type]].filter(Boolean).join('：')
}

function dentureLines({ produceInfoNew }: ListedBatch): string[] {
  const kinds = [
    { label: '桩核：', positions: produceInfoFormat(produceInfoNew, 'postCore') },
    { label: '基台：', positions: produceInfoFormat(produceInfoNew, 'implantSystem') },
    { label: '冠：', positions: produceInfoFormat(produceInfoNew, 'color') },
  ]
  return kinds.filter(({ positions }) => positions.length).map(({ label, positions }) => label + positions.join('、'))
}

const sum = (numbers: unknown[]) => numbers.reduce<number>((total, number) => total + (Number(number) || 0), 0)

/** Braces of one kind after the other. */
const orderedPieces = ({ attachJson }: ListedBatch) =>
  jsonList<{ number?: Pieces }>(toRecord(attachJson)?.produceRequirement as string).map(({ number }) => number)

/** Of whitening braces and retainers. */
function jawsLine(ordered: unknown[]): string[] {
  const pieces = ordered.map((one) => toRecord(one) ?? {})
  const up = sum(pieces.map(({ upSteps }) => upSteps))
  const down = sum(pieces.map(({ downSteps }) => downSteps))
  const line = [up && `上颌：${up}个`, down && `下颌：${down}个`].filter(Boolean).join(' ')
  return line ? [line] : []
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
  return [...lines, attachedSteps(batch)].filter(Boolean)
}

function removableLines({ produceInfo, orderAttr }: ListedBatch): string[] {
  const { trayDetail, bracketDetails } = (toRecord(produceInfo) ?? {}) as {
    trayDetail?: ProducedTray
    bracketDetails?: Restoration[] | null
  }
  return [
    ...(trayDetail ? ['个性化托盘:', trayText(trayDetail)] : []),
    ...restorationLines(bracketDetails ?? [], orderAttr),
  ]
}

/** What is made, line by line. */
export function productionLines(batch: ListedBatch): string[] {
  switch (batch.orderType) {
    case PRODUCT.aligner:
      return alignerLines(batch)
    case 2:
      return dentureLines(batch)
    case 3:
      return orderedPieces(batch).length ? [`${sum(orderedPieces(batch))}个`] : []
    case 4:
      return jawsLine(orderedPieces(batch))
    case 5:
      return jawsLine([toRecord(batch.attachJson)?.produceInfo])
    case 7:
      return applianceLines(batch)
    case 8:
      return childLines(batch)
    case 9:
      return removableLines(batch)
    default:
      return []
  }
}
