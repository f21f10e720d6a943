import { isEmpty } from '@/utils/values'
import type { NextBatch } from './batchEnd'

/** Why a stage has no aligners to order; nothing where it has. */
export function noNextBatch({
  programId,
  beginStep = 0,
  totalStep = beginStep,
}: Partial<NextBatch>): string | undefined {
  if (isEmpty(programId)) return '当前阶段方案暂未确认'
  if (beginStep > totalStep) return '当前方案矫治步数已生产完成'
}
