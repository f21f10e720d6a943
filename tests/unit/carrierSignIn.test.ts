import { afterEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type * as host from '@/host'
import { Mode, useSignIn } from '@/routes/login/login/useSignIn'

const carrier = vi.hoisted(() => ({ code: 0, close: vi.fn() }))
vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  ...{ onShow: vi.fn(), onUnload: vi.fn(), onBackPress: vi.fn(), preparePage: vi.fn() },
  usePage: () => ({ scrollTo: vi.fn() }),
  openCarrierSignIn: () => new Promise((done) => setTimeout(done, 5000, { message: '', code: carrier.code })),
  closeCarrierSignIn: carrier.close,
}))
vi.mock('@/utils/kept')

afterEach(() => void vi.useRealTimers())

it.each([
  ['another way', 30002, '', Mode.Sms, 1],
  ['a failure', 40001, '', Mode.Password, 1],
  ['a failure, while a number is typed below', 40001, '138', Mode.Sms, 1],
  ['closed by the user', 30003, '', Mode.Sms, 0],
])("the carrier's page answers late: %s", async (_, code, typed, shown, closed) => {
  vi.useFakeTimers()
  carrier.code = code
  carrier.close.mockClear()
  const { goLoginChange, loginType, form } = effectScope().run(useSignIn)!
  void goLoginChange(Mode.Sms)
  await vi.advanceTimersByTimeAsync(4000)
  form.phone = typed
  await vi.advanceTimersByTimeAsync(2000)
  expect([loginType.value, carrier.close.mock.calls.length]).toEqual([shown, closed])
})
