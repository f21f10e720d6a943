import { expect, it } from 'vitest'
import { changeOrderProperty } from '@/domain/denture/productStep/orderProperty'
import { propertyQuestion } from '@/domain/denture/productStep/questions'
import { withPostCoreProduct, withProduct, withSystem } from '@/domain/denture/productStep/rows'
import { type RowEdit, takeEdit } from '@/domain/denture/productStep/takeEdit'
import type { OrderProperty, ProductStep } from '@/domain/denture/productStep/step'
import type { ProductSetting } from '@/domain/records/brand'
import { crowns, metal, offer, partners, tap, veneer, zirconia } from './dentureCase'

type Scope = RowEdit['teethConfirmType']

function choose(step: ProductStep, position: string, product: ProductSetting, teethConfirmType: Scope = 'one') {
  const row = step.tableData.find((one) => one.position === position)!
  const teethDetail = withProduct(row, product)
  return takeEdit(
    step,
    { editDataKey: 'tableData', changeType: 'texture', teethDetail, teethConfirmType, selPosition: '' },
    offer,
  )
}

const single = { single: { singleLimit: [1, 2] } }

it.each<[string, string, ProductSetting, Scope, string]>([
  ['11 12 16', '11', veneer, 'one', '11乙 12丙 16丙'],
  ['11 12 16', '11', veneer, 'all', '11乙 12乙 16乙'],
  ['11 12 16', '11', partners, 'clear', '11丁 12 16'],
  // Where it can't stand, a product of the same series stays and one of another goes.
  ['13 12 13~ 11', '11', { ...veneer, limits: single }, 'all', '13-12丙 11乙'],
  ['13 12 13~ 11', '11', { ...partners, limits: single }, 'all', '13-12 11丁'],
  ['11 12 12i', '11', veneer, 'all', '11乙 12甲'],
])('in "%s" the product of %s, %o, goes to "%s": %s', (taps, position, product, scope, expected) => {
  const usual = { ...offer, defaultProduct: { type1: '丙;钴铬烤瓷冠', type6: '甲;氧化锆全瓷冠' } }
  expect(crowns(choose(tap(taps, undefined, usual), position, product, scope))).toBe(expected)
})

it('covers front teeth with porcelain, but none again that the dentist has left out', () => {
  const step = choose(tap('14 13 12 14~ 13~'), '14-13-12', zirconia)
  expect(step.tableData[0]).toMatchObject({ porcelainTeeth: ['13', '12'], porcelainCost: 30 })
  const chosen = { ...step, tableData: [{ ...step.tableData[0], porcelainTeeth: ['12'] }] }
  const dearer = choose(chosen, '14-13-12', { ...zirconia, price: 215 })
  expect(dearer.tableData[0]).toMatchObject({ porcelainTeeth: ['12'], price: 215 })
  expect(choose(dearer, '14-13-12', metal).tableData[0].porcelainTeeth).toEqual([])
  expect(choose(dearer, '14-13-12', partners).tableData[0].porcelainCost).toBe(70)
})

it('gives every tooth the shade of one, and a design requirement to crowns of the same kind', () => {
  const step = choose(tap('13 12 13~ 11'), '11', veneer)
  const [bridge] = step.tableData
  const edit = { editDataKey: 'tableData', teethConfirmType: 'all', selPosition: '12' } as const
  const teethDetail = { ...bridge, positionColor: { 13: 'V29-1M1', 12: 'V29-2M2' }, specification: '缺牙区：卫生桥；' }
  const shaded = takeEdit(step, { ...edit, changeType: 'color', teethDetail }, offer)
  expect(shaded.tableData.map(({ positionColor }) => positionColor)).toEqual([
    { 12: 'V29-2M2', 13: 'V29-2M2' },
    { 11: 'V29-2M2' },
  ])
  const designed = takeEdit(step, { ...edit, changeType: 'specification', teethDetail }, offer)
  expect(designed.tableData.map(({ specification }) => specification)).toEqual(['缺牙区：卫生桥；', null])
})

it('drops the adapted system with the implant system, and takes one that leaves no choice', () => {
  const step = tap('11 12 11i 12i')
  const [first] = step.explantData
  const choice = (system: number, teethConfirmType: Scope, changed: ProductStep) =>
    takeEdit(
      changed,
      {
        ...{ editDataKey: 'explantData', changeType: 'implantType', teethConfirmType, selPosition: '' },
        teethDetail: withSystem(first, offer.implant[system]),
      },
      offer,
    )
  const all = choice(0, 'all', step)
  expect(all.explantData).toMatchObject([
    { position: '12', implantSystem: 'Q1', analog: true, analogPrice: 400, adapterInfo: { adapterSeries: 'S' } },
    { position: '11', implantSystem: 'Q1', analog: true, analogPrice: 400, adapterInfo: { adapterSeries: 'S' } },
  ])
  const { explantData } = choice(1, 'one', all)
  expect(explantData.map(({ implantSystem, adapterInfo }) => [implantSystem, adapterInfo])).toEqual([
    ['R1', {}],
    ['Q1', { adapterSeries: 'S' }],
  ])
})

it('puts a post-core that is its own crown under no bridge, and crowns it again when it is another', () => {
  const step = tap('13 12 13~ 12p 21 21p')
  const choice = (product: number, changed: ProductStep) =>
    takeEdit(
      changed,
      {
        ...{ editDataKey: 'postCoreData', changeType: 'texture', teethConfirmType: 'all', selPosition: '' },
        teethDetail: withPostCoreProduct(changed.postCoreData[1], offer.postCore[product]),
      },
      offer,
    )
  const whole = choice(0, step)
  expect(whole.postCoreData).toMatchObject([{ texture: '' }, { texture: '锆', porcelainTeeth: ['21'] }])
  expect(crowns(whole)).toBe('13-12')
  expect(crowns(choice(1, whole))).toBe('13-12 21')
})

const OPTIONS: OrderProperty[] = ['常规', '种植', '仅贴面']

it.each([
  ['', [false, false, false]],
  ['11', [false, false, false]],
  ['11 12 12~', [false, false, true]],
  ['26 26p', [false, false, true]],
  ['11 11i', [false, false, true]],
])('asks before a change of the order property takes something of "%s" away', (taps, expected) => {
  const step = taps ? tap(taps) : tap('11 11')
  expect(OPTIONS.map((option) => propertyQuestion(step, option) !== undefined)).toEqual(expected)
})

it('asks for implants and crowns that were filled in', () => {
  const implant = tap('11 11i')
  const filled = { ...implant, explantData: [withSystem(implant.explantData[0], offer.implant[0])] }
  const ask = (step: ProductStep) => OPTIONS.map((option) => propertyQuestion(step, option))
  const details = '切换将清空牙位详细信息'
  expect(ask(filled)).toEqual([details, undefined, details])
  // A crown that stands on teeth too stays.
  expect(ask(choose(implant, '11', zirconia))).toEqual([undefined, undefined, details])
  expect(ask(choose(implant, '11', { ...zirconia, enableType: [2] }))).toEqual([details, undefined, details])
  expect(ask(choose(tap('11'), '11', veneer))).toEqual([undefined, undefined, undefined])
  expect(ask(choose(tap('11'), '11', partners))).toEqual([undefined, '切换将清空vazu牙位信息', details])
})

it('turns an order into one of veneers, and back', () => {
  const usual = { ...offer, defaultProduct: { type1: '丙;钴铬烤瓷冠', type4: '乙;瓷贴面' } }
  const step = choose(tap('13 12 13~ 11 11i 21 26 26p'), '11', zirconia)
  const veneers = changeOrderProperty({ ...step, orderPropertyWeb: '种植' }, '仅贴面', usual)
  expect(crowns(veneers)).toBe('11乙 21乙 13乙 12乙 26乙')
  expect([veneers.explantData, veneers.postCoreData]).toEqual([[], []])
  expect(crowns(changeOrderProperty(tap('22', veneers, offer), '常规', usual))).toBe('11乙 21乙 13乙 12乙 26乙 22丙')
})
