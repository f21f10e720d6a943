import { type PlanRecord, hasOverCorrection } from './planRecord'

export interface Retainers {
  total: number
  /** The step from which on a jaw wears them. */
  up?: number
  down?: number
}

/** One lasts as long as five steps. */
const forSteps = (steps: number) => Math.ceil(steps / 5)

/** The jaw that is done first wears retainers until the other one has caught up. */
export function retainersOf(plan: PlanRecord): Retainers {
  const up = Math.max(plan.active_up?.stepEnd ?? 0, 0)
  const down = Math.max(plan.active_down?.stepEnd ?? 0, 0)
  if (!hasOverCorrection(plan)) return { total: forSteps(Math.abs(up - down)), ...(up > down ? { down } : { up }) }

  const over = { up: plan.overCorrection_up!, down: plan.overCorrection_down! }
  const upEnd = Math.max(over.up.stepEnd, 0)
  const downEnd = Math.max(over.down.stepEnd, 0)
  // Over-correction goes on with the next step, or it begins after a gap.
  const upGap = Math.max(over.up.stepStart, 0) - up
  const downGap = Math.max(over.down.stepStart, 0) - down
  if (upGap === 1 && downGap === 1) {
    return { total: Math.abs(forSteps(upEnd - downEnd)), ...(upEnd > downEnd ? { down: downEnd } : { up: upEnd }) }
  }
  const forGap = (gap: number, otherEnd: number) => Math.abs(forSteps(gap || otherEnd))
  return {
    total: downGap === 1 ? forGap(upGap, Math.max(down, downEnd)) : forGap(downGap, Math.max(up, upEnd)),
    ...(upGap !== 1 && { up }),
    ...(downGap !== 1 && { down }),
  }
}
