import { grindCostPrice, postCorePrice, tablePrice } from '@/domain/denture/denturePrice'
import type { DentureRequirement } from '@/domain/records/requirement'
import { toCents } from '@/utils/money'
import { toRecord } from '@/utils/records'
import type { Stage } from './orders'

type Rows = Pick<DentureRequirement, 'dentures' | 'implants' | 'postCore'>
type Requirement = Rows & Pick<Partial<DentureRequirement>, 'markUp' | 'subsDeposit'>

/** What is ordered of a fixed denture; of a rework, what is made again. */
export function requirementOf({ images }: Stage): Requirement {
  const saved = toRecord(images?.reworkPosition ?? images?.produceRequirement) as Partial<Requirement> | undefined
  return { dentures: [], implants: [], postCore: [], ...saved }
}

const sum = (amounts: (string | number)[]) => amounts.reduce<number>((cents, amount) => cents + toCents(amount), 0)

/** For the laboratory's implant analogs, which the clinic sends back. In cents. */
export function depositOf(stage: Stage): number {
  const { implants, subsDeposit } = requirementOf(stage)
  return stage.images?.postSubs === false ? toCents(subsDeposit) * implants.length : 0
}

/** In cents. */
export function dentureTotal(stage: Stage): number {
  const { dentures, implants, postCore, markUp } = requirementOf(stage)
  return (
    sum(dentures.map((row) => tablePrice(row, markUp, implants))) +
    sum(postCore.map(postCorePrice)) +
    sum(implants.map((row) => grindCostPrice(row))) +
    depositOf(stage)
  )
}
