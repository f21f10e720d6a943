import { BY_DESIGNER } from '@/domain/bracketGuide'
import { guideDesign } from '@/domain/bracketGuidePrice'
import type { GuideStyle } from '@/domain/records/brand'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import { type ToothRecord, newToothChart } from '@/domain/teeth/toothChart'
import { toRecord } from '@/utils/records'

/** Tooth numbers by status, as they are stored. */
interface ToothLists {
  missing?: string[]
  remove?: string[]
  noStick?: string[]
  noMove?: string[]
}

/** The chart with the statuses of these lists and no others. */
export function guideTeeth(toothInfo: unknown): ToothRecord[][] {
  const { missing = [], remove = [], noStick = [], noMove = [] }: ToothLists = toRecord(toothInfo) ?? {}
  const has = (list: unknown[], fdi: string) => list.map(String).includes(fdi)
  return newToothChart().map((row) =>
    row.map((tooth) => ({
      ...tooth,
      missingTooth: has(missing, tooth.fdi),
      exelcymosisInfo: has(remove, tooth.fdi),
      noStickTooth: has(noStick, tooth.fdi),
      noMoveTooth: has(noMove, tooth.fdi),
    })),
  )
}

/** The saved diagnosis of a bracket guide, ready to be read. */
export function readGuide(record: DiagnosisRecord) {
  const { bracketInfo, fenceInfo } = guideDesign(record)
  return {
    style: (toRecord(record.orderProperty) ?? {}) as Partial<GuideStyle>,
    bracketInfo,
    fence: { up: fenceInfo.up || BY_DESIGNER, down: fenceInfo.down || BY_DESIGNER },
    teeth: guideTeeth(record.toothInfo),
  }
}
