import { type Delivery, lmodelSendlist, modelSenddelivery } from '@/api/patient'
import { isUnanswered } from '@/common/wizard/isUnanswered'

/** Calls a courier. Tried again after a lost answer, it first looks whether the earlier try has arrived. */
export function bookOnce() {
  let unsure: Delivery | undefined

  async function hasArrived({ list: [{ orderId }], expressStartTime }: Delivery): Promise<boolean> {
    const { data } = await lmodelSendlist({ expressStatus: 1, whetherPage: false })
    return data.list.some((one) => !one.cancel && one.orderId === orderId && one.expressStartTime === expressStartTime)
  }

  /** Answers when the courier comes, which an earlier try may have settled. */
  return async (delivery: Delivery): Promise<string> => {
    if (unsure && (await hasArrived(unsure))) return unsure.expressStartTime
    unsure = undefined
    await modelSenddelivery(delivery).catch((error: unknown) => {
      if (isUnanswered(error)) unsure = delivery
      throw error
    })
    return delivery.expressStartTime
  }
}
