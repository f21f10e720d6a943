import type { Cents } from '@/domain/pay/bill'
import type { MarkUp } from '@/domain/records/brand'
import { toCents } from '@/utils/money'
import { objIsEmpty } from '@/utils/values'
import { grindCostPrice, postCorePrice, tablePrice } from '../denturePrice'
import { type DentureOffer, brandOf } from './offer'
import type { ProductStep } from './step'

/** What long bridges cost more. A saved order keeps what it was saved with. */
export function markUpOf({ markUpDefault, tableData }: ProductStep, offer: DentureOffer): MarkUp {
  if (!objIsEmpty(markUpDefault)) return markUpDefault
  const maker = tableData.find(({ _brandId }) => _brandId)?._brandId
  return brandOf(offer, maker).brandRights?.markUp ?? {}
}

/** Everything ordered but the try-ins, which are not paid here. An implant counts once its system is chosen. */
export function totalPrice(step: ProductStep, offer: DentureOffer): Cents {
  const { tableData, explantData, postCoreData, postSubs, subsDeposit } = step
  const markUp = markUpOf(step, offer)
  const prices = [
    ...tableData.map((row) => tablePrice(row, markUp, explantData)),
    ...explantData
      .filter(({ implantSystem }) => implantSystem)
      .map((row) => grindCostPrice(row, postSubs, subsDeposit)),
    ...postCoreData.map(postCorePrice),
  ]
  return prices.reduce((total: Cents, price) => total + toCents(price), 0)
}
