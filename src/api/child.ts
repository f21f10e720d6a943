import { path, tayuline } from './areas'
import type { StageKey } from './stage'

/** How many steps are produced for a stage of a child's treatment; nothing may stand for none. */
export const prodStep = ({ orderId, stageId }: StageKey) =>
  tayuline.post<number | undefined>(path`/child/prodStep/${orderId}/${stageId}`)
