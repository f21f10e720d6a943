import type { Id } from '@/utils/values'
import type { AlignerLimit } from './alignerLimit'

/** What can be ordered next of an aligner plan; amounts in yuan. */
export interface NextBatch {
  programId: Id
  /** 0 for the first batch. */
  beginStep?: number
  endStep?: number
  /** Nobody has chosen the end yet. */
  endStepReset?: boolean
  /** The last step of the plan. */
  totalStep?: number
  /** Up to which step aligners have been ordered. */
  alreadyStep?: number
  /** How many steps a batch has, unless the dentist decides otherwise. */
  maxStep?: number
  /** Other than 0: the plan is made in one go. */
  produceWay?: number
  /** Days for each step. */
  wearCycle?: number
  remark?: string
  remindDate?: string
  produceUrgent?: boolean
  product?: AlignerLimit
  /** Of an aligner beyond the limit. */
  activePrice?: number
  /** How many have been made. */
  activeTotal?: number
  device?: boolean
  /** No retainers. */
  give?: boolean
}

/** The lowest and the highest step with which a batch can end, and the one that is proposed. */
export interface BatchEnd {
  min: number
  max: number
  end: number
}

/** So few steps are no batch of their own. */
const FEWEST = 5

/** A batch has up to twice its usual steps; paid whole, the plan leaves no small rest. */
export function batchEnd(next: Omit<NextBatch, 'programId'>, isPaidWhole: boolean, maxActiveStep = Infinity): BatchEnd {
  const { beginStep: begin = 0, endStep = 0, totalStep: total = 0, maxStep = 0, endStepReset, produceWay } = next
  if (produceWay) return { min: begin, max: total, end: begin ? total : Math.min(total, maxActiveStep) }

  // Step 0 has no aligner; later the step with which a batch begins is one of it.
  const before = Math.max(begin - 1, 0)
  const orWhole = (end: number) => (total - end < FEWEST ? total : end)
  const usual = before + maxStep
  const min = Math.min(before + FEWEST, total)
  const max = orWhole(usual + maxStep)
  const wanted = endStepReset ? (isPaidWhole ? orWhole(usual) : usual) : endStep
  return { min, max, end: Math.max(Math.min(wanted, max), min) }
}
