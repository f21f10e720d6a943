import { getStorage } from '@/host'
import type { BrandProducts } from '@/domain/records/brand'
import { type Id, isEmpty } from '@/utils/values'
import { path, tayuline } from './areas'

/** An entry of the laboratory's catalogue. */
export interface LabProduct {
  id: Id
  parentGroupId: Id
  parentGroupName: string
  groupId: Id
  groupName: string
  productName: string
  productPic?: string
  /** Joined by ",". */
  productLabels?: string
  /** In yuan. */
  productPrice?: number
  implantAddPrice?: number
  enableType?: number[]
  /** Empty when the entry stands for a whole series. */
  detailId?: Id
  brandId: number
  brandSeries?: string
  orderType: number
}

export const getList = () => tayuline.getList<LabProduct>('/brand-product/open/group-list')

export interface LabProductDetail {
  productName: string
  /** In yuan. */
  productPrice?: number
  implantAddPrice?: number
  enableType?: number[]
  /** Joined by ",". */
  productLabels?: string
  /** Joined by ";". */
  productPics?: string
  productVideo?: string
  /** JSON text: a list of `propName` and `propValue`. */
  productProps?: string
  /** Rich text. */
  productDesc?: string
  brandId: number
  orderType: number
  /** In one of the brand's lists: 1 crowns, 2 implants, 3 post-cores. */
  detailId?: Id
  detailType?: Id
}

/** Visitors may see products too. */
export const getDetail = (id: Id) =>
  tayuline.get<LabProductDetail>(
    isEmpty(getStorage('token')) ? path`/brand-product/open/detail/${id}` : path`/brand-product/detail/${id}`,
  )

export const getBrandProduct = (brandId: Id, orderType: Id) =>
  tayuline.get<BrandProducts>(path`/brand/product/list/${brandId}/${orderType}`)

/** "type1" to "type6", each two names joined by ";": what the clinic usually takes. */
export type DefaultProducts = Partial<Record<string, string>>

export const getDefaultProduct = ({ brandId, series }: { brandId: Id; series: string }) =>
  tayuline.getRecord<DefaultProducts>(path`/brand-product/common/get?brandId=${brandId}&series=${series}`)

export const addDefaultProduct = (data: { type: Id; brandId: Id; series: string; productName: string }) =>
  tayuline.post('/brand-product/common/add', data)
