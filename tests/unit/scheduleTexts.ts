import * as host from '@/host'
import type { ProgressEvent } from '@/api/stage'
import { type Panel, type ScheduleView, type Section, panelsOf } from '@/common/schedule/section'
import { STATUS } from '@/domain/order/orderStatus'

export const event = (status: keyof typeof STATUS, remark: ProgressEvent['remark'] = {}, createTime = '') => ({
  status: STATUS[status],
  remark,
  createTime,
})

/** A page on the only stage of an order; events come newest first. */
export function scheduleView(events: ProgressEvent[], more: Partial<ScheduleView> = {}): ScheduleView {
  const stage = { id: 1, name: '初诊阶段' }
  const schedule = { events, detail: { ...events[0], states: [] }, stage, stages: [stage], firstStage: true }
  const page = { ...host, isShown: () => true }
  return { page, schedule, order: { orderId: '5' }, back: 'back', ...more } as unknown as ScheduleView
}

const texts = ({ steps }: Panel) =>
  steps.map(({ status, beside, rows }) => {
    const items = rows
      .flat()
      .map((item) => ('run' in item ? `[${item.text}]` : `${item.label ?? ''}${item.text ?? item.rich ?? ''}`))
    return [status + beside.map(({ text }) => `（${text}）`).join(''), ...items].join(' ')
  })

/** Title → steps, each as "status（beside） label：text [button]". */
export const scheduleTexts = (sections: Section[], events: ProgressEvent[]) =>
  Object.fromEntries(panelsOf(sections, scheduleView(events)).map((panel) => [panel.title, texts(panel)]))
