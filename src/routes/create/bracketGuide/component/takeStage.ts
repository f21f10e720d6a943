import type { OpenCase } from '@/common/wizard/useOpenCase'
import { type Id, isEmpty } from '@/utils/values'

/** A case whose records belong to a stage has been with the laboratory, and is saved only when it is complete. */
export function takeStage(openCase: OpenCase, stageId?: Id | null): void {
  if (isEmpty(openCase.stageId) && !isEmpty(stageId)) openCase.stageId = String(stageId)
}
