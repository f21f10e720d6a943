import type { LabelRow } from '@/common/pay/LabelRows.vue'
import type { PayRecord } from '@/domain/pay/records'
import { toCents } from '@/utils/money'
import { isNoEmpty } from '@/utils/values'

/** Brand and series. */
export const productName = ({ orderInfo }: PayRecord): string =>
  [orderInfo?.brandName, orderInfo?.brandSerie].filter(isNoEmpty).join('®')

/** Before the platform's discount, which stands among the reductions. */
export function totalRow({ price, adjustDiscountAmount }: PayRecord): LabelRow {
  const label = '总价：'
  return price ? { label, amount: toCents(price) + toCents(adjustDiscountAmount) } : { label, text: '免费' }
}
