import { describe, expect, it } from 'vitest'
import { popupKey, softTissueAbnormalOptions, TMJAbnormalOptions } from '@/domain/child/childDiagnosis'
import { childCorrectDefault, childCorrectRestartDefault } from '@/domain/child/childRecords'
import { ORDER_KINDS, orderKind, orderKindKey } from '@/domain/order/orderKinds'
import { defaultFormList, preferencesValue } from '@/domain/preferences/dentureDesign'
import { PRODUCTS } from '@/domain/products'
import { fullDentureTeeth } from '@/domain/removable/fullDenture'
import { pages } from '@/pages'

describe('tables that lean on each other', () => {
  it('name only pages that exist', () => {
    const addresses = [
      ...Object.values(PRODUCTS).flatMap(({ wizard, page }) => [wizard, page]),
      ...Object.values(ORDER_KINDS).map(({ backRoute }) => backRoute),
    ]
    expect(addresses.filter((address) => !(address.slice(1).split('?')[0]! in pages))).toEqual([])
  })

  it('list only pages that have been written', () => {
    const files = import.meta.glob('../../src/routes/**/*.vue')
    expect(Object.keys(pages).filter((route) => !(`../../src/routes/${route}.vue` in files))).toEqual([])
  })

  it('read a saved design preference back as it was chosen', () => {
    for (const { key, text, option } of defaultFormList) {
      expect(preferencesValue[key]?.label).toBe(text)
      for (const { id, value } of option) expect(preferencesValue[key]?.options[id]).toBe(value)
    }
  })

  it.each([
    ['TMJAbnormal', TMJAbnormalOptions],
    ['softTissueAbnormal', softTissueAbnormalOptions],
  ] as const)(
    'ask on for exactly the options of %s that have children, into fields of the records',
    (question, options) => {
      const { editValue, ...fields } = popupKey[question]
      const parents = options.filter(({ children }) => children).map(({ type }) => type)
      expect(editValue).toEqual(parents)
      expect(Object.keys(fields).map(Number)).toEqual(parents)
      for (const field of Object.values(fields)) {
        expect(childCorrectDefault).toHaveProperty(field, null)
        expect(childCorrectRestartDefault).toHaveProperty(field, null)
      }
    },
  )
})

it.each([
  [1, 'invisibleOrder'],
  ['2', 'dentureTeeth'],
  [7, 'removeAppliance'],
  [21, 'childAttachPlace'],
  [11, undefined],
  ['', undefined],
])('pays an order of type %j as %s', (type, key) => {
  expect(orderKindKey(type)).toBe(key)
})

it('knows no kind by a name that only looks like one', () => {
  expect(['constructor', '', undefined, 7].map(orderKind)).toEqual([undefined, undefined, undefined, undefined])
})

it.each([
  ['up', 14, [18, 17, 16, 15, 14, 13, 12, 11, 21, 22, 23, 24, 25, 26]],
  ['down', 20, [48, 47, 46, 45, 44, 43, 42, 41, 31, 32, 33, 34, 35, 36, 37, 38]],
  ['up', undefined, []],
  ['left', 14, []],
])('gives the teeth of a full denture: %s, %s', (jaw, count, teeth) => {
  expect(fullDentureTeeth(jaw, count)).toEqual(teeth)
})
