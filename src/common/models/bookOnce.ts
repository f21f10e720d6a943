import { type Delivery, type ModelMailing, lmodelSendlist, modelSenddelivery } from '@/api/patient'
import { isUnanswered } from '@/common/wizard/isUnanswered'

interface Booked {
  /** When the courier comes. */
  start: string
  /** The case that the mailing has made, when it was for one that did not exist yet. */
  created?: string | null
}

/** Calls a courier. Tried again after a lost answer, it first looks whether the earlier try has arrived. */
export function bookOnce() {
  let unsure: Delivery | undefined

  async function findArrived({ list: [first], expressStartTime }: Delivery): Promise<ModelMailing | undefined> {
    const { data } = await lmodelSendlist({ expressStatus: 1, whetherPage: false })
    return data.list.find(
      (one) =>
        !one.cancel &&
        one.expressStartTime === expressStartTime &&
        (first.orderId ? one.orderId === first.orderId : one.isNewFlag && one.patientName === first.name),
    )
  }

  return async (delivery: Delivery): Promise<Booked> => {
    const arrived = unsure && (await findArrived(unsure))
    if (arrived) return { start: unsure!.expressStartTime, created: arrived.isNewFlag ? arrived.orderId : null }
    unsure = undefined
    try {
      const { data: created } = await modelSenddelivery(delivery)
      return { start: delivery.expressStartTime, created }
    } catch (error) {
      if (isUnanswered(error)) unsure = delivery
      throw error
    }
  }
}
