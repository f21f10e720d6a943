import { expect, test } from 'vitest'
import type { BracketModel } from '@/api/bracket'
import { customBracketCharges, guidePrice } from '@/domain/bracketGuidePrice'
import { serves } from '@/routes/create/bracketGuide/component/guideForm'

const standards = { fence: { fixed: { full: 300, half: 200 }, floated: { full: 500 } } }

test.each([
  ['a-1', 1, standards, 130_000],
  ['a-1', 2, standards, 120_000],
  ['a-2', 1, standards, 150_000],
  ['a-2', 3, standards, 100_000],
  ['c', 1, standards, 100_000],
  ['a-1', 1, undefined, 100_000],
])('a guide of style %s for jaws %i', (attrType, corrDental, prices, expected) => {
  const design = { orderProperty: JSON.stringify({ attrType }), bracketInfo: '{"price":1000}', corrDental }
  expect(guidePrice(design, prices)).toBe(expected)
})

test('a guide without brackets from stock has no model of them', () => {
  const model: BracketModel = { id: 1, groupName: 'M托槽', price: 1000, attrType: 'a-1,a-2' }
  const styles = ['a-1', 'a-2', '1', '2'].map((attrType) => ({ attrType, attrName: '' }))
  expect(styles.map((style) => serves(model, style))).toEqual([true, true, false, false])
})

test('brackets that are made for the case are charged by section', () => {
  const plate = { name: '加厚底板', price: 30, id: 1 }
  const made = {
    bracketType: { name: '舌侧托槽', price: 88.5, num: 2 },
    toothBasePlateForms: [{ id: 2, name: '标准底板', price: 0, position: '21' }, { ...plate, position: '11' }, plate],
    slotType: { name: '0.018', price: 10, num: 2 },
    archwireMaterials: { price: 15, num: 0 },
  }
  const sections = (charged: object) =>
    customBracketCharges(JSON.stringify(charged)).map(({ title, total }) => [title, total])
  expect(sections(made)).toEqual([
    ['托槽收费', 17_700],
    ['底板收费', 3_000],
    ['槽沟收费', 2_000],
  ])
  expect(sections({ ...made, bracketType: { ...made.bracketType, name: '金属托槽' } })).toHaveLength(2)
  expect(customBracketCharges('{')).toEqual([])
})
