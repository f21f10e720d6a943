import { getStorage, removeStorage } from '@/host'
import { type CyclePlacement, type CycleTreatment, getCyclePlaceInfo, getCycleServiceContent } from '@/api/fullCycle'
import type { Id } from '@/utils/values'

/** The case's page has just asked. What it hands over names no order, so it counts once. */
function handedOver(): { placement?: CyclePlacement; content?: CycleTreatment[] } {
  const left = { placement: getStorage('cyclePlaceInfo'), content: getStorage('cycleServiceContent') }
  removeStorage('cyclePlaceInfo')
  removeStorage('cycleServiceContent')
  return left
}

/** The treatments of a full-cycle case, and what can be produced for them. */
export async function findPlacement(orderId: Id): Promise<{ placement: CyclePlacement; content: CycleTreatment[] }> {
  const { placement, content } = handedOver()
  const [told, treatments] = await Promise.all([
    placement ?? getCyclePlaceInfo(orderId).then(({ data }) => data),
    content?.length ? content : getCycleServiceContent(orderId).then(({ data }) => data),
  ])
  return { placement: told, content: treatments }
}
