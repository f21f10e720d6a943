import { beforeEach, expect, it, vi } from 'vitest'
import { shareStorageKeys } from '@/host'
import { orderBaseInfo } from '@/api/order'
import { addPatientInfo } from '@/api/patient'
import { type Answer, RequestFailed } from '@/api/requst'
import { awaitCase, makePatient } from '@/common/patient/makePatient'
import { eventsOf } from '@/common/schedule/traces'
import { sendCase } from '@/common/wizard/sendCase'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { STATUS } from '@/domain/order/orderStatus'
import { sharedKeys } from '@/storageKeys'
import { storeSignIn } from '@/utils/session'

vi.mock('@/api/order')
vi.mock('@/common/schedule/traces')
vi.mock('@/api/patient', () => ({
  addPatientInfo: vi.fn(),
  getPatientAllInfo: async () => ({ data: { list: [] } }),
}))

shareStorageKeys(sharedKeys)
beforeEach(() => storeSignIn({ token: 't', currentUserId: 'u1', clinicId: 'c1' }))

it('takes a namesake with another birthday for another patient', async () => {
  let lastId = 0
  vi.mocked(addPatientInfo).mockImplementation(async () => ({ data: { id: `p${++lastId}` } }) as Answer<{ id: string }>)
  const child = { name: '李明', gender: 1, birthday: '2016-05-06' }
  const father = { ...child, birthday: '1985-01-02' }
  awaitCase(await makePatient(child), child)
  expect([await makePatient(child), await makePatient(father)]).toEqual(['p1', 'p2'])
})

it('sends refused data again, though the answer to the first try was lost', async () => {
  const lost = new RequestFailed('lost')
  let status: number = STATUS.submitted
  const events: { id: string }[] = []
  vi.mocked(orderBaseInfo).mockImplementation(async () => ({ data: { status } }) as never)
  vi.mocked(eventsOf).mockImplementation(async () => [...events])
  const send = vi.fn(async () => {
    events.push({ id: `sent ${events.length}` })
    vi.mocked(eventsOf).mockRejectedValueOnce(lost)
    throw lost
  })
  const submit = () => sendCase({ orderId: '7' } as OpenCase, { wish: 1, send })
  await expect(submit()).rejects.toBe(lost)

  vi.useFakeTimers({ now: Date.now() + 60_000, toFake: ['Date'] })
  status = STATUS.dataRefused
  await expect(submit()).rejects.toBe(lost)
  expect(send).toHaveBeenCalledTimes(2)
})
