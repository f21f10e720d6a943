import { beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { RequestFailed } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import { sharedKeys } from '@/storageKeys'
import { forgetAccount, storeSignIn } from '@/utils/session'

vi.mock('@/host', async (original) => ({ ...(await original<typeof host>()), showToast: vi.fn() }))

const REFUSED = () => Promise.reject(new RequestFailed('已下架', 500))
const LOST = () => Promise.reject(new RequestFailed('lost', undefined, { cause: 'offline' }))
const AGAIN = '上次已提交成功，本次未重复提交'

host.shareStorageKeys(sharedKeys)

/** The laboratory makes one thing of each request that reaches it. */
let made: { id: number }[]
const arrives = async () => made[made.push({ id: made.length + 1 }) - 1]
const arrivesUnheard = () => arrives().then(LOST)
const look = async () => [...made]

const exchange = (send: () => Promise<{ id: number }>, subject = 'exchange 7') =>
  sendOnce(subject, { look, send, done: '兑换成功' })
const toasts = () => vi.mocked(host.showToast).mock.calls.map(([text]) => text)

beforeEach(() => {
  vi.useRealTimers()
  vi.clearAllMocks()
  forgetAccount()
  localStorage.clear()
  sessionStorage.clear()
  storeSignIn({ token: 't', currentUserId: 'u1', clinicId: 'c1' })
  made = [{ id: 1 }]
})

it('is done with an answer; the same wish afterwards is a new one', async () => {
  expect(await exchange(arrives)).toEqual({ id: 2 })
  expect(await exchange(arrives)).toEqual({ id: 3 })
  expect(toasts()).toEqual(['兑换成功', '兑换成功'])
})

it('finds by itself what has arrived although its answer was lost', async () => {
  expect(await exchange(arrivesUnheard)).toEqual({ id: 2 })
  expect(toasts()).toEqual(['兑换成功'])
})

it('claims no success for what never arrived, though somebody else has made the like', async () => {
  await expect(exchange(REFUSED)).rejects.toThrow('已下架')
  made.push({ id: 2 })
  expect(await exchange(arrives)).toEqual({ id: 3 })
})

it('looks before the next try, also after the phone has ended the app', async () => {
  const blind = { look: vi.fn(look), send: arrivesUnheard, done: '兑换成功' }
  blind.look.mockImplementationOnce(look).mockImplementationOnce(LOST)
  await expect(sendOnce('exchange 7', blind)).rejects.toThrow('lost')
  sessionStorage.clear()
  expect(await exchange(arrives)).toEqual({ id: 2 })
  expect([made.length, toasts()]).toEqual([2, [AGAIN]])
  // Whoever wants it twice taps once more.
  expect(await exchange(arrives)).toEqual({ id: 3 })
})

it("takes nobody else's thing for its own, though the wish has changed since", async () => {
  const send = (names: string[], ...[what]: Parameters<typeof exchange>) =>
    sendOnce('parcel', { look, isOurs: ({ id }) => names.includes(`case ${id}`), send: what })
  await expect(send(['case 2'], LOST)).rejects.toThrow('lost')
  made.push({ id: 2 }, { id: 3 })
  expect(await send(['case 1', 'case 3'], arrives)).toEqual({ id: 3 })
  expect(await send(['case 1', 'case 3'], arrives)).toEqual({ id: 4 })
})

it.each([
  ['another account', () => storeSignIn({ token: 't2', currentUserId: 'u2', clinicId: 'c1' }), 'exchange 7'],
  ['another subject', () => undefined, 'exchange 8'],
  ['another day', () => void vi.useFakeTimers({ now: Date.now() + 25 * 3600_000, toFake: ['Date'] }), 'exchange 7'],
])('a lost try is no matter of %s', async (_, change, subject) => {
  await expect(exchange(LOST)).rejects.toThrow('lost')
  made.push({ id: 2 })
  change()
  expect(await exchange(arrives, subject)).toEqual({ id: 3 })
})

it('waits for a try that still runs, and sends only where that one has failed', async () => {
  const twice = await Promise.all([exchange(arrives), exchange(arrives)])
  expect([twice, made.length]).toEqual([[{ id: 2 }, { id: 2 }], 2])
  const [first, second] = await Promise.allSettled([exchange(REFUSED), exchange(arrives)])
  expect([first.status, second.status, made.length]).toEqual(['rejected', 'fulfilled', 3])
})
