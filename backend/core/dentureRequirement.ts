import { grindCostPrice, postCorePrice, tablePrice, tryInPrice } from '@/domain/denture/denturePrice'
import { readRequirement } from '@/domain/denture/requirement'
import { toCents } from '@/utils/money'
import type { Stage } from './orders'

/** What is ordered of a fixed denture; of a rework, what is made again. */
export const requirementOf = ({ images }: Stage) =>
  readRequirement(images?.reworkPosition ?? images?.produceRequirement)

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
    sum(dentures.map((row) => (row.tryIn ? tryInPrice(row) : tablePrice(row, markUp, implants)))) +
    sum(postCore.map(postCorePrice)) +
    sum(implants.map((row) => grindCostPrice(row))) +
    depositOf(stage)
  )
}
