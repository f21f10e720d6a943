import type { Placing } from '@/domain/denture/processingOrder/teeth/conflicts'
import { rowAt, tapTooth } from '@/domain/denture/processingOrder/teeth/taps'
import { ARCHES, nextTooth } from '@/domain/denture/productStep/chart'
import type { ToothLook } from '@/domain/teeth/toothLook'

/** Where the products of the order stand. Crowns are joined while a crown is put on its teeth. */
export function toothLooks(placing: Placing): Record<string, ToothLook> {
  const { product, rows } = placing
  function lookOf(tooth: string): ToothLook {
    const crown = rowAt(rows, 1, tooth)
    const next = rowAt(rows, 1, nextTooth(tooth))
    const [implant, postCore] = [rowAt(rows, 2, tooth), rowAt(rows, 3, tooth)]
    return {
      selected: Boolean(crown || (product.detailType !== 1 && (implant || postCore))),
      dimmed: !tapTooth(placing, tooth).rows,
      marks: {
        ...(product.detailType === 1 && crown && next && { isConjoined: crown === next }),
        isExplant: Boolean(implant),
        isPostCore: Boolean(postCore),
      },
    }
  }
  return Object.fromEntries(ARCHES.flat().map((tooth) => [tooth, lookOf(tooth)]))
}
