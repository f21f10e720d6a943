import { unlessRefused } from '@/api/requst'
import { getEndFirstStageId } from '@/api/stage'
import { isEndFirstStage } from '@/domain/series/endFirstStage'
import type { Id } from '@/utils/values'

/** Asks whether this stage ends the order's first treatment: its series and people are settled. */
export async function loadEndFirstStage(orderId: Id, stageId: Id): Promise<boolean> {
  return isEndFirstStage(stageId, (await unlessRefused(getEndFirstStageId({ orderId })))?.data)
}
