import { toothChange } from '@/domain/denture/productStep/chartChanges'
import type { DentureOffer } from '@/domain/denture/productStep/offer'
import { type ProductStep, newProductStep } from '@/domain/denture/productStep/step'
import type { DentureBrand, ProductSetting } from '@/domain/records/brand'

const product = (texture: string, products: string, price: number, more: Partial<ProductSetting>): ProductSetting => ({
  ...{ texture, products, price, series: '经典版', enable: true, enableType: [1], _brandId: 1, _brandName: '棠岳' },
  ...more,
})

export const zirconia = product('甲', '氧化锆全瓷冠', 205, {
  ...{ enableType: [1, 2], implantAddPrice: 80, hasPorcelain: true, cutting: true },
})
export const veneer = product('乙', '瓷贴面', 300, {})
export const metal = product('丙', '钴铬烤瓷冠', 90, {})
export const partners = product('丁', '全瓷冠', 500, { series: 'V1', _brandId: 2, _brandName: 'vazu' })

const brand: DentureBrand = {
  ...{ id: 1, brandName: '棠岳', porcelainCost: 30, grindCost: 50, subsDeposit: 100 },
  brandRights: { markUp: { markUpNum: 2, percentage: 10 } },
}

export const offer: DentureOffer = {
  brand,
  brands: [brand, { id: 2, brandName: 'vazu', porcelainCost: 70 }],
  seriesSettings: [zirconia, veneer, metal, partners],
  implant: [
    { type: 'Q', system: 'Q1', price: 400, enable: true, hasAnalog: true, adapterInfo: [{ adapterSeries: 'S' }] },
    { type: 'R', system: 'R1', price: 300, enable: true, hasAnalog: true, adapterInfo: [{}, {}] },
  ],
  postCore: [
    { material: '锆', product: '桩核一体冠', price: 350, enable: true, hasPorcelain: true },
    { material: '钛', product: '铸造桩', price: 80, enable: true },
  ],
  defaultProduct: {},
  selSeries: '经典版',
  isTayu: true,
}

const MARKS = { '~': 'isConjoined', i: 'isExplant', p: 'isPostCore' } as const

/** Taps teeth, as in "13 12 13~ 12i": joins 13 to the next one, makes 12 an implant. */
export const tap = (taps: string, step: ProductStep = newProductStep(), by: DentureOffer = offer): ProductStep =>
  taps.split(' ').reduce((changed, one) => {
    const mark = one[2] as keyof typeof MARKS | undefined
    return toothChange(changed, one.slice(0, 2), mark ? MARKS[mark] : 'selected', by)
  }, step)

export const crowns = ({ tableData }: ProductStep): string =>
  tableData.map(({ position, texture }) => position + texture).join(' ')
