import { expect, test } from 'vitest'
import { diffNum, lowestEnd, remainingNum } from '@/domain/production/alignerLimit'
import { type BatchEnd, type NextBatch, batchEnd } from '@/domain/production/batchEnd'
import { planBatch } from '@/domain/production/planBatch'
import { type BatchSteps, productionDetail } from '@/domain/production/productionDetail'

const range = (stepStart: number, stepEnd: number) => ({ stepStart, stepEnd })
const none = range(-1, -1)
const uneven = { active_up: range(1, 30), active_down: range(1, 20) }
const even = { active_up: range(1, 30), active_down: range(1, 30) }
const noOver = { overCorrection_up: none, overCorrection_down: none }

type Numbers = [up: number, down: number, retainerUp: number, retainerDown: number]

test.each<[string, object, BatchSteps, Numbers]>([
  ['both jaws in step', uneven, { begin: 0, end: 15, retainers: true }, [15, 15, 0, 0]],
  ['one jaw done first', uneven, { begin: 16, end: 30, retainers: true }, [15, 5, 0, 2]],
  ['retainers again in a later batch', uneven, { begin: 21, end: 30, retainers: true }, [10, 0, 0, 2]],
  ['no retainers wanted', uneven, { begin: 16, end: 30 }, [15, 5, 0, 0]],
  [
    'one jaw only',
    { active_up: none, active_down: range(1, 20) },
    { begin: 0, end: 20, retainers: true },
    [0, 20, 4, 0],
  ],
  ['soft and hard aligners', even, { begin: 1, end: 10, series: '极光版' }, [20, 20, 0, 0]],
  ['the upper jaw of both', uneven, { begin: 16, end: 30, retainers: true, stlPosition: 2 }, [15, 0, 0, 0]],
  ['a device', { ...even, ...noOver, Device1: {} }, { begin: 0, end: 10, device: false }, [16, 16, 0, 0]],
  [
    'a device, nothing told of over-correction',
    { ...even, Device1: {} },
    { begin: 0, end: 10, device: false },
    [22, 22, 0, 0],
  ],
  ['after the steps of the device', { ...even, Device1: {} }, { begin: 7, end: 20, device: false }, [14, 14, 0, 0]],
  [
    'over-correction that follows at once',
    { ...uneven, overCorrection_up: range(31, 33), overCorrection_down: range(21, 26) },
    { begin: 16, end: 40, retainers: true },
    [18, 11, 0, 2],
  ],
  [
    'over-correction after a gap',
    { ...uneven, overCorrection_up: range(31, 33), overCorrection_down: range(31, 33) },
    { begin: 16, end: 40, retainers: true },
    [18, 8, 0, 3],
  ],
])('a batch holds the pieces of its steps: %s', (_, plan, batch, numbers) => {
  const { activeUpNum, activeDownNum, retainerUpNum, retainerDownNum } = productionDetail(
    JSON.stringify(plan),
    batch,
  ).content
  expect([activeUpNum, activeDownNum, retainerUpNum, retainerDownNum]).toEqual(numbers)
})

test('a batch tells its steps jaw by jaw', () => {
  const templates = { template_up: { templateDatas: [0, 10, 20] }, template_down: { templateDatas: [] } }
  const plan = { ...uneven, ...templates }
  expect(productionDetail(plan, { begin: 0, end: 15 })).toMatchObject({ templateUp: '0,10', templateTotal: 2 })
  expect(productionDetail(plan, { begin: 21, end: 30, retainers: true, series: '极光版' })).toMatchObject({
    ...{ activeUp: range(21, 30), activeDown: {}, applianceTotal: 10, activeUpA: range(21, 30), applianceTotalA: 10 },
    ...{ retainerUp: '', retainerDown: '20', retainerTotal: 2 },
  })
  expect(productionDetail(undefined, { begin: 0, end: 5 }).content.activeUpNum).toBe(0)
})

const proposed = { maxStep: 20, endStepReset: true }
test.each<[string, Omit<NextBatch, 'programId'>, boolean, BatchEnd]>([
  ['the first', { ...proposed, beginStep: 0, totalStep: 40 }, true, { min: 5, end: 20, max: 40 }],
  ['a later one', { ...proposed, beginStep: 20, totalStep: 60 }, true, { min: 24, end: 39, max: 60 }],
  ['a short plan', { ...proposed, beginStep: 0, totalStep: 3 }, true, { min: 3, end: 3, max: 3 }],
  ['no small rest', { ...proposed, beginStep: 20, totalStep: 42 }, true, { min: 24, end: 42, max: 42 }],
  ['a rest by instalments', { ...proposed, beginStep: 20, totalStep: 42 }, false, { min: 24, end: 39, max: 42 }],
  ['as saved', { maxStep: 20, beginStep: 0, totalStep: 22, endStep: 10 }, true, { min: 5, end: 10, max: 22 }],
  ['all at once', { ...proposed, produceWay: 1, totalStep: 40 }, true, { min: 0, end: 36, max: 40 }],
])('where a batch can end: %s', (_, next, isPaidWhole, expected) => {
  expect(batchEnd(next, isPaidWhole, 36)).toEqual(expected)
})

test('aligners beyond the limit of a series are counted', () => {
  const limit = { applianceType: 1, applianceNum: 40 }
  expect([10, 12].map((aligners) => diffNum(aligners, limit, 30))).toEqual([0, 2])
  expect(diffNum(12, limit, 50)).toBe(12)
  expect(diffNum(12, { applianceNum: 40 }, 50)).toBe(0)
})

test('a discount needs a batch that costs more', () => {
  const ends = { min: 5, max: 20, end: 20 }
  const charges = { remaining: remainingNum({ applianceNum: 20 }, 0), activePrice: 10_000, fixed: 0, discount: 25_000 }
  const alignersTo = (end: number) => end * 2
  expect(lowestEnd(ends, alignersTo, charges)).toBe(12)
  expect(lowestEnd(ends, alignersTo, { ...charges, discount: 0 })).toBe(5)
  expect(lowestEnd(ends, alignersTo, { ...charges, discount: 900_000 })).toBe(5)
})

test('what was saved with a plan goes before what can be made next', () => {
  const record = { payFlag: 1, programInfo: { totalSteps: 40, maxStep: 20 }, device: false }
  const placement = { beginStep: 20, totalStep: 38, remark: 'of another batch', device: true }
  expect(planBatch(record, 1)).toMatchObject({ beginStep: 6, alreadyStep: 6, totalStep: 40, endStepReset: true })
  expect(planBatch(record, 1, placement)).toMatchObject({
    beginStep: 20,
    totalStep: 38,
    remark: undefined,
    device: true,
  })
  const produceInfo = JSON.stringify({ begin: 0, end: 12, remark: 'soon' })
  const saved = planBatch({ ...record, produceInfo }, 1)
  expect(saved).toMatchObject({ beginStep: 0, endStep: 12, remark: 'soon' })
  expect(saved.endStepReset).toBeUndefined()
})
