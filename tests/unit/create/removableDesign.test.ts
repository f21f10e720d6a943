import { expect, it } from 'vitest'
import type { DesignGroup, ImageRecord } from '@/domain/records/image'
import { fullDentureShades } from '@/domain/removable/fullDentureGroup'
import { noSupportFits } from '@/domain/removable/supportLimits'
import {
  changeProperty,
  readDesign,
  readStored,
  storeDesign,
  takeReturned,
  writeDesign,
} from '@/routes/createB/removeDenture/component/design'
import { firstGap } from '@/routes/createB/removeDenture/component/gaps'
import { missingDesign } from '@/routes/createB/removeDenture/component/missingData'

const material = { support: { type: '支架', craft: '3' }, artificialTooth: { brand: '甲牌', type: '树脂' } }
const base = { type: '纯钛', specification: '标准', productType: 1 }
const group = (missingWithRepair: number[], abutmentTooth: number[] = []): DesignGroup => ({
  missingWithRepair,
  abutmentTooth,
  missingColor: Object.fromEntries(missingWithRepair.map((tooth) => [tooth, 'A2'])),
  snapringDesign: Object.fromEntries(abutmentTooth.map((tooth) => [tooth, { type: 3 }])),
  material,
})
const upper = group([14, 15], [13, 16])
const lower = group([36], [35, 37])
const compact = (teethColor: string, teethNum?: number): DesignGroup => ({
  ...{ missingWithRepair: [], abutmentTooth: [], teethColor },
  material: { support: base, artificialTooth: { ...material.artificialTooth, teethNum } },
})

it('gives every tooth of a full denture its own shade', () => {
  const record = { orderProperty: 3, upRestoreDesignGroup: [compact('{"A1":7,"A2":7}', 14)] }
  const [written] = writeDesign(record, readStored(record)).upRestoreDesignGroup!
  expect(written.missingWithRepair).toEqual([18, 17, 16, 15, 14, 13, 12, 11, 21, 22, 23, 24, 25, 26])
  expect(written.missingColor).toMatchObject({ 18: 'A1', 12: 'A1', 11: 'A2', 26: 'A2' })
  expect(fullDentureShades(written)).toEqual([...Array(7).fill('A1'), ...Array(7).fill('A2')])
  expect(JSON.parse(JSON.stringify(written))).not.toHaveProperty('teethColor')

  const plain = { orderProperty: 4, downRestoreDesignGroup: [compact('A1', 12)] }
  const [one] = writeDesign(plain, readStored(plain)).downRestoreDesignGroup!
  expect(one.missingWithRepair.slice(-2)).toEqual([33, 34])
  expect(one.missingColor).toMatchObject({ 48: 'A1', 34: 'A1' })
})

it('reads several restorations of a jaw as one', () => {
  const part = (teeth: number[], num: number, tooth: number): DesignGroup => ({
    ...group(teeth),
    image: 'design.png',
    snapringDesign: { type: 4, snapring: { [tooth]: '三臂卡' } } as never,
    material: { ...material, precisionAccessory: [{ id: 1, product: '附件', num, price: 5 }] },
  })
  const [merged, ...others] = readStored({
    upRestoreDesignGroup: [part([14, 15], 1, 13), part([24, 25], 2, 26)],
  }).upRestoreDesignGroup
  expect(others).toEqual([])
  expect(merged).not.toHaveProperty('image')
  expect(merged).toMatchObject({
    missingWithRepair: [14, 15, 24, 25],
    material: { precisionAccessory: [{ id: 1, num: 3 }] },
    snapringDesign: { 13: { type: 4, snapring: '三臂卡' }, 26: { type: 4, snapring: '三臂卡' } },
  })
})

it('saves the chosen jaw alone, and keeps the other one in the form', () => {
  const before = { ...readDesign({ upRestoreDesignGroup: [upper], downRestoreDesignGroup: [lower] }), jawType: 1 }
  const record = writeDesign({ imagePathId: 'photos' }, before)
  expect(record).toMatchObject({
    ...{ imagePathId: 'photos', downRestoreDesignGroup: [], trayRequire: null },
    ...{ allMissingTooth: [14, 15], allAbutmentTooth: [13, 16] },
  })
  const back = takeReturned(before, { ...record, upRestoreDesignGroup: [group([11])] })
  expect(back.upRestoreDesignGroup[0].missingWithRepair).toEqual([11])
  expect(back.downRestoreDesignGroup).toEqual([lower])
  const both = takeReturned({ ...readDesign({}), jawType: 0 }, { upRestoreDesignGroup: [upper] })
  expect(both.jawType, 'designing the first of two jaws').toBe(0)
})

it('keeps a design that is not finished, with the jaws that were chosen', () => {
  const half = { ...readDesign({ upRestoreDesignGroup: [upper] }), jawType: 0 }
  const record = storeDesign({}, half)
  expect(readStored(record)).toEqual(half)
  expect(missingDesign(record).map(({ text }) => text)).toEqual(['下颌修复体设计'])
  const full = storeDesign({}, { ...readDesign({ orderProperty: 3 }), jawType: 2 })
  expect(readStored(full)).toMatchObject({ jawType: 2, downRestoreDesignGroup: [] })
  expect(missingDesign(full).map(({ text }) => text)).toEqual(['下颌修复体设计'])
  const tray = readDesign({ orderProperty: 2, trayRequire: JSON.parse('{"designRequire":1,"modulo":0}') })
  expect(writeDesign({}, tray).trayRequire).toMatchObject({
    material: null,
    handleDesign: null,
    modulo: 0,
    waxRim: null,
  })
})

it('starts anew when something else is ordered', () => {
  const partial = { ...readDesign({ orderProperty: 1, tryOnBracket: true, upRestoreDesignGroup: [upper] }) }
  const full = changeProperty(partial, 3)
  expect(writeDesign({}, full)).toMatchObject({ orderProperty: 4, upRestoreDesignGroup: [], tryOnBracket: true })
  const tray = changeProperty(partial, 2)
  expect(writeDesign({}, tray)).toMatchObject({ orderProperty: 2, tryOnBracket: null, dentureProgramDecision: null })
  expect(writeDesign({}, changeProperty(tray, 0))).toMatchObject({ tryOnBracket: false, dentureProgramDecision: true })
})

const wishes = { designRequire: 1, material: '光固化', handleDesign: 0, modulo: 0, waxRim: null }

it.each<[string | undefined, ImageRecord]>([
  ['请选择修复牙颌', { orderProperty: 0 }],
  ['请完善个性化托盘设计要求', { orderProperty: 2, trayRequire: wishes }],
  ['请完善个性化托盘设计要求', { orderProperty: 2, trayRequire: JSON.parse('{"designRequire":1}') }],
  [undefined, { orderProperty: 2, trayRequire: { ...wishes, waxRim: 0 } }],
  ['请选择上颌修复牙位', { upRestoreDesignGroup: [group([])] }],
  ['请完善下颌修复体', { downRestoreDesignGroup: [{ ...lower, material: undefined }] }],
  ['请完善上颌修复体人工牙材料', { upRestoreDesignGroup: [{ ...upper, material: { support: base } }] }],
  ['请完善上颌修复体卡环设计', { upRestoreDesignGroup: [{ ...upper, snapringDesign: { 13: { type: 3 } } }] }],
  [undefined, { upRestoreDesignGroup: [upper], downRestoreDesignGroup: [lower] }],
  ['请完善全口义齿上颌人工牙数量', { orderProperty: 3, upRestoreDesignGroup: [compact('A2', 14)] }],
])('says "%s" before a design is saved', (text, record) => {
  expect(firstGap(readStored(record))?.text).toBe(text)
})

const answered = { orderProperty: 0, tryOnBracket: false, dentureProgramDecision: true }

it.each<[string[], ImageRecord]>([
  [['订单属性'], {}],
  [['个性化托盘设计要求'], { orderProperty: 2, trayRequire: wishes }],
  [['是否试戴', '设计方案'], { orderProperty: 0, upRestoreDesignGroup: [upper] }],
  [['上颌修复体设计', '下颌修复体设计'], answered],
  [['上颌修复体设计'], { ...answered, upRestoreDesignGroup: [{ ...upper, material: { support: base } }] }],
  [
    [],
    {
      ...answered,
      orderProperty: 3,
      upRestoreDesignGroup: [compact('A2')].map((one) => ({ ...one, missingWithRepair: [11] })),
    },
  ],
  [['上颌修复体设计'], { ...answered, orderProperty: 3, upRestoreDesignGroup: [compact('', 14)] }],
  [
    ['下颌修复体设计'],
    { ...answered, upRestoreDesignGroup: [upper], allMissingTooth: [14, 36], allAbutmentTooth: [13, 35] },
  ],
])('lists %j of a stored design', (texts, record) => {
  expect(missingDesign(record).map(({ text }) => text)).toEqual(texts)
})

it('asks the frameworks how many teeth they replace, apart for designs across the midline', () => {
  const across = { applyLimit: { isMissMidline: true, missToothMinNum: 2, missToothMaxNum: 14 } }
  const aside = { applyLimit: { noMissMidline: true, nomissToothMinNum: 1, nomissToothMaxNum: 3 } }
  expect(noSupportFits([across, aside], [31, 41], [])).toBeUndefined()
  expect(noSupportFits([aside], [34, 35], [33, 36])).toBeUndefined()
  expect(noSupportFits([across, aside], [34, 35, 36, 37], [33])).toBe('修复牙最大数量支持3颗')
  expect(noSupportFits([aside], [34], [43])).toBe('暂无适用的支架材料')
})
