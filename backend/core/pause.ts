import { STATUS } from '@/domain/order/orderStatus'
import { type Backend, refuse } from '../area'
import type { Order } from './orders'
import { warrantyOf } from './warranty'

const year = 365 * 24 * 3600_000

/** A treatment can be paused once. */
export function pause(backend: Backend, order: Order) {
  if (!warrantyOf(backend, order)) refuse('当前病例未开始治疗周期无需暂停')
  if (order.pause) refuse('每个病例只能暂停一次')
  order.aside = STATUS.paused
  order.pause = { from: backend.clock.text() }
}

export function resume({ clock }: Backend, order: Order) {
  if (order.aside !== STATUS.paused || !order.pause) return
  order.aside = undefined
  order.pause.to = clock.text()
}

/** No treatment rests longer than a year. */
export function endPauses(backend: Backend) {
  const yearAgo = backend.clock.text(-year)
  for (const order of backend.state.orders) {
    if (order.aside === STATUS.paused && order.pause!.from <= yearAgo) resume(backend, order)
  }
}
