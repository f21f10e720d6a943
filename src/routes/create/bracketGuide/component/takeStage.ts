import type { OpenCase } from '@/common/wizard/useOpenCase'
import { STATUS } from '@/domain/order/orderStatus'
import { type Id, isEmpty } from '@/utils/values'

/** A case that has been with the laboratory is saved to its stage, and only when it is complete. */
export function takeStage(openCase: OpenCase, stageId?: Id | null): void {
  if (openCase.order.status === STATUS.incomplete) return
  if (isEmpty(openCase.stageId) && !isEmpty(stageId)) openCase.stageId = String(stageId)
}
