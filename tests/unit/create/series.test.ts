import { expect, it } from 'vitest'
import { caseSeries, offeredSeries } from '@/common/series/caseSeries'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { AlignerBrand, Brand } from '@/domain/records/brand'
import type { OrderRecord } from '@/domain/records/order'
import { alignerSeries } from '@/domain/series/alignerSeries'
import { guideMedia } from '@/routes/create/quickCreate/guideMedia'
import { guideSeries } from '@/routes/create/quickCreate/guideSeries'
import { config } from '@/utils/config'

const aligners: AlignerBrand[] = [
  {
    id: 2,
    brandName: '甲',
    settings: { series: ['极光版', 'TEEN版'] },
    seriesInt: { 极光版: { seq: 3 }, TEEN版: { seq: 1 } },
  },
  { id: 7, brandName: '乙', settings: { series: ['极光版', 'FLEX版'] }, seriesInt: { 极光版: { seq: 2 } } },
]

it('offers the series of all brands in one order, equal names apart', () => {
  expect(alignerSeries(aligners).map(({ formatId }) => formatId)).toEqual([
    'FLEX版_7',
    'TEEN版_2',
    '极光版_7',
    '极光版_2',
  ])
})

const quick = { brand: 7, series: '极光版' }

it.each<[string, OrderType, Partial<OrderRecord>, typeof quick | undefined, string]>([
  ['nothing known', 1, {}, undefined, ' undefined'],
  ['the introduction', 1, {}, quick, '极光版 7'],
  ['an entrance that is no series', 1, {}, { brand: 7, series: '岚栖阁病例入口' }, 'FLEX版 7'],
  ['a brand that is gone', 1, {}, { brand: 9, series: 'X' }, '极光版 2'],
  ['the order', 1, { brandId: 7, brandSerie: 'FLEX版' }, quick, 'FLEX版 7'],
  ['an order whose brand is gone', 1, { brandId: 9, brandSerie: 'X' }, undefined, 'X 9'],
  ['an order with a brand alone', 1, { brandId: 7, brandSerie: 'null' }, undefined, '极光版 7'],
  ['nothing known of another product', 2, {}, undefined, '极光版 2'],
])('the series of a case by %s', (_name, orderType, order, choice, expected) => {
  const { brand, series } = caseSeries(orderType, aligners, order, choice)
  expect(`${series} ${brand?.id}`).toBe(expected)
})

const crown = (series: string, enableType: number[], more = {}) => ({
  series,
  enable: true,
  enableType,
  products: '全瓷冠',
  ...more,
})
const denture = {
  id: 3,
  brandName: '丙',
  seriesInt: { 冠: { seq: 2 }, 贴面: { seq: 1 }, 种植: { seq: 0 }, 试戴: { seq: 3 }, 停用: {} },
  settings: [
    crown('冠', [1]),
    crown('贴面', [1], { texture: '贴面' }),
    crown('种植', [2], { texture: '贴面' }),
    crown('试戴', [3]),
    crown('停用', [1], { enable: false }),
  ],
} as Brand
const child = {
  id: 10,
  brandName: '丁',
  seriesInt: { 3: { seq: 2 }, 4: { seq: 1 } },
  settings: {
    series: [
      { id: 3, name: '定制硅胶', enable: true },
      { id: 4, name: '停产', enable: false },
    ],
  },
} as Brand

it.each([
  [denture, 2, true, ['种植', '冠']],
  [denture, 5, true, ['种植', '贴面', '冠', '试戴']],
  [child, 8, false, ['停产', '定制硅胶']],
  [child, 8, true, ['定制硅胶']],
  [aligners[0], 1, true, ['TEEN版', '极光版']],
] as [Brand, OrderType, boolean, string[]][])('introduces series (%#)', (brand, orderType, only, labels) => {
  expect(guideSeries(brand, orderType, only).map(({ label }) => label)).toEqual(labels)
})

const products = { 标准: [{ enable: true }], 竞技: [{ enable: true }], 停产: [{ enable: false }] }

it.each([
  [PRODUCT.aligner, aligners[0], ['极光版', 'TEEN版']],
  [PRODUCT.denture, denture, ['冠', '贴面', '种植', '试戴']],
  [PRODUCT.sportsBraces, { settings: products }, ['标准', '竞技']],
  [PRODUCT.whiteBraces, { settings: [{ series: '甲', enable: true }, { series: '乙' }] }, ['甲']],
  [PRODUCT.retainer, { settings: [{ series: '甲', price: 1, enable: false }] }, ['甲']],
  [PRODUCT.bracketGuide, { settings: { series: [], 标准版: { formType: 1 } } }, ['标准版']],
  [PRODUCT.child, child, ['3']],
] as [OrderType, Brand, string[]][])('reads the series of every kind of brand (%i)', (orderType, brand, names) => {
  expect(offeredSeries(brand, orderType)).toEqual(names)
})

it('shows one video, covered by the first picture, then the pictures', () => {
  const pictures = { id: 1, brandName: '', brandImage: 'a.png,,b.png' } as Brand
  const [a, b] = ['a.png', 'b.png'].map((file) => ({ type: 'image', url: config.imgUrl + file }))
  const video = (file: string, version: string, url: string) => ({
    type: 'video',
    url,
    videoUrl: `${config.videoServer}/${file}`,
    videoVersion: version,
  })
  expect(guideMedia(1, pictures)).toEqual([a, b])
  expect(guideMedia(1, pictures, { video: 's.mp4', videoVersion: '5' })).toEqual([video('s.mp4', '5', a.url), a, b])
  const brand = { ...pictures, brandImage: '', video: ',v.mp4,w.mp4', videoVersion: '1,2' }
  expect(guideMedia(2, brand, { video: 's.mp4' })).toEqual([
    video('v.mp4', '1', `${config.appletImg}/static/products/crown.svg`),
  ])
})
