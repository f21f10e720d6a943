import { afterEach, expect, it, vi } from 'vitest'
import { levelProgress } from '@/routes/components/manageMent/progress'
import { heldRights, howToGet } from '@/routes/components/manageMent/rights'
import { isServiceTime } from '@/routes/pages/account/serviceHours'
import { vipPrompt } from '@/routes/pages/account/vipPrompt'

const levels = [
  { levelName: '甲', threshold: 0 },
  { levelName: '乙', threshold: 1000 },
  { levelName: '丙', threshold: 3000 },
]

it.each([
  [0, '0/1000 还需消费1000.00元次月可得乙'],
  [999.9, '999.9/1000 还需消费0.10元次月可得乙'],
  [1000, '恭喜次月可得乙'],
  [2000, '恭喜次月可得乙'],
  [2500, '2500/3000 还需消费500.00元次月可得丙'],
  [3000, '恭喜次月可得丙'],
])('says of a spending of %d: %s', (paid, text) => {
  expect(vipPrompt(levels, paid)).toBe(text)
})

it('says something right with one level, with none, and below the lowest', () => {
  expect([vipPrompt(levels.slice(0, 1), 5), vipPrompt([], 5)]).toEqual(['恭喜次月可得甲', ''])
  expect(vipPrompt(levels.slice(1), 500)).toBe('500/1000 还需消费500.00元次月可得乙')
})

it.each([
  [0, '甲乙', 0, undefined],
  [1000, '乙丙', 0, '乙'],
  [2000, '乙丙', 50, '乙'],
  [9000, '乙丙', 100, '丙'],
])('places a spending of %d between %s at %d %%', (paid, ends, percent, next) => {
  const { from, to, nextMonth, ...progress } = levelProgress(levels, paid)!
  expect([from.levelName + to.levelName, progress.percent, nextMonth?.levelName]).toEqual([ends, percent, next])
})

it('tells how a level is reached, and what it grants', () => {
  expect(levels.map((_, place) => howToGet(levels, place))).toEqual([
    '注册后获得',
    '前3个月消费1000 ≤ 金额 ＜ 3000',
    '前3个月消费金额 ≥ 3000',
  ])
  const granted = { integrationTimes: 1, urgentProgram: 0, couponName: '', rebate: 0.07, pelidorVip: '90' }
  expect(heldRights(granted).map(({ text }) => text)).toEqual(['岚枭会员：90天', '返点：7%'])
})

afterEach(() => void vi.useRealTimers())
it.each([
  ['09:00:30', false],
  ['09:01:00', true],
  ['19:59:59', true],
  ['20:00:00', false],
])('at %s the service line is open: %s', (time, isOpen) => {
  vi.useFakeTimers({ now: new Date(`2026-03-10T${time}+08:00`) })
  expect(isServiceTime('09:00', '20:00')).toBe(isOpen)
})
