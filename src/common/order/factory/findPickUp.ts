import { imageDetail } from '@/api/caseCreation'
import { findParcel } from '@/api/patient'
import { type PickUpWindow, chosenPickUp, isPickUpOver } from '@/domain/models/pickUp'
import type { Id } from '@/utils/values'

/** When the last courier comes, or came, for an order: one whom its latest stage has arranged, or who was called. */
export async function findPickUp(orderId: string, stageId?: Id): Promise<PickUpWindow | undefined> {
  const [{ data }, parcel] = await Promise.all([imageDetail({ orderId, stageId }), findParcel(orderId)])
  const arranged = chosenPickUp(data)
  const { expressStartTime: start = '', expressEndTime: end = '' } = parcel ?? {}
  // One who has fetched the models of an earlier stage has nothing to do with the scans of this one.
  const isFormer = !data.postModel && isPickUpOver(end)
  return end && !isFormer && !(arranged && arranged.end > end) ? { start, end } : arranged
}
