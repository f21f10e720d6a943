import { expect, it } from 'vitest'
import { firstRefusal } from '@/domain/denture/productStep/checks'
import { mayMeanBridge } from '@/domain/denture/productStep/crownReminder'
import { designPlan } from '@/domain/denture/productStep/designPlan'
import { analogChoice } from '@/domain/denture/productStep/implantEdit'
import { totalPrice } from '@/domain/denture/productStep/prices'
import { readProductStep, writeProductStep } from '@/domain/denture/productStep/record'
import { withPostCoreProduct, withProduct, withSystem } from '@/domain/denture/productStep/rows'
import { type OrderProperty, type ProductStep, newProductStep } from '@/domain/denture/productStep/step'
import type { ProductSetting } from '@/domain/records/brand'
import { metal, offer, tap, veneer, zirconia } from './dentureCase'

const shade = 'V29-颈:3M2/切:2M2'

/** Every crown with one product and one shade. */
const filled = (step: ProductStep, product: ProductSetting): ProductStep => ({
  ...step,
  tableData: step.tableData.map((row) => ({
    ...withProduct(row, product),
    positionColor: Object.fromEntries(row.position.split('-').map((tooth) => [tooth, shade])),
  })),
})

const bridge = filled(tap('13 12 11 13~ 12~'), zirconia)

it('writes a bridge on an implant and reads it back, at the price that it was saved with', () => {
  const [row] = bridge.tableData
  const onImplant = tap('12i', bridge)
  const explantData = [{ ...onImplant.explantData[0], implantSystem: 'Q1' }]
  const step = { ...onImplant, explantData, produceRemark: '前牙●后牙', scanRodBrand: '安特' }
  // An implant costs nothing before its system is chosen.
  expect(totalPrice(onImplant, offer)).toBe(totalPrice({ ...onImplant, explantData: [] }, offer) + 8800)
  const porcelain = { ...step, tableData: [{ ...row, porcelainTeeth: ['12', '11'] }] }
  const record = writeProductStep(analogChoice(porcelain, false, offer), offer)
  expect(JSON.parse(record.produceRequirement)).toMatchObject({
    implants: [{ position: '12', edge: '龈下0.5mm', grindCost: 50 }],
    dentures: [
      {
        ...{ position: '13-12-11', count: 3, price: 205, porcelainTeeth: [12, 11], implantTeeth: [12], tryIn: false },
        color: { 13: 'V29-3M2/2M2', 12: 'V29-3M2/2M2', 11: 'V29-3M2/2M2' },
      },
    ],
    subsDeposit: 100,
    markUp: { markUpNum: 2, percentage: 10 },
  })
  expect(record).toMatchObject({ postSubs: false, produceRemark: '前牙•后牙●扫描杆品牌：安特●' })
  expect(JSON.parse(record.dentureInfo)).toEqual({ orderProperty: '种植', dentalIssues: '' })

  const dearer = { ...offer, brand: { ...offer.brand, brandRights: {} }, seriesSettings: [{ ...zirconia, price: 215 }] }
  const opened = readProductStep(record, dearer)
  expect(opened.tableData[0].positionColor).toEqual(row.positionColor)
  expect(opened).toMatchObject({ orderPropertyWeb: '种植', produceRemark: '前牙•后牙', scanRodBrand: '安特' })
  // 3 × 226 and 88 for the implant, 2 × 30 porcelain; 50 for the abutment, 100 deposit.
  expect(totalPrice(opened, dearer)).toBe(97600)
})

it('reads what older records call otherwise', () => {
  const crown = { position: '12-11', texture: '甲', textureType: '冠', color: 'V19-A2', price: 1, hasPorcelain: true }
  const produceRequirement = JSON.stringify({
    dentures: [{ ...crown, needPorcelain: true, specification: '内冠松紧要求：紧' }],
    implants: [{ position: '12', retention: '螺丝固位', price: 300, hasAnalog: true, analog: true }],
    postCore: [{ position: '21', texture: '钛', textureType: '铸造桩', price: 80, count: 1 }],
  })
  const step = readProductStep({ produceRequirement, produceRemark: '前牙●后牙' }, offer)
  expect(step).toMatchObject({
    tableData: [
      { positionColor: { 12: 'V19-A2', 11: 'V19-A2' }, porcelainTeeth: ['12', '11'], specification: '内冠松紧：紧' },
    ],
    explantData: [{ retention: '螺丝固位（工厂粘冠）', analogPrice: 300, grindCost: 50 }],
    postCoreData: [{ hasPorcelain: false, porcelainTeeth: [], porcelainCost: 30, isHandle: false }],
    produceRemark: '前牙●后牙',
  })
})

it('stores an order of post-cores alone, and leaves open what is not answered', () => {
  const step = tap('26 26p 36 36p')
  const [first, second] = step.postCoreData
  const postCoreData = [withPostCoreProduct(first, offer.postCore[0]), withPostCoreProduct(second, offer.postCore[1])]
  const record = writeProductStep({ ...step, postCoreData, postSubs: true }, offer)
  expect(record.postSubs).toBeNull()
  expect(JSON.parse(record.dentureInfo).orderProperty).toBe('种植')
  const { dentures, postCore } = JSON.parse(record.produceRequirement)
  expect([dentures, postCore[0].isHandle, postCore[1].isHandle]).toEqual([[], false, null])
  const opened = readProductStep(record, offer)
  expect([opened.orderPropertyWeb, opened.postCoreData[1].isHandle]).toEqual(['常规', null])
})

it.each<[string, OrderProperty, OrderProperty | undefined, OrderProperty]>([
  ['11', '种植', undefined, '种植'],
  ['11', '常规', '种植', '常规'],
  ['11 11i', '种植', undefined, '种植'],
  // A post-core is stored alike for both.
  ['26 26p', '种植', undefined, '常规'],
  ['26 26p', '种植', '种植', '种植'],
])('reads "%s" of the property %s, which the open case remembers as %s', (taps, orderPropertyWeb, chosen, expected) => {
  const record = writeProductStep({ ...tap(taps), orderPropertyWeb }, offer)
  expect(readProductStep(record, offer, chosen).orderPropertyWeb).toBe(expected)
})

it('lets a try-in follow its crown', () => {
  const record = writeProductStep(
    { ...bridge, tryTableData: [{ ...bridge.tableData[0], tryIn: true, price: 9 }] },
    offer,
  )
  const opened = readProductStep(record, offer)
  expect(tap('21', opened).tryTableData).toMatchObject([{ position: '13-12-11', price: 9, tryIn: true }])
  expect(tap('12 12', opened).tryTableData).toEqual([])
})

it.each([
  [{}, {}, 1, 0],
  [{ 7: 0, 8: 0 }, {}, 0, 1],
  [{ 7: 0, 8: 0 }, { dentureProgramDecision: true, confirmDelivery: 0 }, 1, 0],
])('opens a case with the preferences %o and the record %o', (content, record, direct, confirm) => {
  const step = readProductStep(record, { ...offer, preferenceData: { content } })
  expect([Number(step.dentureProgramDecision), step.confirmDelivery]).toEqual([direct, confirm])
})

it('asks for a plan only where there is one', () => {
  const wish = { ...tap('11'), dentureProgramDecision: false }
  const plans = [
    wish,
    filled(wish, zirconia),
    filled(wish, metal),
    { ...newProductStep(), dentureProgramDecision: false },
  ]
  expect(plans.map(designPlan)).toEqual([false, false, true, false])
})

const implant = { ...withSystem(tap('11 11i').explantData[0], offer.implant[0]), retention: '由设计师决定' }
const onImplant = { ...filled(tap('11 11i'), zirconia), postSubs: true, explantData: [implant] }
const postCore = {
  ...withPostCoreProduct(tap('26 26p').postCoreData[0], offer.postCore[1]),
  positionColor: { 26: shade },
}
const veneers = { ...filled(tap('11'), veneer), orderPropertyWeb: '仅贴面' as const }
const byPhoto = { ...bridge.tableData[0], positionColor: { 13: 'V29-根据比色图确定' } }

it.each<[string, Partial<ProductStep>, string | undefined, string?]>([
  ['nothing', newProductStep(), '请选择牙位', 'dental'],
  ['no implant', { ...bridge, orderPropertyWeb: '种植' }, '当前订单属性为种植，至少需要选择一个种植牙位', 'dental'],
  ['analog', { ...onImplant, postSubs: null }, '请选择替代体提供方式', 'postSubs'],
  [
    'retention before margin',
    { ...onImplant, explantData: [{ ...implant, retention: '', edge: '' }] },
    '11牙位固位方式未选择',
    'explantData-11-retention',
  ],
  [
    'handle',
    { ...tap('26 26p'), postCoreData: [postCore] },
    '桩核26牙位是否需要手柄未选择',
    'postCoreData-26-isHandle',
  ],
  ['product', tap('13 12 13~'), '13-12牙位产品型号未选择', 'tableData-13-12-texture'],
  [
    'two series',
    { ...bridge, tableData: [...bridge.tableData, { ...bridge.tableData[0], position: '21', series: 'V1' }] },
    '同病例不能同时选择【经典版】与【V1】，请重新选择',
    'tableData',
  ],
  ['problem', veneers, '请选择牙齿问题', 'dentalIssues'],
  ['photo of veneers', { ...veneers, dentalIssues: ['氟斑牙'] }, '请上传比色图照片', 'colorimetric'],
  ['photo for a shade', { ...bridge, tableData: [byPhoto] }, '请上传比色图照片', 'colorimetric'],
  ['complete', bridge, undefined],
  ['complete on an implant', onImplant, undefined],
])('finds the first gap: %s', (_, step, text, at) => {
  const refusal = firstRefusal({ ...newProductStep(), ...step })
  expect([refusal?.text, refusal?.at]).toEqual([text, at])
})

it.each([
  ['11 21 22 21~', true],
  ['13 12 13~ 11 21 11~', false],
  ['11 13', false],
])('wonders whether single crowns were meant as a bridge: %s', (taps, expected) => {
  expect(mayMeanBridge(filled(tap(taps), zirconia).tableData)).toBe(expected)
})
