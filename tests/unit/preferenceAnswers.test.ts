import { expect, it } from 'vitest'
import { readAnswers, writeAnswers } from '@/domain/preferences/answers'
import { childData } from '@/domain/preferences/childData'
import { dentureTeethData } from '@/domain/preferences/dentureTeethData'
import { preferData } from '@/domain/preferences/preferData'
import { offerTrayColors, removeApplianceData } from '@/domain/preferences/removeApplianceData'

const items = { 1: preferData, 2: dentureTeethData, 7: removeApplianceData, 8: childData }

/** What is stored after the page has shown an earlier content and saved it unchanged; empty entries are left out. */
function saveAgain(orderType: keyof typeof items, content: Record<string, unknown>) {
  const saved = writeAnswers(items[orderType], readAnswers(items[orderType], orderType, content))
  expect(Object.keys(saved).sort()).toEqual(items[orderType].map(({ key }) => String(key)).sort())
  return Object.fromEntries(Object.entries(saved).filter(([, value]) => value !== ''))
}

it.each([
  // Free texts stay as they are.
  [2, { 9: '1.0' }, { 9: '1.0' }],
  [2, { 9: '{}' }, { 9: '{}' }],
  [1, { 23: '12345678901234567890' }, { 23: '12345678901234567890' }],
  [7, { 1: '0:卡环：两个:一左一右' }, { 1: '0:卡环：两个:一左一右' }],
  // Numbers keep to their bounds.
  [1, { 12: '2:1.5', 13: '2:5' }, { 12: '2:1.5', 13: '2:3' }],
  [1, { 12: '2:-4', 17: '1:0' }, { 12: '2:-1', 17: '1:1' }],
  // A field without its value is no answer, nor is an option that is gone.
  [1, { 17: 1 }, {}],
  [2, { 2: 7, 3: '1', 4: 'null' }, { 3: 1 }],
  [7, { 7: 9 }, {}],
  // An older record is stored anew.
  [2, { '2.1': '[{"id":2,"value":""}]', 9: '请留意咬合' }, { 2: 2, 9: '请留意咬合' }],
  [1, { '15.1': '[{"id":2,"value":4}]', '6.1': '[{"id":1}]' }, { 17: '2:4' }],
  [7, { '1.1': '[{"id":1}]' }, {}],
] as const)('kind %d: %o is saved as %o', (orderType, content, saved) => {
  expect(saveAgain(orderType, content)).toEqual(saved)
})

it('offers the colours that the laboratory has now', () => {
  expect(saveAgain(7, { 7: 8 })).toEqual({ 7: 8 })
  offerTrayColors([
    { id: 8, name: '奶油粉', enable: false },
    { id: 31, name: '天蓝色', enable: true },
  ])
  expect(saveAgain(7, { 7: 8 })).toEqual({})
  expect(saveAgain(7, { 7: 31 })).toEqual({ 7: 31 })
})
