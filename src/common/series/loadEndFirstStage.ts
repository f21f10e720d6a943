import { getEndFirstStageId } from '@/api/stage'
import type { Id } from '@/utils/values'
import { isEndFirstStage } from './endFirstStage'

/** Asks whether this stage ends the order's first treatment: its series and people are settled. */
export async function loadEndFirstStage(orderId: Id, stageId: Id): Promise<boolean> {
  return isEndFirstStage(stageId, (await getEndFirstStageId({ orderId })).data)
}
