import type { Shades } from '@/domain/records/requirement'
import { isWithinLimits } from '../limits'
import { positionsOf } from '../positions'
import { usualCrown } from './defaults'
import type { DentureOffer } from './offer'
import { newCrown, withFrontTeeth, withProductOf } from './rows'
import { fittingSpecification } from './specification'
import type { CrownDraft, ProductStep } from './step'

const PRODUCT_FIELDS = [
  ...(['texture', 'textureType', 'series', '_brandId'] as const),
  ...(['price', 'implantAddPrice', 'porcelainCost'] as const),
]

export const hasSameProduct = (one: CrownDraft, other: CrownDraft): boolean =>
  PRODUCT_FIELDS.every((field) => one[field] === other[field])

/** A tooth's shade stays with it. */
function withShades(row: CrownDraft, parts: CrownDraft[]): CrownDraft {
  const shades: Shades = Object.assign({}, ...parts.map(({ positionColor }) => positionColor))
  const teeth = positionsOf(row)
  if (!teeth.every((tooth) => shades[tooth])) return row
  return { ...row, positionColor: Object.fromEntries(teeth.map((tooth) => [tooth, shades[tooth]])) }
}

/** Teeth that had no product get the porcelain that a new crown has. */
function withTheirProduct(row: CrownDraft, filled: CrownDraft[], offer: DentureOffer): CrownDraft {
  const teeth = positionsOf(row)
  const bare = teeth.filter((tooth) => !filled.some((part) => positionsOf(part).includes(tooth)))
  const parts = [...filled, withFrontTeeth(withProductOf(newCrown(bare.join('-'), offer), filled[0]))]
  const covered = (list: 'porcelainTeeth' | 'opaqueTeeth') =>
    teeth.filter((tooth) => parts.some((part) => part[list].includes(tooth)))
  return {
    ...withProductOf(row, filled[0]),
    porcelainCost: filled[0].porcelainCost,
    porcelainTeeth: covered('porcelainTeeth'),
    opaqueTeeth: covered('opaqueTeeth'),
  }
}

/**
 * A crown in place of others that are joined or parted. It keeps what was the same for all of them, as long as the
 * product is made for a crown at this place and of this length.
 */
export function joinedCrown(
  position: string,
  before: CrownDraft[],
  step: ProductStep,
  offer: DentureOffer,
): CrownDraft {
  const usual = usualCrown(position, step, offer)
  const parts = before.filter((row) => positionsOf(row).some((tooth) => positionsOf(usual).includes(tooth)))
  if (!parts.length) return usual
  const filled = parts.filter(({ texture }) => texture)
  const isKept =
    filled.length > 0 && filled.every((row) => hasSameProduct(row, filled[0])) && isWithinLimits(filled[0], usual)
  const crown = isKept ? withTheirProduct(usual, filled, offer) : usual
  const [specification, ...others] = new Set((filled.length ? filled : parts).map((row) => row.specification))
  return withShades(
    { ...crown, specification: others.length ? fittingSpecification(crown, step, offer) : specification },
    parts,
  )
}
