import type { Id } from '@/utils/values'
import { path, tayuline } from './areas'

/** Brackets from stock for which a guide can be made. */
export interface BracketModel {
  id: Id
  groupName: string
  /** In yuan, without the guide. */
  price: number
  /** The styles of guide that it goes with. */
  attrType: string | string[]
  clinicId?: Id
}

export const standardParams = ({ brandId, isNotStandard }: { brandId: Id; isNotStandard: boolean }) =>
  tayuline.getList<BracketModel>(path`/bracket/standards/${brandId}/${isNotStandard}`)
