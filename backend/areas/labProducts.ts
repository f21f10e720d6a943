import { type OrderType, PRODUCT } from '@/domain/products'
import type { BrandProducts, CrownProduct, DentureBrand } from '@/domain/records/brand'
import { type State, defineArea, refuse } from '../area'
import { brandOf } from '../core/brands'
import type { Clinic } from '../core/clinics'

/** An entry of the laboratory's catalogue: one product of a denture brand, or a whole series. */
export interface LabProduct {
  id: number
  /** In one of the brand's lists; none for a whole series. */
  detailId?: number
  groupId: number
  brandId: number
  /** Of a whole series; a product has its own. */
  series?: string
  /** A drawing in `static/products/`. */
  picture?: string
  props: { propName: string; propValue: string }[]
}

interface Group {
  parentGroupId: number
  parentGroupName: string
  groupName: string
  orderType: OrderType
}

const dentures = { parentGroupId: 1, parentGroupName: '固定义齿', orderType: PRODUCT.denture }
const aligners = { parentGroupId: 2, parentGroupName: '正畸产品' }
const trays = { parentGroupId: 3, parentGroupName: '牙套牙托' }

const groups: Record<number, Group> = {
  1: { ...dentures, groupName: '全瓷冠桥' },
  2: { ...dentures, groupName: '种植修复' },
  3: { ...dentures, groupName: '桩核' },
  4: { ...aligners, groupName: '隐形矫治', orderType: PRODUCT.aligner },
  5: { ...aligners, groupName: '保持器', orderType: PRODUCT.retainer },
  6: { ...trays, groupName: '运动护齿', orderType: PRODUCT.sportsBraces },
  7: { ...trays, groupName: '美白牙托', orderType: PRODUCT.whiteBraces },
}

const props = (values: Record<string, string>) =>
  Object.entries(values).map(([propName, propValue]) => ({ propName, propValue }))

const sampleProducts = (): LabProduct[] =>
  [
    { groupId: 1, brandId: 3, detailId: 301, picture: 'crown', props: props({ 材料: '氧化锆', 适用: '前牙' }) },
    { groupId: 1, brandId: 3, detailId: 302, props: props({ 材料: '玻璃陶瓷', 适用: '前牙美学修复' }) },
    { groupId: 1, brandId: 3, detailId: 303, props: props({ 材料: '氧化锆', 适用: '后牙、长桥' }) },
    { groupId: 1, brandId: 4, detailId: 401, picture: 'bridge', props: [] },
    { groupId: 2, brandId: 3, detailId: 311, props: [] },
    { groupId: 3, brandId: 3, detailId: 321, props: [] },
    { groupId: 4, brandId: 2, series: '极光版', picture: 'aligner', props: [] },
    { groupId: 4, brandId: 2, series: 'TEEN版', picture: 'aligner-teen', props: [] },
    { groupId: 5, brandId: 7, series: '透明保持器', picture: 'retainer', props: [] },
    { groupId: 6, brandId: 5, series: '专业系列', picture: 'sports-guard', props: [] },
    { groupId: 7, brandId: 6, series: '居家系列', picture: 'whitening-tray', props: [] },
  ].map((one, index) => ({ id: index + 1, ...one }))

interface Detail extends Pick<CrownProduct, 'series' | 'price' | 'implantAddPrice' | 'enableType'> {
  /** Which of the brand's lists it stands in. */
  detailType: number
  name?: string
  label?: string
}

function detailOf({ settings, implant, postCore }: DentureBrand, detailId: number): Detail | undefined {
  const crown = settings?.find(({ id }) => id === detailId)
  if (crown) {
    const { products, texture, series, price, implantAddPrice, enableType } = crown
    return { detailType: 1, name: products, label: texture, series, price, implantAddPrice, enableType }
  }
  const system = implant?.find(({ id }) => id === detailId)
  if (system) return { detailType: 2, name: system.system, label: system.type, series: '', price: system.price }
  const post = postCore?.find(({ id }) => id === detailId)
  if (post) return { detailType: 3, name: post.product, label: post.material, series: '', price: post.price }
}

/** The product as its page shows it; nothing while the brand does not offer it. */
function describe(state: State, entry: LabProduct) {
  const { id, brandId, detailId, picture } = entry
  const { orderType } = groups[entry.groupId]
  const brand = brandOf(state, orderType, brandId)
  if (!brand) return
  const whole = { name: entry.series, series: entry.series }
  const product: Partial<Detail> | undefined = detailId ? detailOf(brand as DentureBrand, detailId) : whole
  if (!product) return
  const { name, label, price = 0, series, ...more } = product
  const drawing = picture ? `static/products/${picture}.svg` : ''
  return {
    ...{ id, brandId, orderType, detailId, brandSeries: series, productName: name, productPrice: price, ...more },
    productLabels: [brand.brandName, label].filter(Boolean).join(),
    ...{ productPic: drawing, productPics: drawing },
    productProps: JSON.stringify(entry.props),
    productDesc: brand.productInfoRich,
  }
}

/** What is on offer, each with its group. */
export const labCatalogue = (state: State) =>
  state.labProducts.flatMap((entry) => {
    const product = describe(state, entry)
    return product ? { ...groups[entry.groupId], groupId: entry.groupId, ...product } : []
  })

function detail({ state, params }: { state: State; params: { id: string } }) {
  const entry = state.labProducts.find(({ id }) => id === Number(params.id))
  const { brandSeries: _, ...product } = (entry && describe(state, entry)) ?? refuse('产品已下架')
  return product
}

const TYPES = [1, 2, 3, 4, 5, 6]

/** What a clinic usually takes. */
interface CommonProduct {
  clinicId: string
  brandId: number
  series: string
  /** 1 crown, 2 implant, 3 post-core, 4 veneer, 5 crown on a post-core, 6 crown on an implant. */
  type: number
  productName: string
}

declare module '../area' {
  interface State {
    labProducts: LabProduct[]
    commonProducts: CommonProduct[]
  }
}

const usual = ({ commonProducts }: State, { clinicId }: Clinic, place: { brandId: unknown; series: unknown }) =>
  commonProducts.filter(
    (one) => one.clinicId === clinicId && one.brandId === Number(place.brandId) && one.series === place.series,
  )

export const labProducts = defineArea({
  seed: () => ({ labProducts: sampleProducts(), commonProducts: [] }),

  handlers: {
    'GET /tayuline-api/brand-product/open/group-list': ({ state }) => labCatalogue(state),
    'GET /tayuline-api/brand-product/detail/{id}': detail,
    'GET /tayuline-api/brand-product/open/detail/{id}': detail,

    'GET /tayuline-api/brand/product/list/{brandId}/{orderType}': ({ state, params }) => {
      const brand = brandOf(state, Number(params.orderType) as OrderType, params.brandId) as DentureBrand | undefined
      if (!brand) refuse('品牌不存在')
      const { id, series, settings, implant, postCore, brandRights, grindCost, porcelainCost, subsDeposit } = brand
      return {
        ...{ brandId: id, settings: { series }, standards: settings, implant, postCore },
        ...{ brandRights, grindCost, porcelainCost, subsDeposit },
      } satisfies BrandProducts
    },

    'GET /tayuline-api/brand-product/common/get': ({ state, clinic, query }) =>
      Object.fromEntries(
        usual(state, clinic, { brandId: query.brandId, series: query.series }).map((one) => [
          `type${one.type}`,
          one.productName,
        ]),
      ),

    'POST /tayuline-api/brand-product/common/add': ({ state, clinic, body }) => {
      const { series, productName } = body
      const [brandId, type] = [Number(body.brandId), Number(body.type)]
      if (!brandOf(state, PRODUCT.denture, brandId) || !series || !productName || !TYPES.includes(type))
        refuse('常用产品信息不完整')
      const entry = usual(state, clinic, body).find((one) => one.type === type)
      if (entry) entry.productName = productName
      else state.commonProducts.push({ clinicId: clinic.clinicId, brandId, series, type, productName })
      return null
    },
  },
})
