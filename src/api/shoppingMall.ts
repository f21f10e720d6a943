import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'

/** True while the product is on sale. */
export const getMallProdStatus = (productId: Id) =>
  tayuline.get<boolean | null>(path`/product/app/find-shelf-status/${productId}`)
