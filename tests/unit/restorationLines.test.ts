import { expect, it } from 'vitest'
import { type Restoration, restorationLines, tryResultLines } from '@/domain/removable/restorationLines'
import { trayText } from '@/domain/removable/trayText'

const lower = { missingToothPosition: [36, 37], baseToothPosition: [35] }
const upper = { missingToothPosition: [14], baseToothPosition: [] }

it.each<[string, Restoration[], string | undefined, string[]]>([
  [
    'partial dentures, each jaw counted by itself',
    [lower, upper, { ...upper, missingToothPosition: ['24', '25'], jawType: 1 }],
    '0',
    ['上颌-修复体1：修复牙位:14', '上颌-修复体2：修复牙位:24、25', '下颌-修复体1：修复牙位:36、37 / 基牙:35'],
  ],
  ['an order of full dentures', [lower, { jawType: 1 }, {}], '3', ['全口义齿-下颌', '全口义齿-上颌', '全口义齿-下颌']],
  [
    'a full denture among others',
    [upper, { ...lower, teethColor: 'A2' }, { ...upper, material: { support: { productType: 1 } } }],
    undefined,
    ['全口义齿-下颌', '全口义齿-上颌', '上颌-修复体1：修复牙位:14'],
  ],
  ['one without positions', [{}], '1', ['上颌-修复体1：修复牙位:']],
])('names the restorations of %s', (_, restorations, orderAttr, lines) => {
  expect(restorationLines(restorations, orderAttr)).toEqual(lines)
})

it('tells how a try-in went', () => {
  const tried = [
    { ...upper, isQualified: false },
    { jawType: 1, isQualified: true },
  ]
  expect(tryResultLines(JSON.stringify(tried))).toEqual(['全口义齿-上颌：合格', '上颌-修复体1：不合格'])
  expect([tryResultLines(), tryResultLines('{')]).toEqual([[], []])
})

it.each([
  [
    { designRequire: true, matName: '光固化', handleDesign: 0, modulo: 1, waxRim: 0 },
    '光固化/不加手柄/硅橡胶取模/不需要蜡堤',
  ],
  [{ designRequire: 0, matName: '光固化' }, '无设计要求'],
  [undefined, '无设计要求'],
])('tells of the tray %o: %s', (tray, text) => {
  expect(trayText(tray)).toBe(text)
})
