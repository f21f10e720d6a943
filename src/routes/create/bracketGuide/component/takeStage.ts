import type { OpenCase } from '@/common/wizard/useOpenCase'
import { type Id, isEmpty } from '@/utils/values'

const DRAFT = 1

/** A case that has been with the laboratory is saved to its stage, and only when it is complete. */
export function takeStage(openCase: OpenCase, stageId?: Id | null): void {
  if (openCase.order.status === DRAFT) return
  if (isEmpty(openCase.stageId) && !isEmpty(stageId)) openCase.stageId = String(stageId)
}
