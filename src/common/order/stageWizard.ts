import { type Stage, getEndFirstStageId } from '@/api/stage'
import { isEndFirstStage } from '@/common/series/endFirstStage'
import { CREATE_URL, RESTART_URL } from '@/domain/order/orderRoutes'
import { buildUrl } from '@/utils/query'
import { toRecord } from '@/utils/records'
import { type Id, objIsEmpty } from '@/utils/values'
import { getOrderDiagnosticInfo } from './diagnosis'

const ALIGNER = 1
const END_URL = '/create/invisiblePages/overTreat/overTreatCreate'

/**
 * The address of the page on which the data of an aligner stage are completed. The stage after the first treatment
 * is filled in like a new case, unless it was begun as a restart.
 */
export async function stageWizard(
  orderId: Id,
  { id: stageId, name }: Pick<Stage, 'id' | 'name'>,
  isFullCycle: boolean,
): Promise<string> {
  const query = { orderId, stageId, ...(isFullCycle && { isCycle: 1 }) }
  const { data: endFirstStageId } = await getEndFirstStageId({ orderId })
  if (isEndFirstStage(stageId, endFirstStageId)) {
    const diagnosis = await getOrderDiagnosticInfo(orderId, stageId)
    const isRestart = objIsEmpty(diagnosis) || 'attach' in (toRecord(diagnosis.diagnosisInfo) ?? {})
    return isRestart ? buildUrl(RESTART_URL, { ...query, endFirstStageId }) : buildUrl(CREATE_URL[ALIGNER], query)
  }
  if (name.includes('阶段重启')) return buildUrl(RESTART_URL, query)
  return buildUrl(name.includes('结束治疗') ? END_URL : CREATE_URL[ALIGNER], query)
}
