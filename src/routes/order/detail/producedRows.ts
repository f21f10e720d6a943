import type { Batch } from '@/api/production'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { type ProducedPiece, attachedSteps, pieceText } from '@/domain/child/producedPieces'
import { produceInfoFormat } from '@/domain/denture/produceInfo'
import type { Pieces } from '@/domain/pieces'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { type Restoration, restorationLines } from '@/domain/removable/restorationLines'
import { type ProducedTray, trayText } from '@/domain/removable/trayText'
import { renderAccessoryText } from '@/domain/schedule'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

/*
 * What a batch is made of, in its records.
 */

/** Sports braces are for the upper jaw alone, and have a plain number. */
const byJaw = (pieces: Pieces = {}) => (typeof pieces === 'number' ? { upSteps: pieces } : pieces)

/** How many for each jaw. */
function countJaws(ordered: Pieces[]) {
  const count = (jaw: 'upSteps' | 'downSteps') =>
    ordered.reduce<number>((sum, pieces) => sum + (Number(byJaw(pieces)[jaw]) || 0), 0)
  return { up: count('upSteps'), down: count('downSteps') }
}

const bracesIn = ({ attachJson }: Batch) =>
  jsonList<{ number?: Pieces }>(toRecord(attachJson)?.produceRequirement as string).map(({ number }) => number ?? {})

function jawText(ordered: Pieces[]): string {
  const { up, down } = countJaws(ordered)
  return [up > 0 && `上颌：${up}个`, down > 0 && `下颌：${down}个`].filter(Boolean).join(';')
}

export function upperRows(batch: Batch, typeName: string): LabelRow[] {
  const { up } = countJaws(bracesIn(batch))
  return [{ label: `${typeName}：`, text: up ? `${up}个` : '' }]
}

export const jawRows = (batch: Batch, typeName: string): LabelRow[] => [
  { label: `${typeName}：`, text: jawText(bracesIn(batch)) },
]

export const retainerRows = ({ attachJson }: Batch, typeName: string): LabelRow[] => [
  { label: `${typeName}：`, text: jawText([(toRecord(attachJson)?.produceInfo ?? {}) as Pieces]) },
]

/** `produceInfoNew` counts only beside a `produceInfo`. */
export function dentureRows({ produceInfo, produceInfoNew }: Batch): LabelRow[] {
  const positions = (kind: Parameters<typeof produceInfoFormat>[1]) =>
    isEmpty(produceInfo) ? '' : produceInfoFormat(produceInfoNew, kind).join('、')
  return [
    { label: '桩核：', text: positions('postCore') },
    { label: '基台：', text: positions('implantSystem') },
    { label: '冠：', text: positions('color') },
  ]
}

export function removableRows({ produceInfo, orderAttr }: Batch): LabelRow[] {
  const { trayDetail, bracketDetails } = (toRecord(produceInfo) ?? {}) as {
    trayDetail?: ProducedTray
    bracketDetails?: Restoration[] | null
  }
  return [
    { label: '个性化托盘：', text: trayDetail && trayText(trayDetail) },
    { label: '', text: restorationLines(bracketDetails ?? [], orderAttr) },
  ]
}

export const applianceRows = ({ produceInfo }: Batch): LabelRow[] => [
  { label: '', text: jsonList<ApplianceLine>(produceInfo).map((one) => one.name + renderAccessoryText(one)) },
]

export const childRows = (batch: Batch): LabelRow[] => [
  {
    label: '',
    text: [...jsonList<ProducedPiece>(batch.produceInfo).map(pieceText), attachedSteps(batch)].filter(Boolean),
  },
]
