import { showToast } from '@/host'
import { findInfo } from '@/api/production'
import type { ProgressEvent, Stage } from '@/api/stage'
import { type CaseStage, alignerStages } from '@/common/order/caseStages'
import { stageWizard } from '@/common/order/stageWizard'
import { payRestartFirst } from '@/common/pay/payRestartFirst'
import { correction } from '@/common/schedule/orderActions'
import type { ScheduleView } from '@/common/schedule/section'
import { PRODUCTION } from '@/common/schedule/sections'
import type { Schedule } from '@/common/schedule/useSchedule'
import { STATUS } from '@/domain/order/orderStatus'
import { isStage } from '@/domain/order/stageKind'
import { noNextBatch } from '@/domain/production/noNextBatch'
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

/** The newest event of each batch. */
export const batchStates = ({ events }: Pick<Schedule, 'events'>) => batchesIn(events).map(([newest]) => newest)

/** Opens the page on which the data of a stage are completed; those of a restart once it is paid. */
export async function completeStage(view: ScheduleView, stage?: Pick<Stage, 'id' | 'name'>): Promise<void> {
  const { page, order } = view
  const { orderId, fullCycle } = order
  if (!orderId || !stage) return
  if (isStage('restart', stage.name) && (await payRestartFirst(page, orderId)) === 'due') return
  const query = { orderId, stageId: stage.id, ...(fullCycle && { isCycle: 1 }), ...correction(view) }
  await page.redirectTo(await stageWizard(orderId, stage), query)
}

/**
 * Opens the order of the next aligners, once those before have arrived. What is left of an earlier stage was given up as
 * the treatment began anew.
 */
export async function placeProduction(view: ScheduleView & { schedule: Schedule<CaseStage> }): Promise<void> {
  const { page, order, schedule } = view
  const stageId = schedule.stage?.id
  if (stageId !== alignerStages(schedule.stages).at(0)?.id) return showToast('请前往最新阶段操作')
  const batches = batchStates(schedule)
  const isUnderWay = batches.some(({ status }) => status < STATUS.received) && !batches[0].remark?.stop
  if (isUnderWay) return showToast('已有生产单暂未确认收货，确认收货后即可进行下单')
  const { orderId, period, fullPay } = order
  const { data } = await findInfo({ orderId, stageId })
  const refusal = noNextBatch(data)
  if (refusal) return showToast(refusal)
  await page.navigateTo('/order/invisiblePages/create/placeProduction', {
    orderId,
    stageId,
    period: Number(period ?? 0),
    fullPay: Number(fullPay ?? 0),
  })
}
