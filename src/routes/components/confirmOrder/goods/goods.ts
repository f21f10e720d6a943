import type { BoughtGoods, GoodsSpec, OfferedGoods } from '@/api/payInfo'
import type { Cents } from '@/domain/pay/bill'
import type { GoodsLine } from '@/domain/pay/records'
import type { GoodsMedia } from '@/domain/shop/goodsMedia'
import { toCents, toYuan } from '@/utils/money'
import { type DateValue, labTime } from '@/utils/time/labTime'
import type { Id } from '@/utils/values'

export type Spec = GoodsSpec

export interface Goods extends OfferedGoods {
  overTime?: string
  memberPrice?: number
  stock?: number
}

/** So many of one specification. */
export interface ChosenSpec extends Spec {
  productId: Id
  productName?: string
  num: number
  /** Its line on the pay sheet. */
  payId: Id | null
}

export interface SavedGoods extends BoughtGoods, GoodsMedia {
  productName?: string
  spec?: string
  stock?: number
}

export const amountOf = (specs: readonly { memberPrice?: number; num: number }[]): Cents =>
  specs.reduce((sum, { memberPrice, num }) => sum + toCents(memberPrice) * num, 0)

/** How many can be bought. */
export const mostOf = ({ stock = 0, maxOrderNum }: Spec): number => Math.min(stock, maxOrderNum || stock)

export const limitText = ({ stock, maxOrderNum, unit }: Spec): string =>
  stock && maxOrderNum ? `限购${maxOrderNum}${unit ?? ''}` : ''

const MINUTE = 60_000

/** How long the goods are kept, in whole minutes begun; empty once the time is over. */
export function holdText(deadline: string | undefined, now: DateValue): string {
  const left = deadline ? Math.ceil(labTime(deadline).diff(labTime(now)) / MINUTE) : 0
  return left > 0 ? `${Math.floor(left / 60)}时${left % 60}分` : ''
}

/** As the pay sheet stores them. */
export const toLines = (chosen: readonly ChosenSpec[]): GoodsLine[] =>
  chosen.map(({ id, productId, memberPrice = 0, num, payId }) => ({
    productId,
    specId: id,
    num,
    price: memberPrice,
    amount: toYuan(toCents(memberPrice) * num),
    id: payId,
  }))
