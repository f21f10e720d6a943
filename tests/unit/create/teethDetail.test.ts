import { expect, it } from 'vitest'
import { readShade, shadeText, swapShades, toggleShade } from '@/domain/denture/toothShade'
import type { DentureBrand } from '@/domain/records/brand'
import { priceColumns } from '@/routes/create/dentureTeeth/teethDetail/priceColumns'

it.each([
  ['V29-2M2', 'V29', ['2M2'], 'V29-2M2'],
  ['V19-颈:A2/切:A1', 'V19', ['A2', 'A1'], 'V19-颈:A2/切:A1'],
  ['V29-颈:3M2/中:2M2/切:1M1', 'V29', ['3M2', '2M2', '1M1'], 'V29-颈:3M2/中:2M2/切:1M1'],
  ['V29-根据比色图确定', 'V29', ['根据比色图确定'], 'V29-根据比色图确定'],
  ['A2', 'Y20', ['A2'], 'Y20-A2'],
  [undefined, 'Y20', [], 'Y20-'],
])('%s is read and written', (text, guide, values, written) => {
  const shade = readShade(text, 'Y20')
  expect(shade).toEqual({ guide, values })
  expect(shadeText(shade)).toBe(written)
})

const config = { sort: { A2: 5, C1: 3, A1: 1 }, convert: { B1: 'A2' } }

it.each([
  ['by weight', ['A1'], 'A2', ['A2', 'A1']],
  ['by that of the shade it answers to, then by its place in the guide', ['A2', 'A1'], 'B1', ['B1', 'A2', 'A1']],
  ['among others that were dragged, which stay', ['A1', 'A2'], 'C1', ['A1', 'C1', 'A2']],
  ['in place of a word', ['根据比色图确定'], 'A2', ['A2']],
  ['away, when it was there', ['A2', 'A1'], 'A2', ['A1']],
])('a shade goes %s', (_, values, tapped, expected) => {
  expect(toggleShade({ guide: 'V19', values }, tapped, config).values).toEqual(expected)
})

it('shades change places', () => {
  expect(swapShades({ guide: 'V19', values: ['A3', 'A2', 'A1'] }, 0, 2).values).toEqual(['A1', 'A2', 'A3'])
})

const brands = [
  { id: 1, brandName: '棠岳', brandRights: { markUp: { markUpNum: 4, percentage: 20 } } },
  { id: 2, brandName: 'vazu' },
] satisfies DentureBrand[]
const dear = { series: '经典版', price: 899, implantAddPrice: 12.5, _brandId: 1 }
const partners = { series: 'V1', price: 500, _brandId: 2 }

it.each([
  ['15-14-13-12-11', [], [dear], ['单价 ￥899.00', '长桥单价 ￥1079.00'], '超过4颗的长桥，按长桥单价收费'],
  ['14-13-12-11', [], [dear], ['单价 ￥899.00'], undefined],
  ['11', ['11'], [dear], ['单价 ￥911.50'], undefined],
  ['15-14-13-12-11', [], [partners], ['单价 ￥500.00'], undefined],
  ['15-14-13-12-11', [], [partners, dear], ['单价 ￥500.00', '长桥单价 -'], undefined],
  [
    '15-14-13-12-11',
    ['13'],
    [dear],
    ['种植冠/颗 ￥911.50', '长桥/颗 ￥1094.50', '常规冠/颗 ￥899.00', '长桥/颗 ￥1079.00'],
    '超过4颗的长桥，按长桥单价收费',
  ],
])('%s with implants at %j costs for each tooth', (position, teeth, shown, expected, tip) => {
  const implants = teeth.map((tooth) => ({ position: tooth }))
  const prices = priceColumns(position, { shown, brands, implants })
  expect(prices.columns.map(({ title, text }) => `${title} ${text(shown[0])}`)).toEqual(expected)
  expect(prices.tip).toBe(tip)
})
