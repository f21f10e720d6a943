import { expect, it, vi } from 'vitest'
import { imageDetail } from '@/api/caseCreation'
import { findParcel } from '@/api/patient'
import { findPickUp } from '@/common/order/factory/findPickUp'

vi.mock('@/api/caseCreation')
vi.mock('@/api/patient')

it.each([
  ['has fetched the models of this stage', true, '2020', '2020'],
  ['has fetched those of an earlier stage, while this one has scans', false, '2020', undefined],
  ['is still to come', false, '2999', '2999'],
])('a courier who %s', async (_, postModel, year, told) => {
  vi.mocked(imageDetail).mockResolvedValue({ data: { postModel, expressType: 2 } } as never)
  const parcel = { expressStartTime: `${year}-01-02 09:00:00`, expressEndTime: `${year}-01-02 10:00:00` }
  vi.mocked(findParcel).mockResolvedValue(parcel as never)
  expect((await findPickUp('5', 7))?.start.slice(0, 4)).toBe(told)
})
