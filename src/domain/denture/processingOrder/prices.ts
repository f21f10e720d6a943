/*
 * Works out in cents what each product of a stored order costs, as one sum and as labelled texts.
 * The order is split into products first, and each is priced with the mark-up, deposit and full
 * implant list of the whole order. The total adds up the sums, so the texts never feed back into
 * an amount.
 */
import type { Cents } from '@/domain/pay/bill'
import type { DentureRequirement } from '@/domain/records/requirement'
import { toCents, yuanText } from '@/utils/money'
import { grindCostPrice, materialPrice, postCorePrice, tablePrice } from '../denturePrice'
import { type Stored, storedProducts } from './stored'

export interface ProductPrice {
  /** "上瓷：￥160.00" */
  parts: string[]
  sum: Cents
}

const sumOf = <Item>(items: Item[], centsOf: (item: Item) => Cents): Cents =>
  items.reduce((total: Cents, item) => total + centsOf(item), 0)

/** What one product of an order costs, together with the implants that are chosen for it. */
export function productPrice(
  { dentures, implants, postCore }: Stored,
  { markUp, implants: allImplants, subsDeposit }: DentureRequirement,
  sendsAnalogs: boolean,
): ProductPrice {
  // An implant without a system adds neither abutment, grinding nor deposit.
  const systems = implants.filter(({ implantSystem }) => implantSystem)
  const abutments = (isBought: boolean) =>
    sumOf(
      systems.filter(({ hasAnalog, analog }) => Boolean(hasAnalog && analog) === isBought),
      (row) => toCents(grindCostPrice(row)),
    )
  // Serves only to split the texts: if this is 50000 and `made` 58000, 上瓷 stands for 8000 cents.
  // The sum takes `made` alone.
  const material =
    sumOf(dentures, (row) => toCents(materialPrice(row, markUp, allImplants))) +
    sumOf(postCore, ({ price, count }) => toCents(price) * count)
  const made =
    sumOf(dentures, (row) => toCents(tablePrice(row, markUp, allImplants))) +
    sumOf(postCore, (row) => toCents(postCorePrice(row)))
  // The laboratory makes the abutment, or grinds the one that the clinic sends.
  const [bought, ground] = [abutments(true), abutments(false)]
  // Counted here for each implant with a system; `grindCostPrice` above gets no deposit, so it
  // isn't charged twice.
  const deposit = sendsAnalogs ? 0 : toCents(subsDeposit) * systems.length

  // Needs at least one row in the three lists, or this throws. The first one's count speaks for
  // the whole product.
  const [{ count }] = [...dentures, ...postCore, ...implants]
  const amounts = { 产品金额: material, 上瓷: made - material, 基台: bought, 研磨费用: ground, 替代体押金: deposit }
  const told = Object.entries(amounts).flatMap(([name, cents]) => (cents ? `${name}：￥${yuanText(cents)}` : []))
  return { parts: [`数量：${count}`, ...told], sum: made + bought + ground + deposit }
}

/** For each product of a stored order, in the order of `readRows`. */
export const productPrices = (order: DentureRequirement, sendsAnalogs: boolean): ProductPrice[] =>
  storedProducts(order).map((product) => productPrice(product, order, sendsAnalogs))

export const totalPrice = (prices: ProductPrice[]): Cents => sumOf(prices, ({ sum }) => sum)
