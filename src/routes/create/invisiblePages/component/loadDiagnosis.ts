import { diagnosticDetail } from '@/api/caseCreation'
import type { StageKey } from '@/api/stage'
import { toRecord } from '@/utils/records'
import { isEmpty } from '@/utils/values'

/** The saved answers of a stage: a diagnosis, the feedback of a restart, or how the treatment has ended. */
export async function loadDiagnosis({ orderId, stageId }: StageKey) {
  if (isEmpty(orderId)) return undefined
  return toRecord((await diagnosticDetail({ orderId, stageId })).data?.diagnosisInfo)
}
