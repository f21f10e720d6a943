import { AURORA } from './aurora'
import { type Jaw, NONE, type PlanRecord, type StepRange, hasOverCorrection, isMade, planRecord } from './planRecord'
import { type Retainers, retainersOf } from './retainers'

/** The steps that are ordered, and what decides how many pieces they take. */
export interface BatchSteps {
  begin: number
  end: number
  retainers?: boolean
  series?: string
  /** 2 upper jaw only, 3 lower jaw only. */
  stlPosition?: number
  device?: boolean
}

const ONLY: Record<Jaw, number> = { up: 2, down: 3 }

/** The steps that a batch shares with a range; an empty record for none. */
function getRangeValue({ begin, end }: Pick<BatchSteps, 'begin' | 'end'>, range: StepRange): Partial<StepRange> {
  const stepStart = Math.max(begin, range.stepStart)
  const stepEnd = Math.min(end, range.stepEnd)
  return stepStart <= stepEnd ? { stepStart, stepEnd } : {}
}

const lengthOf = ({ stepStart, stepEnd }: Partial<StepRange>) =>
  stepStart === undefined || stepEnd === undefined ? 0 : stepEnd - stepStart + 1

/** Of each jaw; a plan tells of both or of none. */
function rangesOf(plan: PlanRecord, kind: 'active' | 'overCorrection', batch: BatchSteps) {
  const { [`${kind}_up` as const]: up, [`${kind}_down` as const]: down } = plan
  const inBatch = (range: StepRange): Partial<StepRange> => (isMade(range) ? getRangeValue(batch, range) : {})
  return up && down ? { up: inBatch(up), down: inBatch(down) } : { up: inBatch(NONE), down: inBatch(NONE) }
}

const LAST_DEVICE_STEP = 6

/** The first steps of a plan with a device take more aligners. */
function deviceSteps(plan: PlanRecord, { begin, end, device = true }: BatchSteps): number {
  const hasDevice = Object.keys(plan).some((key) => key.toLowerCase().includes('device'))
  if (device || !hasDevice || begin > LAST_DEVICE_STEP) return 0
  return Math.min(end, LAST_DEVICE_STEP) - Math.max(begin, 1) + 1
}

/** What the laboratory makes when these steps of a plan are ordered. */
export function productionDetail(produceJson: unknown, batch: BatchSteps) {
  const plan = planRecord(produceJson)
  const isAurora = batch.series === AURORA

  const active = rangesOf(plan, 'active', batch)
  const over = rangesOf(plan, 'overCorrection', batch)
  const isEven = active.up.stepStart === active.down.stepStart && active.up.stepEnd === active.down.stepEnd
  const bridgesGap = batch.retainers === true && !isEven
  const retainers: Retainers = bridgesGap ? retainersOf(plan) : { total: 0 }

  const templatesOf = (jaw: Jaw) =>
    plan[`template_${jaw}`]?.templateDatas.filter((step) => step >= batch.begin && step <= batch.end) ?? []
  const templates = { up: templatesOf('up'), down: templatesOf('down') }

  /** The laboratory counts them for active steps and for over-correction, of which a plan may tell nothing. */
  const extrasOf = (jaw: Jaw) => {
    const { [`active_${jaw}` as const]: own, [`overCorrection_${jaw}` as const]: later } = plan
    const isCounted = !later || isMade(later) || (bridgesGap && hasOverCorrection(plan))
    return deviceSteps(plan, batch) * (Number(!own || isMade(own)) + Number(isCounted))
  }
  const alignersOf = (jaw: Jaw) => lengthOf(active[jaw]) + lengthOf(over[jaw])

  const numbersOf = (jaw: Jaw) => {
    const isOrdered = batch.stlPosition !== ONLY[jaw === 'up' ? 'down' : 'up']
    return {
      templates: isOrdered ? templates[jaw].length : 0,
      aligners: isOrdered ? alignersOf(jaw) * (isAurora ? 2 : 1) + extrasOf(jaw) : 0,
      retainers: isOrdered && retainers[jaw] !== undefined ? retainers.total : 0,
    }
  }
  const [up, down] = [numbersOf('up'), numbersOf('down')]
  const applianceTotal = alignersOf('up') + alignersOf('down')

  return {
    templateUp: templates.up.join(),
    templateDown: templates.down.join(),
    templateTotal: templates.up.length + templates.down.length,
    activeUp: active.up,
    activeDown: active.down,
    applianceTotal,
    overCorrectionUp: over.up,
    overCorrectionDown: over.down,
    ...(isAurora && {
      activeUpA: active.up,
      activeDownA: active.down,
      applianceTotalA: applianceTotal,
      overCorrectionUpA: over.up,
      overCorrectionDownA: over.down,
    }),
    retainerUp: String(retainers.up ?? ''),
    retainerDown: String(retainers.down ?? ''),
    retainerTotal: retainers.total,
    content: {
      templateUpNum: up.templates,
      templateDownNum: down.templates,
      activeUpNum: up.aligners,
      activeDownNum: down.aligners,
      retainerUpNum: up.retainers,
      retainerDownNum: down.retainers,
    },
  }
}
