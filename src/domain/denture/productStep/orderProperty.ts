/*
 * Moves the step to another order property. The chart is read from the rows, loses the marks that
 * the new property has no use for and is applied with `withChart`; `adapted` then goes over the
 * crowns that are left and swaps products that no longer fit.
 */
import { isVeneer } from '../productName'
import { chartWith } from './chart'
import { chartOf, withChart, withCrowns } from './chartRows'
import { withUsualProduct } from './defaults'
import { baseOf, fitsBase } from './fits'
import type { DentureOffer } from './offer'
import { withoutProduct } from './rows'
import { fittingSpecification } from './specification'
import type { CrownDraft, OrderProperty, ProductStep } from './step'

function adapted(row: CrownDraft, step: ProductStep, offer: DentureOffer): CrownDraft {
  const isOffered = step.orderPropertyWeb !== '仅贴面' || isVeneer(row)
  // A row without `textureType` has nothing to keep. With 仅贴面 a full crown fails `isOffered` and
  // is emptied before it gets the usual product.
  const stays = row.textureType && isOffered && fitsBase(row, baseOf(step, row))
  const crown = stays ? row : withUsualProduct(withoutProduct(row, offer), step, offer)
  return { ...crown, specification: fittingSpecification(crown, step, offer) }
}

/** Drops what the new property doesn't have: `propertyQuestion` asks before. */
export function changeOrderProperty(step: ProductStep, choice: OrderProperty, offer: DentureOffer): ProductStep {
  const chart = chartOf(step)
  const marked = chartWith((tooth) =>
    choice === '仅贴面' ? { selected: chart[tooth].selected } : { ...chart[tooth], isExplant: false },
  )
  const changed = withChart({ ...step, orderPropertyWeb: choice, dentalIssues: [] }, marked, offer)
  // Crowns that can't stand on an implant go when one is marked.
  if (choice === '种植' && step.orderPropertyWeb === '常规') return changed
  // Judged against `changed`, as the base under a crown may have gone with the old marks.
  return withCrowns(
    changed,
    changed.tableData.map((row) => adapted(row, changed, offer)),
  )
}
