import { beforeEach, expect, it, vi } from 'vitest'
import * as host from '@/host'
import { RequestFailed } from '@/api/requst'
import { sendOnce } from '@/api/sendOnce'
import { sharedKeys } from '@/storageKeys'
import { forgetAccount, storeSignIn } from '@/utils/session'
import { Refused } from '@/utils/submit'

vi.mock('@/host', async (original) => ({
  ...(await original<typeof host>()),
  showToast: vi.fn(),
  showModal: vi.fn(),
}))

const REFUSED = () => Promise.reject(new RequestFailed('已下架', 500))
const LOST = () => Promise.reject(new RequestFailed('lost', undefined, { cause: 'offline' }))
const AGAIN = '上次已提交成功，本次未重复提交'

host.shareStorageKeys(sharedKeys)

/** The laboratory makes one thing of each request that reaches it. */
let made: { id: number }[]
const arrives = async () => made[made.push({ id: made.length + 1 }) - 1]
const arrivesUnheard = () => arrives().then(LOST)
const look = vi.fn(async () => [...made])
/** Nor is there an answer to the question what has become of it. */
const arrivesUnseen = () => arrivesUnheard().finally(() => look.mockImplementationOnce(LOST))

interface Wish {
  subject?: string
  wish?: unknown
  edit?: (made: { id: number }) => Promise<unknown>
  isFinal?: boolean
}

const exchange = (send: () => Promise<{ id: number }>, { subject = 'exchange 7', ...wish }: Wish = {}) =>
  sendOnce(subject, { look, send, done: '兑换成功', ...wish })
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

it('sends also where the laboratory refuses to tell what is there, and then takes nothing for its own', async () => {
  look.mockImplementationOnce(REFUSED)
  expect(await exchange(arrives)).toEqual({ id: 2 })
  look.mockImplementationOnce(REFUSED)
  await expect(exchange(LOST)).rejects.toThrow('lost')
})

it.each([
  ['before the try', 0],
  ['after it', 1],
])('asks before it sends again what may have arrived, where the laboratory refuses to tell %s', async (_, turn) => {
  const subject = `refused look ${turn}`
  if (turn === 0) look.mockImplementationOnce(REFUSED)
  await expect(exchange(arrivesUnseen, { subject })).rejects.toThrow('lost')
  vi.useFakeTimers({ now: Date.now() + 60_000, toFake: ['Date'] })
  if (turn === 1) look.mockImplementationOnce(REFUSED)
  vi.mocked(host.showModal).mockResolvedValueOnce(false)
  await expect(exchange(arrives, { subject })).rejects.toThrow(Refused)
  expect(made).toHaveLength(2)

  // A second draft does no harm.
  look.mockImplementationOnce(REFUSED)
  await exchange(arrives, { subject, edit: vi.fn() })
  expect(host.showModal).toHaveBeenCalledOnce()
})

it('claims no success for what never arrived, though somebody else has made the like', async () => {
  await expect(exchange(REFUSED)).rejects.toThrow('已下架')
  made.push({ id: 2 })
  expect(await exchange(arrives)).toEqual({ id: 3 })
})

it('looks before the next try, also after the phone has ended the app', async () => {
  await expect(exchange(arrivesUnseen)).rejects.toThrow('lost')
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
  expect(await exchange(arrives, { subject })).toEqual({ id: 3 })
})

it.each([
  ['is sent where the user says so', true, [2, 3], 3],
  ['leads to the earlier one where he does not', false, [2], 2],
])('another wish after a lost answer %s', async (_, again, ids, result) => {
  vi.mocked(host.showModal).mockResolvedValue(again)
  await expect(exchange(arrivesUnseen, { wish: 1 })).rejects.toThrow('lost')
  expect(await exchange(arrives, { wish: 3 })).toEqual({ id: result })
  expect(made.slice(1).map(({ id }) => id)).toEqual(ids)
  expect(toasts()).toEqual(again ? ['兑换成功'] : [])
})

it('sends no other wish where the laboratory takes only one, and says so', async () => {
  await expect(exchange(arrivesUnseen, { wish: 1 })).rejects.toThrow('lost')
  expect(await exchange(arrives, { wish: 3, isFinal: true })).toEqual({ id: 2 })
  expect([made.length, toasts()]).toEqual([2, ['上次已提交成功，本次修改未生效']])
})

it.each([
  ['has arrived', arrivesUnseen, AGAIN],
  ['never arrived', LOST, '兑换成功'],
])("does not wait for the phone's clock, set back after a try that %s", async (_, send, told) => {
  const subject = `set back ${told}`
  await expect(exchange(send, { subject })).rejects.toThrow('lost')
  vi.useFakeTimers({ now: Date.now() - 3600_000, toFake: ['Date'] })
  expect(await exchange(arrives, { subject })).toEqual({ id: 2 })
  expect([made.length, toasts()]).toEqual([2, [told]])
})

it('saves another wish into what was made, and takes the next try for what stands there now', async () => {
  const saved: unknown[] = []
  const save = (wish: string, send = arrives) =>
    exchange(send, { wish, edit: async ({ id }) => saved.push([id, wish]) })
  const first = save('王')
  // They wait for each other.
  await Promise.all([first, save('李'), save('王')])
  expect(saved).toEqual([
    [2, '李'],
    [2, '王'],
  ])
  expect(made).toHaveLength(2)
})

/** A second tab, or this one after a reload: it shares the storage alone. */
async function openTab() {
  vi.resetModules()
  const { shareStorageKeys } = await import('@/host')
  shareStorageKeys(sharedKeys)
  return import('@/api/sendOnce')
}

it('sends nothing that another tab has begun to send while it looked', async () => {
  const other = await openTab()
  vi.useFakeTimers()
  const slowly = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  look.mockImplementationOnce(() => slowly(5000).then(() => [...made]))
  const second = other.sendOnce('exchange 10', { look, send: arrives })
  const first = exchange(() => slowly(9000).then(arrives), { subject: 'exchange 10' })
  await vi.advanceTimersByTimeAsync(15_000)
  expect([await first, await second, made.length]).toEqual([{ id: 2 }, { id: 2 }, 2])
})

it('waits for a request that may still arrive: after a reload, or where the laboratory still works on it', async () => {
  const reloaded = await openTab()
  vi.useFakeTimers()
  void exchange(() => new Promise(() => {}), { subject: 'exchange 9' })
  await vi.advanceTimersByTimeAsync(0)
  const second = reloaded.sendOnce('exchange 9', { look, send: arrives })
  await vi.advanceTimersByTimeAsync(20_000)
  expect(made).toHaveLength(1)
  await arrives()
  await vi.advanceTimersByTimeAsync(2500)
  expect([await second, made.length]).toEqual([{ id: 2 }, 2])

  await expect(exchange(LOST, { subject: 'exchange 8' })).rejects.toThrow('lost')
  const third = exchange(arrives, { subject: 'exchange 8' })
  await vi.advanceTimersByTimeAsync(4000)
  expect(made).toHaveLength(2)
  await vi.advanceTimersByTimeAsync(3500)
  expect([await third, made.length]).toEqual([{ id: 3 }, 3])
})

it('sends nothing in the name of somebody who has signed in while it looked', async () => {
  const asked = exchange(arrives)
  storeSignIn({ token: 't2', currentUserId: 'u2', clinicId: 'c1' })
  await expect(asked).rejects.toThrow(Refused)
  expect(made).toHaveLength(1)
})

it('leaves nothing in the storage of what was typed', async () => {
  await expect(exchange(LOST, { subject: 'patient 王小明', wish: { remark: '金属过敏' } })).rejects.toThrow('lost')
  expect(localStorage.getItem('tries')).not.toMatch(/王小明|过敏|u1/)
})

it('waits for a try that still runs, and sends only where that one has failed', async () => {
  const twice = await Promise.all([exchange(arrives), exchange(arrives)])
  expect([twice, made.length]).toEqual([[{ id: 2 }, { id: 2 }], 2])
  const [first, second] = await Promise.allSettled([exchange(REFUSED), exchange(arrives)])
  expect([first.status, second.status, made.length]).toEqual(['rejected', 'fulfilled', 3])
})
