import { toRecord } from '@/utils/records'

export type Jaw = 'up' | 'down'

/** Steps from the first to the last, both included. */
export interface StepRange {
  stepStart: number
  stepEnd: number
}

/** What a plan makes at which step. */
export type PlanRecord = { [Key in `template_${Jaw}`]?: { templateDatas: number[] } } & {
  [Key in `${'active' | 'overCorrection'}_${Jaw}`]?: StepRange
}

export const planRecord = (produceJson: unknown) => (toRecord(produceJson) ?? {}) as PlanRecord

/** Of a jaw without such steps. */
export const NONE: StepRange = { stepStart: -1, stepEnd: -1 }

export const isMade = ({ stepStart, stepEnd }: StepRange): boolean =>
  stepStart !== NONE.stepStart && stepEnd !== NONE.stepEnd

/** A plan tells of over-correction for both jaws or not at all. */
export const hasOverCorrection = ({ overCorrection_up: up, overCorrection_down: down }: PlanRecord): boolean =>
  Boolean(up && down && (isMade(up) || isMade(down)))
