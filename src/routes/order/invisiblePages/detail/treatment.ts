import { showToast } from '@/host'
import { type ProgressEvent, type Stage, unpaidSheets } from '@/api/stage'
import { type CaseStage, alignerStages } from '@/common/order/caseStages'
import { stageWizard } from '@/common/order/stageWizard'
import { payOrder } from '@/common/pay/payOrder'
import type { ScheduleView } from '@/common/schedule/section'
import { PRODUCTION } from '@/common/schedule/sections'
import type { Schedule } from '@/common/schedule/useSchedule'
import { ORDER_KINDS } from '@/domain/order/orderKinds'
import { STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import type { TreatedCase } from '@/domain/order/pauseState'
import type { OrderRecord } from '@/domain/records/order'
import { groupPlaceOrderData } from '@/domain/schedule'

/*
 * How an aligner treatment goes on from the pages that follow it.
 */

declare module '@/api/stage' {
  interface EventRemark {
    /** Of a batch that the laboratory makes no further. */
    stop?: boolean
  }
}

/** The events of each batch, that with the latest steps first. */
export const batchesIn = (events: ProgressEvent[] = []) => groupPlaceOrderData(events, [...PRODUCTION, STATUS.stopped])

/** The newest event of each batch of the selected stage. */
export const batchStates = ({ events }: ScheduleView['schedule']) => batchesIn(events).map(([newest]) => newest)

const isRestartDue = async (orderId: string) =>
  (await unpaidSheets(orderId, ORDER_KINDS.invisibleRestart.orderPayType)).length > 0

/** Opens the page on which the data of a stage are completed; those of a restart once it is paid. */
export async function completeStage(
  { page, order, tayuvon }: ScheduleView,
  stage?: Pick<Stage, 'id' | 'name'>,
): Promise<void> {
  const { orderId, fullCycle } = order
  if (!orderId || !stage) return
  if (isStage('restart', stage.name) && (await isRestartDue(orderId))) {
    return payOrder(page, { orderType: 'invisibleRestart', orderId }, { tayuvon })
  }
  const query = { orderId, stageId: stage.id, ...(fullCycle && { isCycle: 1 }) }
  await page.redirectTo(await stageWizard(orderId, stage), query)
}

/**
 * Opens the order of the next aligners, once those before have arrived. What is left of an earlier stage was given up as
 * the treatment began anew.
 */
export function placeProduction(view: ScheduleView & { schedule: Schedule<CaseStage> }): Promise<void> | void {
  const { page, order, schedule } = view
  const stageId = schedule.stage?.id
  if (stageId !== alignerStages(schedule.stages).at(0)?.id) return showToast('请前往最新阶段操作')
  const batches = batchStates(schedule)
  const isUnderWay = batches.some(({ status }) => status < STATUS.received) && !batches[0].remark?.stop
  if (isUnderWay) return showToast('已有生产单暂未确认收货，确认收货后即可进行下单')
  const { orderId, period, fullPay } = order
  return page.navigateTo('/order/invisiblePages/create/placeProduction', {
    orderId,
    stageId,
    period: Number(period ?? 0),
    fullPay: Number(fullPay ?? 0),
  })
}

/** What the pause of a treatment is decided by. */
export function pausedCase(order: Partial<OrderRecord>): TreatedCase {
  const { status, orderId, warrantyEndTime, pauseTime, pauseEndTime } = order
  return {
    status,
    orderId,
    warrantyEndTime,
    pauseTime,
    pauseEndTime,
    avatar: order.avatar || order.patientAvatar,
    name: order.patientName,
    age: order.age,
    birthday: order.patientBirthday,
    gender: order.patientGender,
  }
}
