/*
 * Turns a production batch into labelled rows for the records of an order. The table of product
 * pages picks one of these functions for each type, so they share one call with batch and type
 * name; those that need no type name leave it out.
 */
import type { Batch } from '@/api/production'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import { type ProducedPiece, attachedSteps, pieceText } from '@/domain/child/producedPieces'
import {
  applianceLines,
  bracesByJaw,
  dentureParts,
  removableParts,
  retainersByJaw,
  upperCount,
} from '@/domain/production/producedParts'
import { jsonList } from '@/utils/jsonList'
import { isEmpty } from '@/utils/values'

/*
 * What a batch is made of, in its records.
 */

export const upperRows = (batch: Batch, typeName: string): LabelRow[] => [
  { label: `${typeName}：`, text: upperCount(batch) },
]

/**
 * The texts by jaw are joined into a single row, with `;` between them.
 */
export const jawRows = (batch: Batch, typeName: string): LabelRow[] => [
  { label: `${typeName}：`, text: bracesByJaw(batch).join(';') },
]

export const retainerRows = (batch: Batch, typeName: string): LabelRow[] => [
  { label: `${typeName}：`, text: retainersByJaw(batch).join(';') },
]

/** `produceInfoNew` counts only beside a `produceInfo`. */
export const dentureRows = ({ produceInfo, produceInfoNew }: Batch): LabelRow[] =>
  isEmpty(produceInfo) ? [] : dentureParts(produceInfoNew)

export function removableRows(batch: Batch): LabelRow[] {
  const { tray, restorations } = removableParts(batch)
  return [
    { label: '个性化托盘：', text: tray },
    { label: '', text: restorations },
  ]
}

export const applianceRows = (batch: Batch): LabelRow[] => [{ label: '', text: applianceLines(batch) }]

/**
 * Pieces come first, attached steps last. The filter drops empty texts, so a batch without
 * attached steps gets no blank line.
 */
export const childRows = (batch: Batch): LabelRow[] => [
  {
    label: '',
    text: [...jsonList<ProducedPiece>(batch.produceInfo).map(pieceText), attachedSteps(batch)].filter(Boolean),
  },
]
