import { INVISIBLE_ACTIVE_TYPE } from '@/domain/aligner/membranes'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import { type Id, isEmpty, isNoEmpty } from '@/utils/values'
import type { AttachedProduction } from './attachedProduction'
import { AURORA } from './aurora'
import type { ListedBatch } from './listedBatch'
import { applianceLines } from './producedParts'

/** Kinds of the appliances and of a child's trainers that an aligner case may hold. */
export const APPLIANCES = 8
export const TRAINERS = 9

/** The number, and behind it in brackets what each jaw gets. */
function countLine(label: string, num: number, up: string, down: string): string {
  const jaws = [up && `上颌：${up}`, down && `下颌：${down}`].join('')
  return `${label}${num}个${jaws && `（${jaws}）`}`
}

export const stepText = (step?: Id) => (isEmpty(step) ? '' : `第${step}步`)

export const rangeText = (range: AttachedProduction['activeUp']) =>
  isEmpty(range?.stepStart) ? '' : `第${range?.stepStart}步至${range?.stepEnd}步`

function attachedLines({ attachInfo, brandSerie }: ListedBatch): string[] {
  const made = (toRecord(attachInfo) ?? {}) as AttachedProduction
  const [soft, hard] = INVISIBLE_ACTIVE_TYPE
  const membranes = brandSerie === AURORA ? [soft, hard] : [{ ...hard, title: '矫治器' }]
  const kinds = [
    ...membranes.map(({ title, upKey, downKey, numKey }) => ({
      title,
      num: made[numKey],
      up: rangeText(made[upKey]),
      down: rangeText(made[downKey]),
    })),
    { title: '保持器', num: made.retainerNum, up: stepText(made.retainerUp), down: stepText(made.retainerDown) },
    { title: '模版', num: made.templateNum, up: stepText(made.templateUp), down: stepText(made.templateDown) },
  ]
  return kinds
    .filter(({ num, up, down }) => num && (up || down))
    .map(({ title, num, up, down }) => countLine(`${title}：`, num!, up, down))
}

function piecesLine(label: string, up: unknown, down: unknown): string {
  const [upper, lower] = [Number(up) || 0, Number(down) || 0]
  return countLine(label, upper + lower, upper ? `${upper}个` : '', lower ? `${lower}个` : '')
}

function tryInLines({ tryProduceInfo }: ListedBatch): string[] {
  const { retainerUp, retainerDown, upSteps, downSteps } = toRecord(toRecord(tryProduceInfo)?.produceInfo) ?? {}
  const kinds = [
    { label: '保持器:', jaws: [retainerUp, retainerDown] },
    { label: '矫治器:', jaws: [upSteps, downSteps] },
  ]
  return kinds
    .filter(({ jaws }) => jaws.some(isNoEmpty))
    .map(({ label, jaws: [up, down] }) => piecesLine(label, up, down))
}

/** The retainers with which a treatment ends; how many a jaw gets is not always told. */
function lastRetainers({ attachJson }: ListedBatch): string {
  const { produceInfo, ...steps } = toRecord(attachJson) ?? {}
  const pieces = toRecord(produceInfo)
  if (pieces) return piecesLine('保持器：', pieces.upSteps, pieces.downSteps)
  const { retainerUp, retainerDown } = steps as AttachedProduction
  const jaws = [retainerUp, retainerDown].filter(isNoEmpty)
  return countLine('保持器：', jaws.length, stepText(retainerUp), stepText(retainerDown))
}

/** A child's trainers in an aligner case. */
const trainerLines = ({ produceInfo }: ListedBatch) =>
  jsonList<{ productName?: string; specName?: string; num?: number }>(produceInfo).map(
    ({ productName, specName, num }) =>
      (productName ? `（${productName}）` : '') + [specName, num && `${num}个`].filter(Boolean).join('/'),
  )

/** What is made for an aligner case, line by line. */
export function alignerLines(batch: ListedBatch): string[] {
  switch (batch.type) {
    case 1:
      return [`矫治器：第${batch.beginStep}步至第${batch.endStep}步`]
    case 2:
    case 3:
      return attachedLines(batch)
    case 4:
      return tryInLines(batch)
    case 5:
      return [lastRetainers(batch)]
    case APPLIANCES:
      return applianceLines(batch)
    case TRAINERS:
      return trainerLines(batch)
    default:
      return []
  }
}
