import { describe, expect, it } from 'vitest'
import type { CompletionRecord } from '@/domain/aligner/completion'
import { missingAnswers } from '@/routes/create/invisiblePages/overTreat/missingAnswers'
import { possibleStep } from '@/routes/create/invisiblePages/overTreat/useRetainerSteps'

const answered = { completeDate: '2026-05-06', correctSituation: 0, customRetainer: 0 }
const retainer = { ...answered, customRetainer: 1, addressId: 1, retainerProdRequire: 0 }
const model = { ...retainer, retainerProdRequire: 2 }
const files = (photoName: string) => [{ photoName, url: `model/${photoName}`, version: '1' }]
const pickUp = { postModel: true, expressType: 1, expressStartTime: '2999-01-01 09:00:00' }

describe('what the end of a treatment still lacks', () => {
  it.each<[string, CompletionRecord, string[]]>([
    ['nothing saved', {}, ['矫治完成日期', '矫治完成情况', '定制保持器']],
    ['no retainer', answered, []],
    ['another outcome without a word', { ...answered, correctSituation: 3 }, ['矫治完成情况']],
    [
      'a retainer without its details',
      { ...answered, customRetainer: 1 },
      ['收货地址', '保持器制作要求', '保持器生产步数'],
    ],
    ['a jaw without steps', { ...retainer, produceSteps: { upSteps: 30, downSteps: 0 } }, []],
    ['one step', { ...retainer, produceSteps: { upSteps: 30, downSteps: '' } }, ['保持器生产步数']],
    ['no new model', model, ['模型']],
    ['an archive of models', { ...model, imageInfoList: files('modelZip') }, []],
    ['a scan of one jaw', { ...model, imageInfoList: files('fileMaxilla') }, []],
    // The address of the retainer says nothing of where the models are.
    ['a pick-up from nowhere', { ...model, ...pickUp, expressEndTime: '2999-01-01 10:00:00' }, ['模型']],
    ['a pick-up', { ...model, ...pickUp, expressEndTime: '2999-01-01 10:00:00', pickAddressId: 2 }, []],
    [
      'a pick-up that has passed',
      { ...model, ...pickUp, expressEndTime: '2020-01-01 10:00:00', pickAddressId: 2 },
      ['模型'],
    ],
  ])('%s', (_, record, items) => {
    expect(missingAnswers(record).map(({ item }) => item)).toEqual(items)
  })
})

it.each([
  ['40步', 35, 30],
  ['40步', 20, 21],
  ['40步', 25, 25],
  ['40步', '', 30],
  ['28步', '', 28],
  ['28步', 29, 28],
] as const)('of a plan of %s, made from 21 to 30, step "%s" becomes %i', (total, typed, step) => {
  const made = { totalSteps: { upSteps: total, downSteps: '无' }, upperAlreadySteps: { minStep: 21, maxStep: 30 } }
  expect(possibleStep(made, 'upSteps', typed)).toBe(step)
})
