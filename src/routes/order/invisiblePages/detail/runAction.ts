import { until } from '@vueuse/core'
import type { Ref } from 'vue'
import { hideLoading, showLoading, showToast } from '@/host'
import { getWarrantyInfo, orderDetail } from '@/api/stage'
import { alignerStages } from '@/common/order/caseStages'
import { newestFirst } from '@/common/schedule/useSchedule'
import { type Ruling, hasEnded, rule } from '@/domain/order/alignerActions'
import { STATUS } from '@/domain/order/orderStatus'
import type { CaseView } from './caseActions'
import type { CaseAction, CasePopups } from './menu'
import { batchStates, completeStage } from './treatment'

/** A tap may come before the stages that it is about, or after they were lost; then the order may have been, too. */
async function stagesKnown({ schedule, refresh }: CaseView): Promise<void> {
  // The answer of another request has taken the mask away.
  if (schedule.state === 'loading') showLoading('加载中...')
  await until(() => schedule.state).not.toBe('loading')
  if (schedule.state === 'failed') await refresh()
}

/** Extra pieces are made for the newest stage, whichever is open. */
async function newestEvents({ order: { orderId }, schedule }: CaseView) {
  const [newest] = alignerStages(schedule.stages)
  if (!newest || newest.id === schedule.stage?.id) return schedule.events
  return newestFirst((await orderDetail({ orderId, stageId: newest.id })).data)
}

async function ruling({ name, finalPay }: CaseAction, view: Ref<CaseView>, popups: CasePopups): Promise<Ruling> {
  if (finalPay && (await popups.finalPay(...finalPay))) return { refusal: '' }
  if (name !== 'archive' && name !== 'memo') await stagesKnown(view.value)

  const { order, extra, schedule } = view.value
  const { orderId = '', status, fullCycle, warrantyEndTime } = order
  const stages = alignerStages(schedule.stages)
  const events = name === 'attach' ? await newestEvents(view.value) : schedule.events
  return rule(name, {
    // A full-cycle case holds other treatments, whose progress says nothing of its aligners.
    status: !fullCycle || status === STATUS.paused || status === STATUS.ignored ? status : events?.at(0)?.status,
    warrantyEndTime,
    stages,
    fullCycle: Boolean(fullCycle),
    paid: extra.paid,
    canUpgradeSeries: extra.canUpgradeSeries,
    shownStage: schedule.stage?.id,
    batches: batchStates({ events }),
    warranty: name === 'restart' && hasEnded(stages) ? (await getWarrantyInfo({ orderId })).data : undefined,
  })
}

/** Does what was tapped, or what has to come first, or says why it cannot be done. */
export async function runAction(action: CaseAction, shown: Ref<CaseView>, popups: CasePopups): Promise<void> {
  showLoading('加载中...')
  const answer = await ruling(action, shown, popups).finally(hideLoading)
  const view = shown.value
  if (!view.page.isShown()) return
  if (answer === 'run') await action.run(view, popups)
  else if (answer === 'complete') await completeStage(view, view.schedule.stage)
  else if (answer === 'resume') popups.pause()
  else if (answer.refusal) showToast(answer.refusal)
}
