import { expect, it } from 'vitest'
import { formatPrefer, getSpecificationFormat, isNumericKeys } from '@/domain/preferences/preferFormat'

/** An older answer: the ids of its chosen options. */
const chose = (...ids: number[]) => JSON.stringify(ids.map((id) => ({ id, value: '' })))

it('tells numbered preferences from older ones', () => {
  expect([{ 2: '1', 10: '0', scanRod: 'x' }, {}].map((answers) => isNumericKeys(answers))).toEqual([true, true])
  expect([{ 2.1: '1' }, undefined, ''].map((answers) => isNumericKeys(answers))).toEqual([false, false, false])
})

it.each([
  [7, { 1: chose(1) }, {}],
  [
    2,
    { 9: '请留意咬合', '3.1': '[{"id":1,"value":0}]', 4: '', 5: '[]', scanRod: chose(1) },
    { 9: '请留意咬合', 3: '1:0' },
  ],
  [8, { 1: chose(2, 3), 2: 'broken' }, { 1: '2' }],
  // Aligners
  [1, { 5: chose(3), 19: chose(1), 21: '备注' }, { 7: '3', 23: '备注' }],
  [1, { 2: chose(2) }, { 3: '1' }],
  [1, { 3: chose(0), 4: chose(0) }, { 4: '2' }],
  [1, { 4: chose(0) }, { 4: '1' }],
  [1, { 3: chose(0), 4: chose(1) }, { 4: '2' }],
  [1, { 3: chose(1), 4: chose(1) }, { 4: '2' }],
  [1, { 12: chose(0) }, { 16: '0' }],
  [1, { 12: chose(1), 14: chose(0) }, { 15: '0' }],
  [1, { 14: chose(0, 2) }, { 15: '1' }],
  [1, { 14: chose(1, 2) }, { 15: '0' }],
  [1, { 17: chose(0), 18: chose(1) }, { 19: '1' }],
  [1, { 17: chose(0, 1), 18: chose(1) }, { 19: '3' }],
  [1, { 17: chose(2), 18: chose(0) }, { 19: '2' }],
  [1, { '18.1': chose(1), '17.1': chose(0) }, { 19: '1' }],
])('kind %d: turns %o into %o', (kind, older, numbered) => {
  expect(formatPrefer(kind, older)).toEqual(numbered)
})

it.each([
  [
    { 2: '1', 3: 0, 5: '2', 4: '1', 10: '1:5' },
    '咬合关系：正常 0.3mm；邻接关系：点接触；内冠松紧：紧 0.01mm；缺牙区：卫生桥；黑三角：部分关闭；',
  ],
  [{ '2.1': chose(0), 3: '' }, '咬合关系：松 0.5mm；'],
  [{ 2: '7' }, ''],
  [undefined, ''],
])('specifies crowns by %o: %s', (content, text) => {
  expect(getSpecificationFormat({ content })).toBe(text)
})
