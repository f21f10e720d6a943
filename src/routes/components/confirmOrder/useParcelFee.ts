import { computed, shallowRef, watch } from 'vue'
import { queryAreaExpressFee } from '@/api/address'
import type { Cents } from '@/domain/pay/bill'
import { areaFee } from '@/domain/pay/expressFee'
import type { AreaFees } from '@/domain/pay/records'
import { PRODUCT } from '@/domain/products'
import { useLatest } from '@/utils/latest'
import { toCents } from '@/utils/money'
import { isEmpty } from '@/utils/values'
import { type PricedPayment, idsOf } from './pricedPayment'

const NONE = { fee: 0, freeFrom: 0 }
const LATER_STAGE = 2

/** What the parcel costs, and the total from which on it is free. */
export function useParcelFee(payment: PricedPayment, total: () => Cents) {
  const area = shallowRef<AreaFees>()
  const { loading, failed, ask } = useLatest(queryAreaExpressFee, ({ data }) => (area.value = data))

  watch([payment.addressId, payment.record], ([addressId, record]) => {
    if (record && !isEmpty(addressId)) void ask(addressId)
  })

  const parcel = computed(() => {
    const { expressPayAmount, payFlag, orderInfo } = payment.record() ?? {}
    if (isEmpty(payment.addressId()) || !total()) return NONE
    if (!isEmpty(expressPayAmount)) return { fee: toCents(expressPayAmount), freeFrom: 0 }
    const { orderType } = idsOf(payment)
    if (orderType === PRODUCT.aligner && (orderInfo?.stageType === LATER_STAGE || payFlag === 1)) return NONE
    return areaFee(area.value, orderType, total())
  })

  return { parcel, loading, failed }
}
