import type { LabelRow } from '@/common/pay/LabelRows.vue'
import type { Cents } from '@/domain/pay/bill'
import type { PayRecord } from '@/domain/pay/records'
import { config } from '@/utils/config'
import { toCents } from '@/utils/money'
import { isNoEmpty } from '@/utils/values'

/** Brand and series. */
export const productName = ({ orderInfo }: PayRecord, series = orderInfo?.brandSerie): string =>
  [orderInfo?.brandName, series].filter(isNoEmpty).join('®')

export function productPicture({ orderInfo }: PayRecord): string | undefined {
  return orderInfo?.productImg && config.imgUrl + orderInfo.productImg
}

/** Before the platform's discount, which stands among the reductions; 0 for what is free. */
export const listPrice = ({ price, adjustDiscountAmount }: PayRecord): Cents =>
  price ? toCents(price) + toCents(adjustDiscountAmount) : 0

export function totalRow(record: PayRecord): LabelRow {
  const label = '总价：'
  const amount = listPrice(record)
  return amount ? { label, amount } : { label, text: '免费' }
}
