/*
 * Changes one post-core, or all of them after a model, and keeps the crowns above in line.
 * `changePostCores` picks the rows that a change is for and hands them on one by one;
 * `changePostCore` resets what hangs on the product and has `crownForPostCore` add or remove the
 * crown.
 */
import { isBridge, isFrontTooth, positionsOf } from '../positions'
import { isOnePiece } from '../productName'
import type { DentureOffer } from './offer'
import { crownForPostCore } from './ownCrown'
import { porcelainCostOf } from './rows'
import type { PostCoreDraft, ProductStep } from './step'

export type PostCoreChange = 'texture' | 'color' | 'specification'

/** One that is its own crown has porcelain at a front tooth, a design requirement and no handle. */
function withNewProduct(row: PostCoreDraft, offer: DentureOffer): PostCoreDraft {
  // A row that stops being one piece still has null in `isHandle`, so that question is open again.
  const isWhole = isOnePiece(row)
  const isCovered = isWhole && row.hasPorcelain && isFrontTooth(row.position)
  return {
    ...row,
    porcelainTeeth: isCovered ? [row.position] : [],
    porcelainCost: porcelainCostOf(offer),
    isHandle: isWhole ? null : row.isHandle,
    specification: isWhole ? row.specification : '',
  }
}

export function changePostCore(
  step: ProductStep,
  row: PostCoreDraft,
  change: PostCoreChange,
  offer: DentureOffer,
): ProductStep {
  const isNew = change === 'texture'
  const changed = isNew ? withNewProduct(row, offer) : row
  const before = step.postCoreData.find(({ position }) => position === row.position)
  // With no row at this position `before` is undefined, nothing matches and the rows stay as they
  // were.
  const postCoreData = step.postCoreData.map((one) => (one === before ? changed : one))
  return before && isNew ? crownForPostCore({ ...step, postCoreData }, before, row, offer) : { ...step, postCoreData }
}

/** Changes all post-cores as one was changed. */
export function changePostCores(
  step: ProductStep,
  model: PostCoreDraft,
  change: PostCoreChange,
  offer: DentureOffer,
): ProductStep {
  const bridged = step.tableData.filter(isBridge).flatMap(positionsOf)
  const { texture, textureType, price, hasPorcelain, specification, positionColor } = model
  const shade = positionColor?.[model.position] ?? ''
  const isFor: Record<PostCoreChange, (row: PostCoreDraft) => boolean> = {
    // A bridge is a crown of its own.
    texture: ({ position }) => !(isOnePiece(model) && bridged.includes(position)),
    color: () => true,
    specification: isOnePiece,
  }
  const taken = {
    texture: () => ({ texture, textureType, price, hasPorcelain }),
    // The shade is filed under the row's own tooth: A2 on a model at 11 becomes A2 under 21 for
    // the post-core at 21.
    color: ({ position }: PostCoreDraft) => ({ positionColor: { [position]: shade } }),
    specification: () => ({ specification }),
  }[change]
  // Each round starts from the step that the last one gave, so crowns added or removed on the way
  // are kept.
  return step.postCoreData
    .filter(isFor[change])
    .reduce((changed, row) => changePostCore(changed, { ...row, ...taken(row) }, change, offer), step)
}
