import type { Id } from '@/api/areas'
import { type DiagnosisRecord, diagnosticDetail } from '@/api/caseCreation'

/** What has been diagnosed in a stage; an empty record where nothing is saved. */
export async function getOrderDiagnosticInfo(orderId: Id, stageId?: Id | null): Promise<DiagnosisRecord> {
  return (await diagnosticDetail({ orderId, stageId })).data ?? {}
}
