import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import PauseTreatPopup from '@/common/order/PauseTreatPopup.vue'
import { STATUS } from '@/domain/order/orderStatus'
import { type TreatedCase, extendedDays, pausePeriod, pauseState } from '@/domain/order/pauseState'
import { showOnPage } from './phonePage'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-03-25T09:00:00+08:00') }))
afterEach(() => void vi.useRealTimers())

const service = { warrantyEndTime: '2026-01-01 00:00:00' }

it.each<[TreatedCase, string, number, string, string]>([
  [{}, 'noService', 0, '2024-03-25', '2025-03-24'],
  [service, 'neverPaused', 0, '2024-03-25', '2025-03-24'],
  [{ ...service, pauseTime: '2024-03-10 22:00:00' }, 'paused', 15, '2024-03-10', '2025-03-09'],
  [
    { ...service, pauseTime: '2024-03-10 22:00:00', pauseEndTime: '2024-04-09 08:00:00' },
    ...(['pauseUsed', 30, '2024-03-10', '2024-04-09'] as const),
  ],
])('%o is %s, %i days longer, from %s to %s', (treated, state, days, start, end) => {
  expect(pauseState(treated)).toBe(state)
  expect(extendedDays(treated)).toBe(days)
  expect(pausePeriod(treated)).toEqual({ start, end })
})

it('sends a pause once, after five seconds and with consent, and stays open when it is refused', async () => {
  const answers = [{ code: 500, message: '操作失败' }, { code: 200 }]
  const sent = vi.fn((_url: string) => answers.shift())
  vi.stubGlobal('fetch', async (url: string) => {
    const isLook = url.includes('/order/detail/')
    return new Response(JSON.stringify(isLook ? { code: 200, data: { status: STATUS.producing } } : sent(url)))
  })

  const popup = ref<InstanceType<typeof PauseTreatPopup>>()
  const refresh = vi.fn()
  await showOnPage(() => h(PauseTreatPopup, { ref: popup, onRefreshDetailInfo: refresh }))

  const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
  const find = (text: string) =>
    [...document.querySelectorAll('button')].find((one) => one.textContent?.includes(text))!
  const toast = () => document.querySelector('.toast')?.textContent

  popup.value!.open({ ...service, orderId: 'A/5' })
  await wait(3000)
  find('同意暂停治疗').click()
  popup.value!.open({ ...service, orderId: 'A/5' })
  await wait(4000)
  expect(find('暂停治疗（').textContent).toContain('（1s）')
  find('暂停治疗（').click()
  await wait(1000)
  const action = [...document.querySelectorAll('button')].at(-1)!
  action.click()
  await wait()
  expect(toast()).toBe('请勾选同意后操作')
  expect(sent).not.toHaveBeenCalled()

  find('同意暂停治疗').click()
  action.click()
  action.click()
  await wait(100)
  expect(sent).toHaveBeenCalledTimes(1)
  expect(sent.mock.calls[0][0]).toMatch(/\/stealth-order\/pauseTreatment\/A%2F5$/)
  expect(refresh).not.toHaveBeenCalled()

  action.click()
  await wait(100)
  expect(toast()).toBe('暂停治疗成功')
  expect(refresh).toHaveBeenCalledTimes(1)
})
