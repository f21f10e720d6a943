import { getEndFirstStageId } from '@/api/stage'
import { useDesignStore } from '@/store/design'
import { isEndFirstStage } from './endFirstStage'

/** Loads which stage ends the order's first treatment; answers whether it is this one, whose series and people are settled. */
export async function loadEndFirstStage(orderId: string, stageId: number): Promise<boolean> {
  const { data } = await getEndFirstStageId({ orderId })
  useDesignStore().STATE_CHANGES({ endFirstStageId: data ?? '' })
  return isEndFirstStage(stageId, data)
}
