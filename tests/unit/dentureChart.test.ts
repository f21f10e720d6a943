import { expect, it } from 'vitest'
import { oneClickChanged, quickDentalChange } from '@/domain/denture/productStep/chartChanges'
import { changeCrown } from '@/domain/denture/productStep/crownEdit'
import { crownRefusal, designListPositionChange, designOptions } from '@/domain/denture/productStep/ownCrown'
import { joinQuestion } from '@/domain/denture/productStep/questions'
import { withPostCoreProduct, withProduct, withSystem } from '@/domain/denture/productStep/rows'
import { type ProductStep, newProductStep } from '@/domain/denture/productStep/step'
import type { ProductSetting } from '@/domain/records/brand'
import { crowns, metal, offer, partners, tap, veneer, zirconia } from './dentureCase'

it.each([
  ['13 12 11 13~ 12~', '13-12-11'],
  ['13 12 11 13~ 12~ 12', '13 11'],
  ['13 12 11 13~ 12~ 12~', '13-12 11'],
  ['31 32 33 31~ 32~', '33-32-31'],
  ['42 41 31 32 42~ 41~ 31~', '32-31-41-42'],
  ['27 28 17 27~', '17 27-28'],
  // A post-core stands alone, an implant never; a bridge covers both.
  ['26 26p', ''],
  ['26 26p 26p', '26'],
  ['26 26p 26i', '26'],
  ['26 26i 26p', ''],
  ['13 12 13~ 12p', '13-12'],
  ['13 12 13~ 12p 13~', '13 12'],
  ['26p 36', '36'],
])('the taps %s order the crowns %s', (taps, expected) => {
  expect(crowns(tap(taps))).toBe(expected)
})

const usual = { ...offer, defaultProduct: { type1: '丙;钴铬烤瓷冠', type3: '锆;桩核一体冠', type6: '甲;氧化锆全瓷冠' } }

it('keeps the product of every crown whose teeth stay together, and gives it to those that are parted', () => {
  const step = tap('13 12 13~ 11 21')
  const chosen = changeCrown(step, withProduct(step.tableData[0], zirconia), 'texture', offer)
  // Saved bridges may be written the other way round.
  const saved = {
    ...chosen,
    tableData: chosen.tableData.map((row) => ({ ...row, position: row.position.replace('13-12', '12-13') })),
  }
  expect(crowns(tap('11~', saved, usual))).toBe('12-13甲 11-21丙')
  expect(crowns(tap('12', saved, usual))).toBe('11 21 13甲')
})

const withProducts = (step: ProductStep, products: ProductSetting[]): ProductStep => ({
  ...step,
  tableData: step.tableData.map((row, index) => ({
    ...withProduct(row, products[index]),
    positionColor: Object.fromEntries(row.position.split('-').map((tooth) => [tooth, 'V29-2M2'])),
    specification: `咬合关系：${row.position}；`,
  })),
})

const arches = withProducts(tap('11 13 12 13~ 21 21p 26 26p 27 36 36i'), [veneer, metal, zirconia, zirconia])
const [post, whole] = arches.postCoreData
const filled: ProductStep = {
  ...arches,
  postCoreData: [withPostCoreProduct(post, offer.postCore[1]), withPostCoreProduct(whole, offer.postCore[0])],
  explantData: arches.explantData.map((row) => withSystem(row, offer.implant[0])),
}
const rowsOf = ({ tableData, explantData, postCoreData }: ProductStep) =>
  [...tableData, ...explantData, ...postCoreData].sort((a, b) => a.position.localeCompare(b.position))

it.each([
  ...['11 11', '13~ 13~', '12~ 12~', '11i 11i', '11p 11p', '21p 21p 21 21 21p', '26~ 26~', '26p 26p', '36i 36i'],
  ...['36 36 36i', '13 13 13~', '27 11 27 11'],
])('gives back all that the mistaken taps %s have taken', (taps) => {
  expect(rowsOf(tap(taps, filled))).toEqual(rowsOf(filled))
})

it('holds to what was chosen since, and to one series', () => {
  const bridge = withProducts(tap('13 12 13~'), [zirconia])
  const parted = tap('13~', bridge)
  expect(crowns(tap('13~', withProducts(parted, [metal, metal])))).toBe('13-12丙')
  expect(crowns(tap('13~', withProducts(parted, [metal, zirconia])))).toBe('13-12')
  const others = tap('21', tap('13', parted))
  expect(crowns(tap('13', withProducts(others, [partners, partners])))).toBe('12丁 21丁 13')

  const [first, ...empty] = tap('41 31 16 15').tableData
  const begun = { ...newProductStep(), tableData: [withProduct(first, partners), ...empty] }
  expect(crowns(oneClickChanged(begun, 1, usual))).toBe('16-15 31-41丁')
})

it('asks before all are joined or parted only where something is lost', () => {
  const joined = { conjoined: { conjoinedLimit: [0], bothNum: 4 }, single: { singleLimit: [] } }
  const single = withProducts(tap('13 12'), [zirconia, zirconia])
  const alike = { ...single, tableData: single.tableData.map((row) => ({ ...row, specification: '' })) }
  const ask = (step: ProductStep) => [0, 1].map((kind) => joinQuestion(step, kind as 0 | 1, offer))
  expect(ask(alike)).toEqual([undefined, undefined])
  expect(ask(single)).toEqual([undefined, '将清空已选设计要求，是否切换成连冠'])
  expect(ask(withProducts(single, [zirconia, metal]))[1]).toBe('将清空已选产品，是否切换成连冠')
  const bridge = tap('13 12 13~')
  expect(ask(withProducts(bridge, [zirconia]))).toEqual([undefined, undefined])
  expect(ask(withProducts(bridge, [{ ...zirconia, limits: joined }]))[0]).toBe('将清空已选产品，是否切换成单冠')
})

it('leaves each tooth its shade when crowns are joined or parted', () => {
  const step = tap('13 12 11')
  const [, middle, last] = step.tableData
  const shaded = [middle, last].map((row) => ({ ...row, positionColor: { [row.position]: `V19-A${row.position[1]}` } }))
  const shades = ({ tableData }: typeof step) => tableData.map(({ positionColor }) => positionColor)
  const joined = tap('12~', { ...step, tableData: shaded })
  expect(shades(joined)).toEqual([{ 12: 'V19-A2', 11: 'V19-A1' }])
  // A bridge is shaded as a whole.
  expect(shades(tap('13 13~', joined))).toEqual([null])
  expect(shades(tap('12', joined))).toEqual([{ 11: 'V19-A1' }])
})

it('gives a crown another product when its own may not stand on what is put under it', () => {
  const step = tap('11 21', undefined, usual)
  const shaded = { ...step, tableData: step.tableData.map((row) => ({ ...row, positionColor: { 11: 'V29-2M2' } })) }
  const [regular, onImplant] = tap('11i', shaded, usual).tableData.toReversed()
  expect(regular).toMatchObject({ position: '21', texture: '丙', price: 90 })
  expect(onImplant).toMatchObject({ texture: '甲', porcelainTeeth: ['11'], positionColor: { 11: 'V29-2M2' } })
})

it('crowns a post-core on demand, but none that is its own crown', () => {
  const bare = tap('26 26p')
  const crowned = designListPositionChange(bare, '26', offer)
  expect([designOptions(bare), crowns(crowned)]).toEqual([['26'], '26'])
  expect(crowns(designListPositionChange(crowned, '26', offer))).toBe('')

  const whole = tap('26 26p', undefined, usual)
  expect(designOptions(whole)).toEqual([])
  const bridge = tap('27 26~', whole, usual)
  expect(bridge.tableData.map(({ position }) => position)).toEqual(['26-27'])
  expect(bridge.postCoreData).toMatchObject([{ position: '26', texture: '', price: 0 }])
})

it('lets an implant that was ordered alone get its crown, which then stays', () => {
  const alone = { ...tap('36 36i', undefined, usual), tableData: [] }
  expect(crownRefusal(alone, '36')).toBeUndefined()
  const crowned = designListPositionChange(alone, '36', usual)
  expect(crowns(crowned)).toBe('36甲')
  expect(crownRefusal(crowned, '36')).toBe('请选择种植系统')
})

it('joins and parts all neighbours at once', () => {
  const joined = oneClickChanged(tap('13 12 11 21 23 41 31'), 1, offer)
  expect(crowns(joined)).toBe('23 13-12-11-21 31-41')
  expect(crowns(oneClickChanged(joined, 0, offer))).toBe('23 13 12 11 21 41 31')
})

it('chooses front teeth for veneers and leaves the molars', () => {
  const step = { ...tap('11 15 16'), orderPropertyWeb: '仅贴面' as const }
  const { tableData } = quickDentalChange(step, '前牙4-4', offer)
  const positions = tableData.map(({ position }) => position)
  expect(positions.toSorted().join(' ')).toBe('11 12 13 14 16 21 22 23 24 31 32 33 34 41 42 43 44')
})

it('shows photos before delivery as the clinic prefers, until the dentist has chosen', () => {
  const onImplants = { ...offer, preferenceData: { content: { 8: 1 } } }
  const step = tap('11 11i', undefined, onImplants)
  expect([step.confirmDelivery, tap('11i', step, onImplants).confirmDelivery]).toEqual([1, 0])
  expect(tap('11i', { ...step, isDeliveryChosen: true }, onImplants).confirmDelivery).toBe(1)
})
