import type { Batch } from '@/api/production'
import { attachedRows } from '@/common/order/records/sheetContent'
import type { LabelRow } from '@/common/pay/LabelRows.vue'
import type { AttachedProduction } from '@/domain/production/attachedProduction'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { renderAccessoryText } from '@/domain/schedule'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import { isNoEmpty } from '@/utils/values'
import { productLines } from '../cycleProduction'

/*
 * What was made with each batch of an aligner case.
 */

/** The order type of the treatment that a batch belongs to: in a full-cycle case other products have kinds of their own. */
export const treatmentOf = ({ type }: Batch) => (type > 5 ? type - 1 : PRODUCT.aligner) as OrderType

/** What a child gets is told without a stage. */
export const stageNameOf = ({ type, stageName = '' }: Batch) => (type === 9 ? '' : stageName)

/** The words for one jaw after the other; a jaw without pieces is left out. */
const jawsText = (up: number, down: number) =>
  [up && `上颌：${up}个`, down && `下颌：${down}个`].filter(Boolean).join(' ')

function piecesRow(label: string, up: unknown, down: unknown): LabelRow {
  const [upper, lower] = [Number(up) || 0, Number(down) || 0]
  return { label, text: upper + lower > 0 ? `${upper + lower}个（${jawsText(upper, lower)}）` : '' }
}

/** Aligners and retainers to try in. */
function tryInRows({ tryProduceInfo }: Batch): LabelRow[] {
  const { retainerUp, retainerDown, upSteps, downSteps } = toRecord(toRecord(tryProduceInfo)?.produceInfo) ?? {}
  return [piecesRow('保持器：', retainerUp, retainerDown), piecesRow('矫治器：', upSteps, downSteps)]
}

/** The retainers with which a treatment ends; how many a jaw gets is not always told. */
function lastRetainerRows({ attachJson }: Batch): LabelRow[] {
  const { retainerUp, retainerDown, produceInfo } = toRecord(attachJson) ?? {}
  const { upSteps, downSteps } = toRecord(produceInfo) ?? {}
  const jaws = [retainerUp, retainerDown].filter(isNoEmpty).length
  const pieces = jawsText(Number(upSteps) || 0, Number(downSteps) || 0)
  return [{ label: '保持器：', text: [jaws ? `${jaws}个` : '', pieces] }]
}

/** `series` is that of the case. */
export function batchRows(batch: Batch, series?: string): LabelRow[] {
  const { type, beginStep, endStep, attachInfo, produceInfo } = batch
  switch (type) {
    case 1:
      return [{ label: '矫治器：', text: `第${beginStep}步 至 第${endStep}步` }]
    case 2:
    case 3:
      return attachedRows((toRecord(attachInfo) ?? {}) as AttachedProduction, series)
    case 4:
      return tryInRows(batch)
    case 5:
      return lastRetainerRows(batch)
    case 8:
      return [
        { label: '', text: jsonList<ApplianceLine>(produceInfo).map((one) => one.name + renderAccessoryText(one)) },
      ]
    case 9:
      return [{ label: '', text: productLines({ orderType: PRODUCT.child, produceContent: produceInfo }) }]
    default:
      return []
  }
}
