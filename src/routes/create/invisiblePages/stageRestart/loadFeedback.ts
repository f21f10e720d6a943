import { diagnosticDetail } from '@/api/caseCreation'
import type { StageKey } from '@/api/stage'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

/** The saved feedback of a stage, or the diagnosis of the first one. */
export async function loadFeedback({ orderId, stageId }: StageKey) {
  if (isEmpty(orderId)) return undefined
  return toRecord((await diagnosticDetail({ orderId, stageId })).data?.diagnosisInfo)
}
