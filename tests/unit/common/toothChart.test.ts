import { expect, it } from 'vitest'
import { newToothChart } from '@/domain/teeth/toothChart'

it('labels every tooth in all notations and starts it with its marks', () => {
  const teeth = new Map(
    newToothChart()
      .flat()
      .map((tooth) => [tooth.fdi, tooth]),
  )
  expect(teeth.size).toBe(52)
  const label = (fdi: string) => [teeth.get(fdi)!.ADA, teeth.get(fdi)!.PALMER, teeth.get(fdi)!.fdiSin]
  expect([['55', '65', '75', '85', '64'].map(label), ['18', '28', '38', '48', '36'].map(label)]).toEqual([
    [
      ['A', 'E', undefined],
      ['J', 'E', undefined],
      ['K', 'E', undefined],
      ['T', 'E', undefined],
      ['I', 'D', undefined],
    ],
    [
      ['1', '18', '8'],
      ['16', '28', '8'],
      ['17', '38', '8'],
      ['32', '48', '8'],
      ['19', '36', '6'],
    ],
  ])
  expect(['51', '38', '37'].map((fdi) => teeth.get(fdi)!.missingTooth)).toEqual([true, true, false])
  expect(['18', '21', '48', '41', '31', '38'].map((fdi) => teeth.get(fdi)!.class)).toEqual([
    'teeth-left-top-8',
    'teeth-right-top-1',
    'teeth-left-bottom-1',
    'teeth-left-bottom-8',
    'teeth-right-bottom-8',
    'teeth-right-bottom-1',
  ])
  expect(['18', '11', '41', '28', '38'].map((fdi) => teeth.get(fdi)!.dentureInfo!.conjoinedFdi[1])).toEqual([
    '17',
    '21',
    '31',
    '27',
    '37',
  ])
})
