import { mail } from '../areas/modelSend'
import type { At } from '../core/orders'

/** A courier picks up the models of this case on that day; by `receivedTime` the laboratory has got them. */
export function mailModels({ backend, order }: At, day: string, receivedTime?: string) {
  const { clinicId, orderId } = order
  mail(backend, {
    ...{ clinicId, cases: [orderId], made: [], expressNo: `SF${orderId}`, receivedTime },
    ...{ startTime: `${day} 09:00:00`, endTime: `${day} 10:00:00`, accessory: '{"咬合记录":1}', photo: '' },
    addressId: backend.state.addresses.find((one) => one.clinicId === clinicId)!.id,
  })
}
