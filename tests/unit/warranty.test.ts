import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { warrantyPeriod } from '@/common/order/warranty/warranty'
import { rowsOf } from '@/common/order/warranty/warrantyPicture'
import type { ScheduleView } from '@/common/schedule/section'
import { PRODUCT } from '@/domain/products'
import { loadWarranty } from '@/routes/order/detail/warranty'

vi.mock('@/api/home', () => ({
  dentureorderwarranty: async () => ({ data: { securityCode: 'W1', warrantyEndTime: '2029-05-06 10:30:00' } }),
}))
vi.mock('@/api/stage', () => ({ getWarrantyInfo: async () => ({ data: {} }) }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it.each([
  ['2024-01-01 08:00', '2024-01-01 15:00:00', 366, 0],
  ['2024-12-31 23:50', '2024-01-01 15:00:00', 1, 99.7],
  ['2025-01-01 00:10', '2024-01-01 15:00:00', 0, 100],
  ['2024-06-01 08:00', undefined, 0, 100],
])('at %s a warranty from %s until the last day of 2024 has %i days left', (now, warrantyTime, left, over) => {
  vi.setSystemTime(new Date(`${now.replace(' ', 'T')}:00+08:00`))
  const period = warrantyPeriod({ warrantyTime, warrantyEndTime: '2024-12-31 00:00:00' })
  expect(period.left).toBe(left)
  expect(period.over).toBeCloseTo(over, 1)
})

it.each([
  ['丙门诊', 2, ['丙门诊']],
  ['丙门诊口腔科', 1, ['丙门诊…']],
  ['丙门诊口腔科', 2, ['丙门诊口', '腔科']],
  ['丙门诊口腔科示范中心', 2, ['丙门诊口', '腔科示…']],
])('writes "%s" in %i rows', (text, rows, expected) => {
  expect(rowsOf(text, 4, rows, (part) => part.length)).toEqual(expected)
})

it.each(['', '2028-01-01 00:00:00'])(
  "a denture's warranty tells its end itself, its order %o",
  async (warrantyEndTime) => {
    const order = { orderId: 'D1', warrantyEndTime }
    const view = { orderType: PRODUCT.denture, order, page: { isShown: () => true } } as ScheduleView
    expect(await loadWarranty(view)).toMatchObject({ securityCode: 'W1', warrantyEndTime: '2029-05-06 10:30:00' })
  },
)

it("a removable denture's order may tell how long it is served, though it has no card yet", async () => {
  const order = { orderId: 'R1', warrantyEndTime: '2028-01-01 00:00:00' }
  const view = { orderType: PRODUCT.removable, order, page: { isShown: () => true } } as ScheduleView
  expect(await loadWarranty(view)).toBeUndefined()
})
