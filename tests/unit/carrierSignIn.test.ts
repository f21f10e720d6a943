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
  ['another way', 30002, 1],
  ['a failure', 40001, 1],
  ['closed by the user', 30003, 0],
])("the carrier's page answers late, above the SMS form: %s", async (_, code, closed) => {
  vi.useFakeTimers()
  carrier.code = code
  carrier.close.mockClear()
  const { goLoginChange, loginType } = effectScope().run(useSignIn)!
  void goLoginChange(Mode.Sms)
  await vi.advanceTimersByTimeAsync(6000)
  expect([loginType.value, carrier.close.mock.calls.length]).toEqual([Mode.Sms, closed])
})
