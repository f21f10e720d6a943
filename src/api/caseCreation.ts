import { path, tayuline } from './areas'

export interface OrderTypeName {
  code: number
  name: string
}

export const getShowOrderList = () =>
  tayuline.get<OrderTypeName[], { quickOrder?: boolean; remindTypes?: number[] }>('/order/open/order/name')

export const getDefaultProduct = ({ brandId, series }: { brandId: string | number; series: string }) =>
  tayuline.get<Record<string, unknown>>(path`/brand-product/common/get?brandId=${brandId}&series=${series}`)
