import type { Stage } from '@/api/stage'
import { loadEndFirstStage } from '@/common/series/loadEndFirstStage'
import { isStage } from '@/domain/order/stageKind'
import { END_URL, RESTART_URL } from '@/domain/order/stageWizards'
import { PRODUCTS, PRODUCT } from '@/domain/products'
import { buildUrl } from '@/utils/query'
import { toRecord } from '@/utils/records'
import { type Id, objIsEmpty } from '@/utils/values'
import { getOrderDiagnosticInfo } from './diagnosis'

/**
 * The stage that follows an ended treatment is filled in like a new case, unless it was begun as a restart.
 * Nothing for any other stage.
 */
export async function endFirstWizard(orderId: Id, stageId: Id): Promise<string | undefined> {
  if (!(await loadEndFirstStage(orderId, stageId))) return
  const diagnosis = await getOrderDiagnosticInfo(orderId, stageId)
  const isRestart = objIsEmpty(diagnosis) || 'attach' in (toRecord(diagnosis.diagnosisInfo) ?? {})
  return isRestart ? buildUrl(RESTART_URL, { endFirstStageId: stageId }) : PRODUCTS[PRODUCT.aligner].wizard
}

/** The page on which the data of an aligner stage are completed; it takes `orderId` and `stageId`. */
export async function stageWizard(orderId: Id, { id, name }: Pick<Stage, 'id' | 'name'>): Promise<string> {
  const address = await endFirstWizard(orderId, id)
  if (address) return address
  if (isStage('restart', name)) return RESTART_URL
  return isStage('end', name) ? END_URL : PRODUCTS[PRODUCT.aligner].wizard
}
