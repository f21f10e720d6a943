import type { Batch } from '@/api/production'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { type ProducedPiece, pieceText } from '@/domain/child/producedPieces'
import { produceInfoFormat } from '@/domain/denture/produceInfo'
import type { Pieces } from '@/domain/pieces'
import { PRODUCT } from '@/domain/products'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { type Restoration, restorationLines } from '@/domain/removable/restorationLines'
import { type ProducedTray, trayText } from '@/domain/removable/trayText'
import { renderAccessoryText } from '@/domain/schedule'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

/** Sports braces are for the upper jaw alone, and have a plain number. */
const byJaw = (pieces: Pieces = {}) => (typeof pieces === 'number' ? { upSteps: pieces } : pieces)

/** How many braces or retainers. */
function piecesText({ attachJson }: Batch, orderType: number): string {
  const { produceRequirement, produceInfo } = toRecord(attachJson) ?? {}
  const ordered =
    orderType === PRODUCT.retainer
      ? [produceInfo as Pieces]
      : jsonList<{ number?: Pieces }>(produceRequirement as string).map(({ number }) => number)
  const count = (jaw: 'upSteps' | 'downSteps') =>
    ordered.reduce<number>((sum, pieces) => sum + (Number(byJaw(pieces)[jaw]) || 0), 0)
  const [up, down] = [count('upSteps'), count('downSteps')]
  if (orderType === PRODUCT.sportsBraces) return up ? `${up}个` : ''
  return [up > 0 && `上颌：${up}个`, down > 0 && `下颌：${down}个`].filter(Boolean).join(';')
}

/** `produceInfoNew` counts only beside a `produceInfo`. */
function dentureRows({ produceInfo, produceInfoNew }: Batch): LabelRow[] {
  const positions = (kind: Parameters<typeof produceInfoFormat>[1]) =>
    isEmpty(produceInfo) ? '' : produceInfoFormat(produceInfoNew, kind).join('、')
  return [
    { label: '桩核：', text: positions('postCore') },
    { label: '基台：', text: positions('implantSystem') },
    { label: '冠：', text: positions('color') },
  ]
}

function removableRows({ produceInfo, orderAttr }: Batch): LabelRow[] {
  const { trayDetail, bracketDetails } = (toRecord(produceInfo) ?? {}) as {
    trayDetail?: ProducedTray
    bracketDetails?: Restoration[] | null
  }
  return [
    { label: '个性化托盘：', text: trayDetail && trayText(trayDetail) },
    { label: '', text: restorationLines(bracketDetails ?? [], orderAttr) },
  ]
}

/** What a batch is made of; `typeName` is that of the order's type. */
export function producedRows(batch: Batch, orderType: number, typeName = ''): LabelRow[] {
  switch (orderType) {
    case 2:
      return dentureRows(batch)
    case 7: {
      const products = jsonList<ApplianceLine>(batch.produceInfo)
      return [{ label: '', text: products.map((one) => one.name + renderAccessoryText(one)) }]
    }
    case 8:
      return [{ label: '', text: jsonList<ProducedPiece>(batch.produceInfo).map(pieceText) }]
    case 9:
      return removableRows(batch)
    default:
      return [{ label: `${typeName}：`, text: piecesText(batch, orderType) }]
  }
}
