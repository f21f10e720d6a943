import { isBridge, positionsOf } from '../positions'
import { isOnePiece } from '../productName'
import { withCrowns } from './chartRows'
import { usualCrown } from './defaults'
import type { DentureOffer } from './offer'
import { asLeft, seenCrown, seenRows } from './seenRows'
import type { PostCoreDraft, ProductStep } from './step'

/** Implants, then post-cores, that may carry a single crown. */
export function designOptions({ tableData, explantData, postCoreData }: ProductStep): string[] {
  const bridged = tableData.filter(isBridge).flatMap(positionsOf)
  return [...explantData, ...postCoreData.filter((row) => !isOnePiece(row))]
    .map(({ position }) => position)
    .filter((position) => !bridged.includes(position))
}

export const hasOwnCrown = ({ tableData }: ProductStep, position: string): boolean =>
  tableData.some((row) => row.position === position)

/** Why the crown of a support has to stay. One that was ordered without may still get it. */
export function crownRefusal(step: ProductStep, position: string): string | undefined {
  const implant = step.explantData.find((row) => row.position === position)
  if (!implant || !hasOwnCrown(step, position)) return undefined
  return implant.implantType ? '不接受单独基台订单，请知悉！' : '请选择种植系统'
}

/** Puts a crown on a support, or takes it away; it comes back as it was. */
export function designListPositionChange(step: ProductStep, position: string, offer: DentureOffer): ProductStep {
  const seen = seenRows(step)
  const tableData = hasOwnCrown(step, position)
    ? step.tableData.filter((row) => row.position !== position)
    : [...step.tableData, seenCrown(seen, step, { position }) ?? usualCrown(position, step, offer)]
  return withCrowns(asLeft({ ...step, tableData }, seen), tableData)
}

/** A post-core in one piece with its crown has no other; one that no longer is gets it back. */
export function crownForPostCore(
  step: ProductStep,
  before: PostCoreDraft,
  after: PostCoreDraft,
  offer: DentureOffer,
): ProductStep {
  const hasCrown = hasOwnCrown(step, after.position)
  const isWrong = isOnePiece(after) ? hasCrown : isOnePiece(before) && !hasCrown
  return isWrong ? designListPositionChange(step, after.position, offer) : step
}
