import { ref } from 'vue'
import { type Delivery, type ModelMailing, lmodelSendlist, modelSenddelivery } from '@/api/patient'
import { isUnanswered } from '@/common/wizard/isUnanswered'
import { useKept } from '@/utils/kept'

interface Booked {
  /** When the courier comes. */
  start: string
  /** The case that the mailing has made, when it was for one that did not exist yet. */
  created?: string | null
}

/**
 * Calls a courier. Tried again after a lost answer, it first looks what the earlier try has sent: only the rest goes
 * into another parcel.
 */
export function useCourier() {
  /** The starts of the pick-ups whose answers were lost. */
  const tried = ref<string[]>([])
  tried.value = useKept('pickUps', () => tried.value) ?? tried.value

  async function findArrived(): Promise<ModelMailing[]> {
    if (!tried.value.length) return []
    const { data } = await lmodelSendlist({ expressStatus: 1, whetherPage: false })
    return data.list.filter(({ cancel, expressStartTime = '' }) => !cancel && tried.value.includes(expressStartTime))
  }

  return async (delivery: Delivery): Promise<Booked> => {
    const parcels = await findArrived()
    const arrived = delivery.list.map(({ orderId, name, orderType }) =>
      parcels.find((one) =>
        orderId ? one.orderId === orderId : one.isNewFlag && one.patientName === name && one.orderType === orderType,
      ),
    )
    const list = delivery.list.filter((_, index) => !arrived[index])
    const { expressStartTime } = delivery
    try {
      const created = list.length
        ? (await modelSenddelivery({ ...delivery, list })).data
        : arrived.find((one) => one?.isNewFlag)?.orderId
      tried.value = []
      return { start: list.length ? expressStartTime : (arrived[0]?.expressStartTime ?? expressStartTime), created }
    } catch (error) {
      if (isUnanswered(error)) tried.value = [...tried.value, expressStartTime]
      throw error
    }
  }
}
