import { isEmpty } from '@/utils/values'

/** Whether this stage ends the order's first treatment. A new case has neither id, which must not count as equal. */
export function isEndFirstStage(stageId: unknown, endFirstStageId: unknown): boolean {
  return !isEmpty(stageId) && !isEmpty(endFirstStageId) && String(stageId) === String(endFirstStageId)
}
