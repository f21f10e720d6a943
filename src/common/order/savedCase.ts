import type { PageNavigation } from '@/host'
import { getEndFirstStageId } from '@/api/stage'
import { CREATE_URL, RESTART_URL } from '@/domain/order/orderRoutes'
import { buildUrl } from '@/utils/query'
import { toRecord } from '@/utils/records'
import { type Id, isEmpty, objIsEmpty } from '@/utils/values'
import { getOrderDiagnosticInfo } from './diagnosis'

const ALIGNER = 1
const DENTURE = 2
const RESTART = 2
const OVER_TREATMENT = 4

const OVER_TREATMENT_PAGE = '/create/invisiblePages/overTreat/overTreatCreate'

interface SavedCase {
  orderId: Id
  orderType: number
  stageId?: Id | null
  /** Of aligners: 2 a restart, 4 the end of treatment. */
  stageType?: number
  brandId?: Id
  /** Several combined treatments in one case. */
  fullCycle?: number | boolean
}

/** The stage after the first treatment is edited in the wizard of new cases, unless it has attached production. */
async function restartAddress({ orderId, stageId }: SavedCase): Promise<string> {
  const { data: endFirstStageId } = await getEndFirstStageId({ orderId })
  if (isEmpty(endFirstStageId) || String(endFirstStageId) !== String(stageId)) return RESTART_URL
  const diagnosis = await getOrderDiagnosticInfo(orderId, endFirstStageId)
  const attached = objIsEmpty(diagnosis) || 'attach' in (toRecord(diagnosis.diagnosisInfo) ?? {})
  return attached ? buildUrl(RESTART_URL, { endFirstStageId }) : CREATE_URL[ALIGNER]
}

/** Opens the page on which a saved case goes on. */
export async function stagingBoxEditOrder(page: PageNavigation, saved: SavedCase): Promise<void> {
  const { orderId, stageId, orderType, stageType, brandId, fullCycle } = saved
  const query = { orderId, stageId: stageId ?? '' }
  if (orderType !== ALIGNER || (stageType !== RESTART && stageType !== OVER_TREATMENT)) {
    return page.navigateTo(CREATE_URL[orderType], orderType === DENTURE ? { ...query, brandId } : query)
  }
  const address = stageType === RESTART ? await restartAddress(saved) : OVER_TREATMENT_PAGE
  await page.navigateTo(address, fullCycle ? { ...query, isCycle: Number(fullCycle) } : query)
}
