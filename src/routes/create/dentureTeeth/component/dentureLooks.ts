import { type ToothChart, canJoin } from '@/domain/denture/productStep/chart'
import type { OrderProperty } from '@/domain/denture/productStep/step'
import type { ToothLook } from '@/domain/teeth/toothLook'

const POST_CORE = 3

/** How the charts of the product step show the teeth. Marks are offered at chosen teeth only. */
export function dentureLooks(
  dental: ToothChart,
  orderProperty: OrderProperty,
  dentureType: readonly number[],
): Record<string, ToothLook> {
  function lookOf(tooth: string): ToothLook {
    const { selected, isConjoined, isExplant, isPostCore } = dental[tooth]
    if (!selected || orderProperty === '仅贴面') return { selected, marks: {} }
    return {
      selected,
      isJoined: isConjoined,
      marks: {
        ...(canJoin(dental, tooth) && { isConjoined }),
        ...(orderProperty === '种植' && { isExplant }),
        ...(dentureType.includes(POST_CORE) && { isPostCore }),
      },
    }
  }
  return Object.fromEntries(Object.keys(dental).map((tooth) => [tooth, lookOf(tooth)]))
}
