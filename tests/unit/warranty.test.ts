import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { warrantyPeriod } from '@/common/order/warranty/warranty'
import { rowsOf } from '@/common/order/warranty/warrantyPicture'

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
