import { beforeEach, expect, it, vi } from 'vitest'
import { shareStorageKeys } from '@/host'
import { orderBaseInfo } from '@/api/order'
import { addPatientInfo } from '@/api/patient'
import { type Answer, RequestFailed } from '@/api/requst'
import { getStages, orderDetail } from '@/api/stage'
import { awaitCase, makePatient } from '@/common/patient/makePatient'
import { sendCase, sendData } from '@/common/wizard/sendCase'
import type { OpenCase } from '@/common/wizard/useOpenCase'
import { STATUS } from '@/domain/order/orderStatus'
import { sharedKeys } from '@/storageKeys'
import { storeSignIn } from '@/utils/session'

vi.mock('@/api/order')
vi.mock('@/api/stage')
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

/** What the laboratory knows of an order's stages; the newest tells how the whole order stands. */
function stagesWith(...stages: number[][]) {
  const current = () => stages.at(-1)!.at(-1)
  vi.mocked(orderBaseInfo).mockImplementation(async () => ({ data: { status: current() } }) as never)
  vi.mocked(getStages).mockImplementation(async () => ({ data: stages.map((_, id) => ({ id, name: '' })) }) as never)
  vi.mocked(orderDetail).mockImplementation(async ({ stageId }) => {
    const events = stages[Number(stageId)].map((status, at) => ({ status, createTime: String(at) }))
    return { data: { ...events.at(-1), states: events.slice(0, -1) } } as never
  })
  return stages
}

const lost = new RequestFailed('lost')
const refused = new RequestFailed('refused', 500)
const later = () => vi.useFakeTimers({ now: Date.now() + 60_000, toFake: ['Date'] })

it.each([{}, { status: STATUS.incomplete }])('sends a new case whose stages nobody knows yet', async (order) => {
  vi.mocked(orderBaseInfo).mockResolvedValue({ data: order } as never)
  vi.mocked(getStages).mockRejectedValue(refused)
  const answer = { data: {} } as Answer
  expect(await sendCase({ orderId: '5' } as OpenCase, { wish: 1, send: async () => answer })).toBe(answer)
})

it('knows a full-cycle case by its plan, which is not listed among its stages, where the answer was lost', async () => {
  const [events] = stagesWith([STATUS.incomplete])
  vi.mocked(getStages).mockResolvedValue({ data: [] } as never)
  vi.mocked(orderBaseInfo).mockImplementation(
    async () => ({ data: { fullCycle: true, stageId: 0, status: events.at(-1) } }) as never,
  )
  async function send(): Promise<Answer> {
    events.push(STATUS.submitted)
    throw lost
  }
  const { data } = await sendCase({ orderId: '6' } as OpenCase, { wish: 1, send })
  expect(data).toMatchObject({ status: STATUS.submitted })
})

it('sends refused data again, though the answer to the first try was lost', async () => {
  const [events] = stagesWith([STATUS.incomplete])
  const send = vi.fn(async () => {
    events.push(STATUS.submitted)
    vi.mocked(orderBaseInfo).mockRejectedValueOnce(lost)
    throw lost
  })
  const submit = () => sendCase({ orderId: '7' } as OpenCase, { wish: 1, send })
  await expect(submit()).rejects.toBe(lost)

  later()
  events.push(STATUS.dataRefused)
  await expect(submit()).rejects.toBe(lost)
  expect(send).toHaveBeenCalledTimes(2)
})

it('sends a rework anew whose first try arrived, and was cancelled since', async () => {
  const stages = stagesWith([STATUS.submitted])
  const send = vi.fn(async () => {
    stages.push([STATUS.submitted])
    if (stages.length > 2) return { data: {} } as Answer
    vi.mocked(orderBaseInfo).mockRejectedValueOnce(lost)
    throw lost
  })
  const submit = () => sendCase({ orderId: '8' } as OpenCase, { wish: 1, send })
  await expect(submit()).rejects.toBe(lost)

  later()
  stages[1].push(STATUS.cancelled)
  await submit()
  expect(send).toHaveBeenCalledTimes(2)
})

it.each([
  ['lost', lost],
  ['refused', refused],
])('takes no other treatment that moves on for data that were %s', async (name, fault) => {
  const [, other] = stagesWith([STATUS.submitted, STATUS.dataRefused], [STATUS.incomplete])
  const send = vi.fn(async () => {
    other.push(STATUS.submitted)
    throw fault
  })
  const openCase = { orderId: name, order: { status: STATUS.incomplete } } as OpenCase
  const submit = () => sendData(openCase, { stageId: '0', wish: 1, send })
  await expect(submit()).rejects.toBe(fault)
  later()
  await expect(submit()).rejects.toBe(fault)
  expect(send).toHaveBeenCalledTimes(2)
})
