import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { setStorage } from '@/host'
import { isLicenseExpired } from '@/domain/licence'
import { ageNum } from '@/utils/time/age'
import { getColor } from '@/domain/order/warrantyBadge'
import { formatShiningAge, getAge } from '@/utils/time/age'
import * as dates from '@/utils/time/dates'

const zone = process.env.TZ

/** Friday morning in Shanghai; still Thursday in New York. */
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-05-03T09:00:00+08:00') })
})

afterEach(() => {
  vi.useRealTimers()
  process.env.TZ = zone
})

// The laboratory's day counts, wherever the phone is.
describe.each(['Asia/Shanghai', 'America/New_York'])('on a phone in %s', (phoneZone) => {
  beforeEach(() => {
    process.env.TZ = phoneZone
  })

  it.each([
    ['2000-01-02', 'yyyy-MM-dd', '2000-01-02'],
    ['2000-01-02', 'yyyy-M-d', '2000-1-2'],
    ['2000/1/2 3:04:05', 'yy年M月d日 HH:m:s 周w', '00年1月2日 03:4:5 周日'],
    ['2000-01-02 03:04:05', undefined, '2000-01-02 03:04:05'],
    // Shanghai had summer time then.
    [Date.parse('1988-07-01T00:00:00+09:00'), 'yyyy-MM-dd', '1988-07-01'],
    [new Date('2024-05-03T16:30:00Z'), 'yyyy-MM-dd', '2024-05-04'],
    ['2024-05-03T16:30:00.000+00:00', 'yyyy-MM-dd HH', '2024-05-04 00'],
    ['', undefined, ''],
    [null, undefined, ''],
    ['soon', undefined, ''],
  ])('writes %s as %s', (value, pattern, text) => {
    expect(dates.formatDate(value, pattern)).toBe(text)
  })

  it.each([
    ['1994-05-03', 30],
    ['1994-05-04', 29],
    ['1994/04/30', 30],
    ['2024-05-01 10:00:00', 0],
    ['', '-'],
  ])('counts the years since %s: %s', (birth, age) => {
    expect(getAge(birth)).toBe(age)
  })

  it('offers seven days, the first three by name', () => {
    const days = dates.getWeekTime()
    expect(days).toHaveLength(7)
    expect(days.slice(0, 4)).toEqual([
      '2024-05-03（今天）',
      '2024-05-04（明天）',
      '2024-05-05（后天）',
      '2024-05-06（星期一）',
    ])
    expect(dates.getTimeSuffix('2024-05-12')).toBe('（星期天）')
  })

  it('lets a licence run to the end of its last day', () => {
    setStorage('clinicId', '7')
    const expired = (licenceExpDate?: string | number) => isLicenseExpired([{ clinicId: 7, licenceExpDate }])
    expect([20240502, '20240503', 20240504, undefined].map(expired)).toEqual([true, false, false, true])
    expect(isLicenseExpired([{ clinicId: 8, licenceExpDate: 20990101 }])).toBe(true)
    expect(isLicenseExpired([])).toBe(false)
  })
})

it.each([
  ['1994-05-04', 29],
  [Date.parse('1994-05-04T00:00:00+08:00'), 29],
  [12, 12],
  ['12', 12],
  ['12岁', 12],
  ['012Y', 12],
  ['', undefined],
  ['6M', undefined],
  ['3个月', undefined],
])('reads the age %s of a scanner order as %s', (value, age) => {
  expect(formatShiningAge(value)).toBe(age)
})

it.each([
  [() => ageNum('1994-05-03'), '30岁'],
  [() => ageNum('2023-05-04'), ''],
  [() => ageNum('2030-01-01'), ''],
  [() => ageNum(''), ''],
  [() => dates.dayFormart(''), '-'],
  [() => dates.dayFormart('2024-05-03 10:20:30'), '2024-05-03'],
  [() => dates.addDate('2024-02-28 10:00:00', 2), '2024-03-01 10:00:00'],
  [() => dates.addDate('2024-02-28'), '2024-02-28 00:00:00'],
  [() => dates.addDate(''), ''],
  [() => dates.simplifytime('2024-05-03 10:20:30'), '2024-05-03 10:20'],
  [() => dates.simplifytime(''), undefined],
  [() => dates.formatExpressTime('2024-05-04 09:00:00', '2024-05-04 10:00:00'), '2024-05-04（明天） 09:00-10:00'],
])('%s gives %s', (call, expected) => {
  expect(call()).toBe(expected)
})

it.each([
  ['2023-05-13 09:00:00', '2024-05-13 09:00:00', '', '', '临期'],
  ['2024-01-01', '2024-12-31', '', '', '正常'],
  ['2023-05-02', '2024-05-02 23:59:59', '', '', '结束'],
  ['2024-05-01', '2024-05-03', '', '', '正常'],
  ['2024-01-01', '2024-12-31', '2024-03-01', '', '已暂停'],
  ['2024-01-01', '2024-12-31', '2024-03-01', '2024-04-01', '正常'],
  ['', '2024-12-31', '2024-03-01', '', '结束'],
])('warranty from %s to %s, paused %s to %s: %s', (start, end, pause, pauseEnd, isOverdue) => {
  expect(getColor(start, end, pause, pauseEnd)).toMatchObject({ isOverdue })
})
