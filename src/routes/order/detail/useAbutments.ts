import { usePage } from '@/host'
import { type AbutmentVerdict, dentureorderanalogaudit } from '@/api/denture'
import { sendOnce } from '@/api/sendOnce'
import { useOrderBelow } from '@/common/order/useOrderBelow'
import { eventsIn, progressOf } from '@/common/schedule/traces'
import { STATUS } from '@/domain/order/orderStatus'
import { PRODUCT, PRODUCTS } from '@/domain/products'

/** The pages on which a dentist judges the abutments for an order. */
export function useAbutments() {
  const page = usePage()
  const { orderId = '', dataId = '' } = page.query

  /** The order's page tells how it goes on. */
  const { openOrder, goBack } = useOrderBelow(PRODUCTS[PRODUCT.denture].page, () => ({ orderId, type: 'home' }))

  async function judge(verdict: AbutmentVerdict, done: string): Promise<void> {
    await sendOnce(`abutments ${dataId}`, {
      wish: verdict,
      look: async () => eventsIn(await progressOf(orderId), STATUS.abutmentConfirmed, STATUS.abutmentFeedback),
      send: () => dentureorderanalogaudit(verdict),
      isFinal: true,
      done,
    })
    await openOrder()
  }

  return { page, orderId, dataId, judge, goBack }
}
