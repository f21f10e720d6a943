import { diagnosticDetail } from '@/api/caseCreation'
import type { DiagnosisRecord } from '@/domain/records/diagnosis'
import type { Id } from '@/utils/values'

/** What has been diagnosed in a stage; an empty record where nothing is saved. */
export async function getOrderDiagnosticInfo(orderId: Id, stageId?: Id | null): Promise<DiagnosisRecord> {
  return (await diagnosticDetail({ orderId, stageId })).data
}
