import { setStorage } from '@/host'
import { payOrder } from '@/domain/order/payOrder'

/** Leads to a payment; what was paid is loaded when the user comes back to the case. */
export const payForCase: typeof payOrder = (...payment) => {
  setStorage('action', true)
  return payOrder(...payment)
}
