import { afterEach, expect, it, vi } from 'vitest'
import { birthdayAtAge } from '@/domain/patient/birthday'
import { ageReminder } from '@/domain/series/ageRule'
import type { AlignerSeries } from '@/domain/series/alignerSeries'
import { getAge } from '@/utils/time/age'

afterEach(() => vi.useRealTimers())

it.each([
  ['2026-05-06', 30, '', '1996-01-01'],
  ['2026-05-06', 30, '1980-05-06', '1996-05-06'],
  ['2026-05-06', 30, '1980-05-07', '1995-05-07'],
  ['2026-05-06', 30, '1980-12-01', '1995-12-01'],
  ['2026-05-06', 0, '1980-12-01', '2025-12-01'],
  ['2026-05-06', 25, '2000-02-29', '2001-02-28'],
])('on %s somebody of %i, known to be born on %s, is born on %s', (today, age, known, birthday) => {
  vi.setSystemTime(`${today}T12:00:00+08:00`)
  expect(birthdayAtAge(age, known)).toBe(birthday)
  expect(getAge(birthday)).toBe(age)
})

const series = (label: string, age: AlignerSeries['age']): AlignerSeries => ({
  formatId: `${label}_2`,
  label,
  brandId: 2,
  age,
})
const proTip = '{series}：{minAge}到{maxAge}岁，患者{age}岁。{product}{other}'
const grown = series('成人版', { type: 0, minAge: 6, maxAge: 18, proTip })
const all = [
  grown,
  series('TEEN版', { type: 2, downAge: 18 }),
  series('进阶版', { type: 1, upAge: 12 }),
  series('全周期版', {}),
]

it.each([
  [0, 5, '成人版：6到18岁，患者5岁。适用产品：TEEN版'],
  [0, 6, undefined],
  [0, 17, undefined],
  [0, 18, '成人版：6到18岁，患者18岁。适用产品：进阶版'],
  [1, 17, undefined],
  [1, 18, ''],
  [2, 12, undefined],
  [2, 11, ''],
  [3, 1, undefined],
])('series %i for a patient of %i', (index, age, reminder) => {
  expect(ageReminder(all, all[index], age)).toBe(reminder)
})
