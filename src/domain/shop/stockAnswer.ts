import { imageAddress } from '@/utils/imageList'
import { type CheckoutLine, type OrderedService, fewestOf } from './checkoutLine'
import type { Service } from './goods'

/** A line as the stock check echoes it. */
export interface CheckedLine extends Omit<CheckoutLine, 'productMakes'> {
  usableStock: number
  /** It is on sale. */
  shelfStatus?: boolean | number
  productPayMakes?: OrderedService[]
  /** Chosen services that are no longer offered. */
  noProductPayMakes?: Service[]
  /** Services that must go with it. */
  requiredProductPayMakes?: Service[]
  /** 1: so many services must be chosen as `makeNum` says. */
  isMakeNum?: number
  makeNum?: number
  unit?: string
}

export interface StockAnswer {
  useDetails?: CheckedLine[]
  details?: CheckedLine[]
  doorsillDetails?: CheckedLine[]
}

/** `num` is what can be ordered of it, `originNum` what was asked for. */
export interface StockLine extends CheckedLine {
  productMakes: OrderedService[]
  originNum: number
  minNum: number
  maxNum: number
}

export interface Shortage {
  able: StockLine[]
  /** Short of stock: fewer can be ordered. */
  fewer: StockLine[]
  unable: StockLine[]
}

/** What the stock check has found. Of which less is left than its services ask for, nothing can be ordered. */
export function readStockAnswer({ useDetails, details, doorsillDetails }: StockAnswer = {}): Shortage {
  const read = (line: CheckedLine, num = line.num): StockLine => ({
    ...line,
    num,
    image: line.image ? imageAddress(line.image) : '',
    productMakes: line.productPayMakes ?? [],
    originNum: line.num,
    minNum: fewestOf(line.productPayMakes),
    maxNum: line.usableStock,
  })
  const short = (details ?? []).map((line) => read(line, Math.min(line.usableStock, line.num)))
  const isEnough = ({ minNum, maxNum }: StockLine) => maxNum >= minNum
  return {
    able: (useDetails ?? []).map((line) => read(line)),
    fewer: short.filter(isEnough).map((line) => ({ ...line, num: Math.max(line.minNum, line.num) })),
    unable: [...short.filter((line) => !isEnough(line)), ...(doorsillDetails ?? []).map((line) => read(line))],
  }
}

/** Something has changed since the goods were chosen; otherwise only a service is missing. */
export const isOutdated = ({ fewer, unable }: Shortage): boolean =>
  [...fewer, ...unable].some(
    ({ shelfStatus, usableStock, originNum, productMakes, noProductPayMakes }) =>
      !shelfStatus ||
      usableStock < originNum ||
      productMakes.some(({ doorsill }) => Number(doorsill) > originNum) ||
      noProductPayMakes?.length,
  )
