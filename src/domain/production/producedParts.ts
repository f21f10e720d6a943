import { produceInfoFormat } from '@/domain/denture/produceInfo'
import type { Pieces } from '@/domain/pieces'
import type { ApplianceLine } from '@/domain/records/diagnosis'
import { type Restoration, restorationLines } from '@/domain/removable/restorationLines'
import { type ProducedTray, trayText } from '@/domain/removable/trayText'
import { renderAccessoryText } from '@/domain/schedule'
import { jsonList } from '@/utils/jsonList'
import { toRecord } from '@/utils/records'
import type { ListedBatch } from './listedBatch'

/*
 * What a batch is made of, as its order's records and the lists that follow it to the clinic both tell it.
 */

type Batch = Pick<ListedBatch, 'attachJson' | 'produceInfo' | 'orderAttr'>

const bracesIn = ({ attachJson }: Batch) =>
  jsonList<{ number?: Pieces }>(toRecord(attachJson)?.produceRequirement as string).map(({ number }) => number ?? {})

const count = (ordered: Pieces[], jaw: 'upSteps' | 'downSteps') =>
  ordered
    .map((pieces) => (typeof pieces === 'number' ? { upSteps: pieces, downSteps: 0 } : pieces))
    .reduce((sum, pieces) => sum + (Number(pieces[jaw]) || 0), 0)

function jawTexts(ordered: Pieces[]): string[] {
  const [up, down] = [count(ordered, 'upSteps'), count(ordered, 'downSteps')]
  return [up && `上颌：${up}个`, down && `下颌：${down}个`].filter((text) => text !== 0)
}

/** Of sports braces, which are for the upper jaw alone; '' without any. */
export function upperCount(batch: Batch): string {
  const up = count(bracesIn(batch), 'upSteps')
  return up ? `${up}个` : ''
}

/** Of whitening braces. */
export const bracesByJaw = (batch: Batch) => jawTexts(bracesIn(batch))

export const retainersByJaw = ({ attachJson }: Batch) => jawTexts([(toRecord(attachJson)?.produceInfo ?? {}) as Pieces])

/** Of a fixed denture: the positions of each part, '' where there is none. */
export const dentureParts = (requirement: unknown) =>
  (
    [
      ['桩核：', 'postCore'],
      ['基台：', 'implantSystem'],
      ['冠：', 'color'],
    ] as const
  ).map(([label, kind]) => ({ label, text: produceInfoFormat(requirement, kind).join('、') }))

export const applianceLines = ({ produceInfo }: Batch) =>
  jsonList<ApplianceLine>(produceInfo).map((one) => one.name + renderAccessoryText(one))

export function removableParts({ produceInfo, orderAttr }: Batch) {
  const { trayDetail, bracketDetails } = (toRecord(produceInfo) ?? {}) as {
    trayDetail?: ProducedTray
    bracketDetails?: Restoration[] | null
  }
  return { tray: trayDetail && trayText(trayDetail), restorations: restorationLines(bracketDetails ?? [], orderAttr) }
}
