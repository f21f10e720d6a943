import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { handlerDseignChange } from '@/common/denture/dentureProducts'
import { isConjoinedProductShow, isSingleProductShow } from '@/domain/denture/limits'
import { usualType } from '@/domain/denture/productStep/defaults'
import { type CrownBase, crownProducts } from '@/domain/denture/productStep/fits'
import type { OrderProperty } from '@/domain/denture/productStep/step'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'
import { useDesignStore } from '@/store/design'

beforeEach(() => setActivePinia(createPinia()))

const product = (series: string, products: string, more: Partial<ProductSetting> = {}): ProductSetting => ({
  ...{ series, products, enable: true, enableType: [1, 2] },
  ...more,
})
const names = (settings: unknown) => (settings as ProductSetting[]).map(({ products }) => products).join(' ')

it.each([
  [[1], '11', true],
  [[1], '16', false],
  [[2], '16', true],
  [[1, 2], '16', true],
  [[], '11', false],
])('limit %j for the single tooth %s', (singleLimit, position, allowed) => {
  expect(isSingleProductShow({ singleLimit }, position)).toBe(allowed)
})

it.each([
  [{ conjoinedLimit: [1], frontNum: 3 }, '11-12-13', true],
  [{ conjoinedLimit: [1], frontNum: 3 }, '11-12-13-14', false],
  [{ conjoinedLimit: [1], frontNum: 3 }, '21-22-23-11', false],
  [{ conjoinedLimit: [1, 2], frontNum: 6, afterNum: 2 }, '14-15', true],
  [{ conjoinedLimit: [0, 1], bothNum: 4, frontNum: 2 }, '11-12-13-14', true],
  [{}, '11-12', false],
  [null, '11-12', false],
])('limit %j for the bridge %s', (limit, group, allowed) => {
  expect(isConjoinedProductShow(limit, group)).toBe(allowed)
})

it.each<[CrownBase, OrderProperty, boolean, string, string]>([
  ['常规', '常规', false, '氧化锆冠 树脂 伙伴冠', 'type1'],
  ['种植', '仅贴面', false, '', 'type6'],
  ['种植', '常规', false, '氧化锆冠 树脂', 'type6'],
  ['桩核', '常规', false, '氧化锆冠', 'type5'],
  ['常规', '仅贴面', false, '树脂', 'type4'],
  ['种植', '常规', true, '试戴冠', 'type6'],
])('a crown on the base %s in a case of %s, tried in: %s', (base, property, tryIn, offered, type) => {
  const settings = [
    product('A', '氧化锆冠'),
    product('A', '树脂', { texture: property === '仅贴面' && base === '常规' ? '贴面' : '' }),
    product('A', '伙伴冠', { _brandName: 'vazu' }),
    product('A', '试戴冠', { enableType: [3] }),
  ]
  expect(names(crownProducts(settings, { tryIn }, base, property))).toBe(offered)
  expect(usualType(base, property)).toBe(type)
})

it("adds the partner's products to the laboratory's own until the order has a brand", () => {
  const own: DentureBrand = {
    ...{ id: 3, brandName: '棠岳', settings: [product('标准', '甲'), product('臻瓷', '乙')] },
    implant: [{ series: [] }, { series: ['标准'] }, { series: ['臻瓷'] }],
    postCore: [{ series: ['标准'] }, {}],
  }
  const settings = [product('二', '丁'), product('一', '丙'), product('旧', '戊')]
  const partner: DentureBrand = { id: 4, brandName: 'vazu', series: ['一', '二'], settings }
  const choice = { brands: [own, partner], selBrand: own, selSeries: '标准', orderInfo: {}, isTayu: true }
  const design = useDesignStore()
  handlerDseignChange(choice)
  expect(names(design.seriesSettings)).toBe('甲 戊 丙 丁')
  expect([design.implant, design.postCore]).toEqual([own.implant!.slice(0, 2), own.postCore!.slice(0, 1)])
  handlerDseignChange({ ...choice, orderInfo: { brandName: '棠岳' } })
  expect(names(design.seriesSettings)).toBe('甲')
})
