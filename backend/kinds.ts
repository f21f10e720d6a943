import { WHOLE_TREATMENT } from '@/domain/order/fullCycle'
import { type OrderType, PRODUCT } from '@/domain/products'
import type { Kind } from './area'
import { alignerKind } from './areas/aligner'
import { applianceKind } from './areas/appliance'
import { bracesKind, retainerKind } from './areas/braces'
import { bracketGuideKind } from './areas/bracketGuide'
import { childKind } from './areas/child'
import { dentureKind } from './areas/denture'
import { fullCycleKind } from './areas/fullCycle'
import { removableKind } from './areas/removable'

/** By order type; beside them the plan of a whole treatment. */
export const kinds: Readonly<Record<OrderType | typeof WHOLE_TREATMENT, Kind>> = {
  [PRODUCT.aligner]: alignerKind,
  [PRODUCT.denture]: dentureKind,
  [PRODUCT.retainer]: retainerKind,
  [PRODUCT.sportsBraces]: bracesKind,
  [PRODUCT.whiteBraces]: bracesKind,
  [PRODUCT.bracketGuide]: bracketGuideKind,
  [PRODUCT.appliance]: applianceKind,
  [PRODUCT.child]: childKind,
  [PRODUCT.removable]: removableKind,
  [WHOLE_TREATMENT]: fullCycleKind,
}
