import { expect, it } from 'vitest'
import { settleImplant, toggleImplant, withSystem } from '@/domain/denture/processingOrder/implants'
import { missingProducts, orderRefusal, productGaps } from '@/domain/denture/processingOrder/missing'
import { newCrown, newImplant, newImplantChild, newPostCore } from '@/domain/denture/processingOrder/newRows'
import { materialsOf, offeredProducts } from '@/domain/denture/processingOrder/offered'
import { knownShades, withTeethOf } from '@/domain/denture/processingOrder/placed'
import { productPrices, totalPrice } from '@/domain/denture/processingOrder/prices'
import { withProducts } from '@/domain/denture/processingOrder/record'
import { type OrderedCrown, type OrderedProduct, namesOf } from '@/domain/denture/processingOrder/rows'
import { isMadeFor, openSeries } from '@/domain/denture/processingOrder/series'
import { readRows, writeRows } from '@/domain/denture/processingOrder/stored'
import { readRequirement } from '@/domain/denture/requirement'
import { unitPrice } from '@/domain/denture/unitPrice'
import type { BrandProducts, CrownProduct } from '@/domain/records/brand'
import type { DentureRequirement } from '@/domain/records/requirement'
import { dentureTotal } from '../../backend/core/dentureRequirement'
import type { Stage } from '../../backend/core/orders'

const crown = (id: number, products: string, more: Partial<CrownProduct> = {}): CrownProduct => ({
  ...{ id, products, texture: '高透', series: '甲', price: 500, enable: true, enableType: [1] },
  ...more,
})
const offer: BrandProducts = {
  ...{ brandId: 5, grindCost: 50, porcelainCost: 30, subsDeposit: 100 },
  standards: [
    crown(1, '全瓷冠', { enableType: [1, 2], implantAddPrice: 50, hasPorcelain: true }),
    crown(2, '种植冠', { texture: '纤维', enableType: [2], implantAddPrice: 200 }),
    crown(3, '贴面', { series: '乙' }),
    crown(4, '停产冠', { enable: false }),
  ],
  implant: [
    { id: 11, type: '原厂', system: '一号', price: 260, enable: true, adapterInfo: [{ adapterSeries: 'S' }] },
    { id: 12, type: '原厂', system: '二号', price: 300, enable: true, adapterInfo: [{}, {}] },
  ],
  postCore: [
    { id: 21, material: '纤维', product: '纤维桩', price: 150, enable: true, series: ['甲', '乙'] },
    { id: 22, material: '金属', product: '铸造桩', price: 90, enable: true, series: ['乙'] },
  ],
}
const [either, onImplants, veneer] = offer.standards!.map((product) => newCrown(product, ''))
const [system, otherSystem] = offer.implant!
const implant = newImplant(system)
const postCore = newPostCore(offer.postCore![0])

const held = { retention: '由设计师决定', edge: '齐龈' }
const shade = (position: string) => ({
  position,
  positionColor: Object.fromEntries(position.split('-').map((tooth) => [tooth, 'V29-颈:2M1/切:3M2'])),
})
const child = (position: string) => ({ ...withSystem(newImplantChild(position), system), retention: held.retention })

it('keeps implants under a crown apart from those beside it, through a save', () => {
  const bridge = { ...onImplants, ...shade('13-12-11'), implantChild: [child('13'), newImplantChild('11')] }
  const beside = [
    { ...implant, ...held, position: '13', analog: false },
    { ...newImplant(otherSystem), position: '21' },
  ]
  const post = { ...postCore, ...shade('24'), isHandle: false }
  const stored = writeRows([...beside, bridge, post], offer)
  expect(stored).toMatchObject({
    dentures: [
      { id: 2, count: 3, implantTeeth: [13, 11], price: 500, implantAddPrice: 200, color: { 12: 'V29-2M1/3M2' } },
    ],
    implants: [
      { id: 11, position: '13', activeTab: '1', analog: true, analogPrice: 260, grindCost: 50 },
      { position: '11', activeTab: null, implantSystem: '', price: 0 },
      { position: '13', analog: false },
      { position: '21', implantSystem: '二号' },
    ],
    postCore: [{ position: '24', texture: '纤维', textureType: '纤维桩', isHandle: false }],
  })

  const withoutIds = (rows: OrderedProduct[]): unknown =>
    JSON.parse(JSON.stringify(rows, (key, value: unknown) => (key === 'uid' ? undefined : value)))
  const sent = JSON.parse(JSON.stringify(stored)) as DentureRequirement
  expect(withoutIds(readRows(sent, offer))).toEqual(withoutIds([bridge, ...beside, post]))
})

it('shows photos before delivery to whoever asked for them, with an implant or without', () => {
  const onlyWithImplants = { content: { 8: 1 } }
  const save = (rows: OrderedProduct[], record = {}) =>
    withProducts(record, { rows, photos: [] }, offer, onlyWithImplants)
  const [single, abutment] = [
    { ...either, position: '11' },
    { ...implant, position: '36' },
  ]
  expect(save([single]).confirmDelivery).toBe(0)
  const asked = { ...save([single]), confirmDelivery: 1 }
  expect(save([single], save([single, abutment], asked)).confirmDelivery).toBe(1)
})

it('takes the price of today, and keeps a product that is no longer offered', () => {
  const stored = writeRows(
    [
      { ...either, ...shade('11') },
      { ...postCore, position: '24' },
    ],
    offer,
  )
  const dearer = { ...offer, standards: [crown(1, '全瓷冠', { price: 520 })], postCore: [] }
  expect(readRows(stored, dearer)).toMatchObject([
    { detailType: 1, price: 520, position: '11' },
    { detailType: 3, price: 150, textureType: '纤维桩', position: '24' },
  ])
})

it.each<[string, OrderedProduct, string[]]>([
  ['a crown without teeth', either, ['牙位', '牙色']],
  ['a crown for teeth or implants', { ...either, ...shade('11') }, []],
  ['a crown for implants without any', { ...onImplants, ...shade('11') }, ['种植牙位']],
  ['an implant without system', { ...either, ...shade('11'), implantChild: [newImplantChild('11')] }, ['种植牙位']],
  ['a crown on its implant', { ...onImplants, ...shade('11'), implantChild: [child('11')] }, []],
  ['an implant by itself', { ...implant, position: '11' }, ['固位方式', '基台边缘要求']],
  ['a post-core', { ...postCore, position: '11' }, ['牙色', '手柄']],
  ['a post-core without handle', { ...postCore, ...shade('11'), isHandle: false }, []],
])('%s lacks what is still to be chosen', (_, row, missing) => {
  expect(productGaps([row]).flatMap((gap) => gap.missing)).toEqual(missing)
})

it('takes an abutment from the clinic only with a crown to be made on it', () => {
  const own = { ...implant, ...held, position: '12', analog: false }
  const alone = [{ ...either, ...shade('11') }, own]
  const refusal = '第2个产品原厂（一号）为基台自寄，需有同牙位冠产品才能下单'
  expect([orderRefusal(alone), missingProducts(alone)]).toEqual([refusal, [refusal]])
  expect(missingProducts([{ ...either, ...shade('13-12') }, own])).toEqual([])
  expect(missingProducts([{ ...own, analog: true }])).toEqual([])
})

it('orders no crowns of two series together, which an older draft may hold', () => {
  const rows = [either, veneer].map((row, index) => ({ ...row, ...shade(`1${index + 1}`) }))
  expect(missingProducts(rows)).toEqual(['同病例不能同时选择【甲】与【乙】，请重新选择'])
})

const onTeeth = (row: OrderedCrown, position: string, implants: string[]): OrderedCrown => ({
  ...row,
  ...shade(position),
  implantChild: implants.map(child),
})

it.each<[string, OrderedCrown, OrderedCrown | undefined, string, string[]]>([
  ['gets them all at first', onImplants, undefined, '35-36-37', ['35', '36', '37']],
  ['gets one more with a tooth', onImplants, onTeeth(onImplants, '35-36', ['35']), '35-36-37', ['35', '37']],
  ['loses one with its tooth', onImplants, onTeeth(onImplants, '35-36-37', ['35', '36']), '36-37', ['36']],
  ['gets none if it may do without', either, onTeeth(either, '35-36', ['35']), '35-36-37', ['35']],
  ['never has any', veneer, undefined, '11-12', []],
])('a crown %s', (_, product, before, position, implants) => {
  const rows = [before ?? product]
  const [row] = withTeethOf([{ ...rows[0], position }], rows)
  expect(row).toMatchObject({ implantChild: implants.map((tooth) => ({ position: tooth })) })
})

it('a crown stands on the implant that was ordered before it, without another one', () => {
  const rows = [{ ...implant, ...held, position: '36' }, onTeeth(onImplants, '36', [])]
  const placed = withTeethOf(rows, [implant, onImplants])
  expect(writeRows(placed, offer).implants).toHaveLength(1)
  expect(missingProducts(placed)).toEqual([])
})

it('gives a tooth back what it had before a slip of the finger', () => {
  const chosen = onTeeth(either, '36', ['36'])
  const bare = toggleImplant(chosen, '36', [chosen])!
  expect(toggleImplant(bare, '36', [bare, chosen])).toEqual(chosen)

  // The tooth that joins it has no shade yet.
  const [bridge] = withTeethOf([{ ...chosen, position: '36-37' }], [chosen])
  expect(bridge).toMatchObject({ positionColor: null })
  const seen = [bridge, chosen]
  expect(knownShades(bridge as OrderedCrown, seen)).toEqual(chosen.positionColor)
  expect(withTeethOf([{ ...bridge, position: '36' }], seen)).toEqual([chosen])

  const anew = { ...either, uid: 'new', position: '36' }
  expect(withTeethOf([anew], [chosen])).toEqual([{ ...chosen, uid: 'new' }])
  const other = newCrown({ ...offer.standards![0], id: 9, price: 900 }, '')
  expect(withTeethOf([{ ...other, position: '36' }], [chosen])).toMatchObject([{ id: 9, price: 900 }])
})

it('leaves a crown for implants its last one', () => {
  expect(toggleImplant(onTeeth(onImplants, '11', ['11']), '11', [])).toBeUndefined()
  expect(toggleImplant(onTeeth(either, '11', ['11']), '11', [])?.implantChild).toEqual([])
  const [added] = toggleImplant({ ...either, position: '11' }, '11', [])!.implantChild
  expect(added).toMatchObject({ position: '11', edge: '龈下0.5mm', analog: true, implantSystem: '' })
})

it('takes an implant in again at its place among the others', () => {
  const bridge = toggleImplant(onTeeth(onImplants, '37-36-35', ['37', '35']), '36', [])
  expect(bridge?.implantChild.map(({ position }) => position)).toEqual(['37', '36', '35'])
})

it.each([
  ['current', '36二号 37一号 46一号'],
  ['conjoin', '36二号 37二号 46一号'],
  ['all', '36二号 37二号 46二号'],
] as const)('what is chosen for one implant goes to "%s"', (scope, expected) => {
  const bridge = onTeeth(onImplants, '36-37', ['36', '37'])
  const rows = [bridge, { ...onTeeth(either, '46', ['46']), uid: 'other' }]
  const model = withSystem({ ...bridge.implantChild[0], analog: false }, otherSystem)
  // Two adapted systems leave a choice.
  expect(model).toMatchObject({ analog: true, adapterInfo: {}, price: 300, retention: held.retention })
  const children = settleImplant(rows, bridge, model, scope).flatMap((row) =>
    'implantChild' in row ? row.implantChild : [],
  )
  expect(children.map(({ position, implantSystem }) => position + implantSystem).join(' ')).toBe(expected)
})

const ALL = '全瓷冠 种植冠 贴面 一号 二号 纤维桩 铸造桩'

it.each<[string, OrderedProduct[], string, string]>([
  ['a crown', [either], '全瓷冠 种植冠 一号 二号 纤维桩', '纤维 高透 纤维'],
  ['a crown of another series', [veneer], '贴面 一号 二号 纤维桩 铸造桩', '纤维 金属 高透'],
  ['an implant', [implant], ALL, '纤维 金属 高透 纤维'],
  ['an implant, and a crown', [implant, veneer], '贴面 一号 二号 纤维桩 铸造桩', '纤维 金属 高透'],
  ['a post-core for two series', [postCore], ALL, '纤维 金属 高透 纤维'],
  ['such a post-core, and a crown', [postCore, veneer], '贴面 一号 二号 纤维桩 铸造桩', '纤维 金属 高透'],
])('offers beside %s what is made for its series', (_, rows, names, materials) => {
  const products = offeredProducts(offer, {}).filter((row) => isMadeFor(row, openSeries(rows)))
  expect(products.map((row) => namesOf(row)[1]).join(' ')).toBe(names)
  expect(
    materialsOf(products)
      .map(({ label }) => label)
      .join(' '),
  ).toBe(materials)
})

it('offers crowns with the design that the clinic prefers', () => {
  const [first, , third] = offeredProducts(offer, { content: { 2: 1, 4: 0, 5: 2, 3: 0 } })
  expect(first).toMatchObject({
    specification: '咬合关系：正常 0.3mm；邻接关系：点接触；缺牙区：改良马鞍形；内冠松紧：紧 0.01mm；',
  })
  expect(third).toMatchObject({ specification: '' })
})

it.each([
  ['borrows', false, ' 替代体押金：￥100.00', 209000],
  ['sends', true, '', 199000],
])('tells a clinic that %s its analogs what the laboratory will charge', (_, postSubs, deposit, total) => {
  const rows = [
    { ...onTeeth(either, '13-12-11', ['12']), porcelainTeeth: ['13'] },
    { ...postCore, ...shade('24') },
  ]
  const images = withProducts({ postSubs }, { rows, photos: [] }, offer, {})
  const prices = productPrices(readRequirement(images.produceRequirement), postSubs)
  expect(prices.map(({ parts }) => parts.join(' '))).toEqual([
    `数量：3 产品金额：￥1550.00 上瓷：￥30.00 基台：￥260.00${deposit}`,
    '数量：1 产品金额：￥150.00',
  ])
  expect([totalPrice(prices), dentureTotal({ images } as Stage)]).toEqual([total, total])
})

it('tells the price of a tooth, and the surcharge apart where an implant is a choice', () => {
  expect([either, onImplants, veneer, implant].map(unitPrice)).toEqual([
    { cents: 50000, onImplant: 5000 },
    { cents: 70000, onImplant: 0 },
    { cents: 50000, onImplant: 0 },
    { cents: 26000, onImplant: 0 },
  ])
})
