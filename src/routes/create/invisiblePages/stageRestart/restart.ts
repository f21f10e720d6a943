import type { Placement } from '@/api/production'
import type { AskedQuestions } from '@/domain/diagnosis/feedbackQuestions'
import {
  type StageFeedback,
  type StoredFeedback,
  newFeedback,
  readFeedback,
  readTeeth,
} from '@/domain/diagnosis/stageFeedback'
import type { SeriesRights } from '@/domain/records/brand'
import type { OrderRecord } from '@/domain/records/order'
import { type Id, isEmpty, isNoEmpty } from '@/utils/values'

/** The case as it stands when a treatment begins anew. */
export interface Restart {
  order: Partial<OrderRecord>
  rights: SeriesRights
  isCycle: boolean
  /** Set when the treatment had ended before. */
  endFirstStageId?: Id
  /** What has been made of the stage before. */
  placement: Partial<Placement>
  former?: Former
}

/** The feedback of the stage before, or the diagnosis with which the treatment began. */
interface Former extends Pick<StoredFeedback, 'attach' | 'dental' | 'tayuBuckle'> {
  noMoveTooth?: number | string | null
  noDesignTooth?: number | string | null
}

export const askedQuestions = ({ rights, isCycle, endFirstStageId, placement, former }: Restart): AskedQuestions => ({
  wearing: isEmpty(endFirstStageId),
  mebrane: Boolean(placement.isOpenMebrane || rights.mebrane?.isEnabled),
  tayuBuckle: !isCycle && isNoEmpty(former?.tayuBuckle) && Boolean(rights.tayuBuckle),
  hasGMF: Boolean(rights.guideMandible?.isGuideEnabled && rights.guideMandible.restartGMFInfo),
})

/** -1 stands for no choice. */
const presetBuckle = ({ rights: { tayuBuckle } }: Restart) =>
  tayuBuckle?.isUpGrade === -1 ? null : (tayuBuckle?.isUpGrade ?? null)

/** The order or its series has settled the traction upgrade. */
export const isBuckleFixed = (restart: Restart): boolean =>
  Boolean(restart.order.tayuBuckle || (restart.rights.tayuBuckle?.disabled && presetBuckle(restart) !== null))

function buckle(given: number | null | undefined, restart: Restart): number | null {
  if (restart.order.tayuBuckle || restart.isCycle) return 1
  if (!askedQuestions(restart).tayuBuckle) return null
  const preset = presetBuckle(restart)
  return isBuckleFixed(restart) ? preset : (given ?? preset)
}

/** Steps of the plan, and how many of them the patient has. */
function madeSteps({ programSteps, alreadyStep, upperAlreadySteps, lowerAlreadySteps }: Restart['placement']) {
  if (!programSteps) return {}
  const { upTotalSteps, downTotalSteps } = programSteps
  const made = { maxStep: alreadyStep }
  const shipped = (total: number, maxStep?: number) => (total === -1 ? null : maxStep || 0)
  return {
    upTotalStep: upTotalSteps,
    historyUpStep: shipped(upTotalSteps, (upperAlreadySteps ?? made).maxStep),
    dowTotalStep: downTotalSteps,
    historyDownStep: shipped(downTotalSteps, (lowerAlreadySteps ?? made).maxStep),
  }
}

const NONE = 1

/** Teeth that the design before has left alone. A feedback hands on what it was told itself: its marks mean others. */
function leftAlone(former: Former, mark: 'noMoveTooth' | 'noDesignTooth'): string {
  const answer = former[mark]
  if ('attach' in former) return String(answer ?? '')
  const teeth = answer === NONE ? [] : (former.dental ?? []).flat().filter((tooth) => tooth[mark])
  return teeth.map(({ fdi }) => fdi).join('、') || '无'
}

function takeOver(former: Former): Partial<StageFeedback> {
  const { dental, ...between } = readTeeth(former.dental)
  return {
    ...between,
    dental: dental.map((row) => row.map((tooth) => ({ ...tooth, noDesignTooth: false }))),
    noMoveTooth: leftAlone(former, 'noMoveTooth'),
    noDesignTooth: leftAlone(former, 'noDesignTooth'),
  }
}

/** A feedback that nobody has filled in yet. */
export function beginFeedback(restart: Restart): StageFeedback {
  const steps = madeSteps(restart.placement)
  return {
    ...newFeedback(),
    ...steps,
    // Who has not got any aligner wears none.
    upStep: steps.historyUpStep === 0 ? 0 : undefined,
    downStep: steps.historyDownStep === 0 ? 0 : undefined,
    ...(restart.former && takeOver(restart.former)),
    tayuBuckle: buckle(null, restart),
  }
}

/** A saved one; what has been made meanwhile is told anew. */
export const resumeFeedback = (restart: Restart, stored: StoredFeedback): StageFeedback => ({
  ...readFeedback(stored),
  ...madeSteps(restart.placement),
  tayuBuckle: buckle(stored.tayuBuckle, restart),
})
