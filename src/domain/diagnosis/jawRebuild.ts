import type { SeriesRights } from '@/domain/records/brand'
import type { DiagnosisInfo } from './record'

type Answers = Partial<Pick<DiagnosisInfo, 'hasGMF' | 'isUsedJawPosition'>> | null | undefined

/*
 * The jaw position is rebuilt before some treatments. Three questions about that look alike and are not.
 */

/** Whether the diagnosis asks the dentist about it. */
export const asksForRebuild = ({ guideMandible }: SeriesRights): boolean =>
  Boolean(guideMandible?.isGuideEnabled && guideMandible.firstGMFInfo)

/** Whether the images step takes photos and models of the rebuilt position. */
export const takesRebuildModels = ({ guideMandible }: SeriesRights, answers: Answers, isCycle: boolean): boolean =>
  Boolean(guideMandible?.isGuideEnabled || (isCycle && answers?.isUsedJawPosition))

/** Whether a case is incomplete without them. */
export function needsRebuildModels({ guideMandible }: SeriesRights, answers: Answers, isCycle: boolean): boolean {
  if (!answers || !Object.keys(answers).length) return false
  if (isCycle && answers.isUsedJawPosition) return true
  return Boolean(guideMandible?.isGuideEnabled && (!guideMandible.firstGMFInfo || answers.hasGMF))
}

interface Guide {
  isEnabled?: boolean
  isGuideEnabled?: boolean
  GMFModel?: boolean
}

/** Whether they go with what is ordered within a full-cycle case, or must, whatever was diagnosed for the whole of it. */
export function rebuildInOrder({ isEnabled, isGuideEnabled, GMFModel }: Guide = {}) {
  const isTaken = Boolean(isEnabled && isGuideEnabled)
  return { isTaken, isNeeded: isTaken && Boolean(GMFModel) }
}
