import { isWithinLimits } from '../limits'
import { positionsOf } from '../positions'
import { isVeneer, needsNoPorcelain, productName } from '../productName'
import { withCrowns } from './chartRows'
import { baseOf, fitsBase } from './fits'
import type { DentureOffer } from './offer'
import { porcelainCostOf, withFrontTeeth, withProductOf, withoutProduct } from './rows'
import { fittingSpecification } from './specification'
import type { CrownDraft, ProductStep } from './step'

/** What was changed of a crown: its product, its shade or its design requirement. */
export type CrownChange = 'texture' | 'color' | 'specification'

function withNewProduct(before: CrownDraft, row: CrownDraft, step: ProductStep, offer: DentureOffer): CrownDraft {
  const isPlain = needsNoPorcelain(row) && productName(row) !== productName(before)
  const crown = withFrontTeeth(isPlain ? { ...row, porcelainTeeth: [] } : row)
  return {
    ...crown,
    porcelainCost: porcelainCostOf(offer, row),
    specification: fittingSpecification(row, step, offer),
  }
}

function edited(before: CrownDraft, row: CrownDraft, change: CrownChange, step: ProductStep, offer: DentureOffer) {
  if (change === 'texture') return withNewProduct(before, row, step, offer)
  return change === 'color' ? row : { ...row, specification: fittingSpecification(row, step, offer) }
}

export const changeCrown = (
  step: ProductStep,
  row: CrownDraft,
  change: CrownChange,
  offer: DentureOffer,
): ProductStep =>
  withCrowns(
    step,
    step.tableData.map((before) =>
      before.position === row.position ? edited(before, row, change, step, offer) : before,
    ),
  )

/** For a product of another series than the case's: a case has one. */
export const clearOtherCrowns = (step: ProductStep, { position }: CrownDraft, offer: DentureOffer): ProductStep =>
  withCrowns(
    step,
    step.tableData.map((row) => (row.position === position ? row : withoutProduct(row, offer))),
  )

/** Where the product can't stand, one of another series goes, as a case has one series. */
function withSameProduct(row: CrownDraft, model: CrownDraft, step: ProductStep, offer: DentureOffer): CrownDraft {
  if (isWithinLimits(model, row) && fitsBase(model, baseOf(step, row))) {
    return withNewProduct(row, withProductOf(row, model), step, offer)
  }
  return row.series === model.series ? row : withoutProduct(row, offer)
}

/** Changes all crowns as one was changed. All teeth get the shade of one tooth. */
export function changeCrowns(
  step: ProductStep,
  model: CrownDraft,
  change: CrownChange,
  shadedTooth: string,
  offer: DentureOffer,
): ProductStep {
  const shade = model.positionColor?.[shadedTooth] ?? ''
  const changed: Record<CrownChange, (row: CrownDraft) => CrownDraft> = {
    texture: (row) => withSameProduct(row, model, step, offer),
    color: (row) => ({ ...row, positionColor: Object.fromEntries(positionsOf(row).map((tooth) => [tooth, shade])) }),
    specification: (row) => (isVeneer(row) === isVeneer(model) ? { ...row, specification: model.specification } : row),
  }
  return withCrowns(step, step.tableData.map(changed[change]))
}
