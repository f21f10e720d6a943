import { type CrownChange, changeCrown, changeCrowns, clearOtherCrowns } from './crownEdit'
import { type ImplantChange, changeImplant, changeImplants } from './implantEdit'
import type { DentureOffer } from './offer'
import { type PostCoreChange, changePostCore, changePostCores } from './postCoreEdit'
import type { CrownDraft, ImplantDraft, PostCoreDraft, ProductStep } from './step'

/** A row of one of the step's lists, and what of it is changed. */
export type EditedRow =
  | { editDataKey: 'tableData'; teethDetail: CrownDraft; changeType: CrownChange }
  | { editDataKey: 'explantData'; teethDetail: ImplantDraft; changeType: ImplantChange }
  | { editDataKey: 'postCoreData'; teethDetail: PostCoreDraft; changeType: PostCoreChange }

export type RowEdit = EditedRow & {
  /** "all" goes to every row of the list; "clear" takes the products of the other crowns away. */
  teethConfirmType: 'one' | 'concat' | 'all' | 'clear'
  /** The tooth whose shade all get. */
  selPosition: string
}

export function takeEdit(step: ProductStep, edit: RowEdit, offer: DentureOffer): ProductStep {
  const isForAll = edit.teethConfirmType === 'all'
  if (edit.editDataKey === 'explantData') {
    const { teethDetail, changeType } = edit
    return isForAll ? changeImplants(step, teethDetail, changeType, offer) : changeImplant(step, teethDetail, offer)
  }
  if (edit.editDataKey === 'postCoreData') {
    const { teethDetail, changeType } = edit
    return (isForAll ? changePostCores : changePostCore)(step, teethDetail, changeType, offer)
  }
  const { teethDetail, changeType, selPosition, teethConfirmType } = edit
  if (isForAll) return changeCrowns(step, teethDetail, changeType, selPosition, offer)
  const others = teethConfirmType === 'clear' ? clearOtherCrowns(step, teethDetail, offer) : step
  return changeCrown(others, teethDetail, changeType, offer)
}
