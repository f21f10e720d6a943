import type { Cents } from '@/domain/pay/bill'
import { toCents, yuanText } from '@/utils/money'
import { type Id, isEmpty } from '@/utils/values'
import type { Service } from './goods'

export interface OrderedService extends Service {
  makeId: Id
  /** How many times it is charged. */
  num: number
}

/** Goods as they go from page to page: chosen, counted, checked, ordered. */
export interface CheckoutLine {
  /** Of the cart that it comes from. */
  cartId?: Id
  /** So many of it lay there when it was taken to the checkout. */
  cartNum?: number
  productId: Id
  specId?: Id
  productName: string
  specCode?: string
  image?: string
  /** Of one piece, in yuan. */
  price: number
  num: number
  productMakes?: OrderedService[]
}

export const lineAmount = ({ price, num, productMakes }: CheckoutLine): Cents =>
  (productMakes ?? []).reduce((sum, make) => sum + toCents(make.amount) * make.num, toCents(price) * num)

/** Whether the cart, which the whole clinic fills, still holds the line as it was taken from there. */
export const isStillInCart = ({ cartId, cartNum }: CheckoutLine, cart: { cartId: Id; num: number }[]): boolean =>
  isEmpty(cartId) || cart.some((row) => String(row.cartId) === String(cartId) && row.num === cartNum)

/** How often a service is charged with so many pieces. */
export const timesOf = ({ chargeType }: Service, pieces: number): number => (chargeType === 0 ? pieces : 1)

export const servicePrice = ({ amount, chargeType }: Service): string =>
  `￥${yuanText(toCents(amount))}${chargeType === 0 ? '/件' : ''}`

/** The line with another number of pieces; services that are charged for each follow. */
export const withNum = <Line extends Pick<CheckoutLine, 'num' | 'productMakes'>>(line: Line, num: number): Line => ({
  ...line,
  num,
  productMakes: (line.productMakes ?? []).map((make) => ({ ...make, num: timesOf(make, num) })),
})

/** The smallest number of pieces that all services allow. */
export const fewestOf = (services: Service[] | undefined): number =>
  Math.max(1, ...(services ?? []).map(({ doorsill }) => Number(doorsill) || 0))

/** Ids come as numbers or as texts. */
const keyOf = ({ productId, specId }: CheckoutLine) => `${productId} ${specId}`

/** Lines of the same specification become one; each service keeps the number of pieces that it was chosen for. */
export function mergeLines(lines: CheckoutLine[]): CheckoutLine[] {
  const merged: CheckoutLine[] = []
  for (const line of lines) {
    const at = merged.findIndex((one) => keyOf(one) === keyOf(line))
    if (at < 0) merged.push(line)
    else
      merged[at] = {
        ...merged[at],
        num: merged[at].num + line.num,
        productMakes: mergeServices([...(merged[at].productMakes ?? []), ...(line.productMakes ?? [])]),
      }
  }
  return merged
}

function mergeServices(services: OrderedService[]): OrderedService[] {
  const byId = new Map<Id, OrderedService>()
  for (const service of services) {
    const known = byId.get(service.makeId)
    const isEach = service.chargeType === 0
    byId.set(service.makeId, known && isEach ? { ...known, num: known.num + service.num } : (known ?? service))
  }
  return [...byId.values()]
}
