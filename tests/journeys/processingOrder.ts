import type { CrownProduct, DentureBrand } from '@/domain/records/brand'
import type { Backend } from '../../backend/area'

/** The page of the first crown, from which an order begins. */
export const CROWN = '/#/shoppingMall/productDetail/productDetail?id=50'

/** Single anywhere, in bridges of up to three. */
const crown = (id: number, products: string, price: number, more: Partial<CrownProduct> = {}): CrownProduct => ({
  ...{ id, series: '经典版', texture: '高透', products, price, enable: true, enableType: [1] },
  limits: { single: { singleLimit: [1, 2] }, conjoined: { conjoinedLimit: [0], bothNum: 3 } },
  ...more,
})

const brand: DentureBrand = {
  ...{ id: 5, brandName: '棠岳选', series: ['经典版'], grindCost: 50, porcelainCost: 30, subsDeposit: 100 },
  brandRights: { markUp: { markUpNum: 2, percentage: 20 } },
  settings: [
    crown(501, '全瓷冠甲', 500),
    crown(502, '种植冠乙', 600, { implantAddPrice: 200, enableType: [2] }),
    crown(503, '全瓷冠丙', 500),
  ],
  implant: [
    {
      ...{ id: 511, type: '原厂', system: '示例系统', price: 260, enable: true, hasAnalog: true },
      adapterInfo: [{ adapterSeries: '标准', adapterModel: 'RC' }],
    },
  ],
  postCore: [{ id: 521, material: '纤维', product: '纤维桩', price: 150, enable: true, series: ['经典版'] }],
}

/** A brand of three crowns, an implant and a post-core, the first crown in the laboratory's catalogue. */
export function offerCrowns({ state }: Backend): void {
  state.brands[2].push(structuredClone(brand))
  state.labProducts.push({ id: 50, groupId: 1, brandId: 5, detailId: 501, props: [] })
}
