import { type Id, path, tayuline } from './areas'

export const getDefaultProduct = ({ brandId, series }: { brandId: Id; series: string }) =>
  tayuline.get<Record<string, unknown>>(path`/brand-product/common/get?brandId=${brandId}&series=${series}`)
